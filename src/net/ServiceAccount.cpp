/*
 * Builds and sends the messages for login, registration, password recovery and character choice,
 * plus small ones for protection codes, cards, captcha and position. Each method names a command
 * and passes a writer lambda to a sender of the requests namespace: notLogin, notMap or request.
 * The fields go out without names or counts, so the order and width of the writes are the message
 * layout. Login and registration also set Session_ME before they send, so that it is ready when a
 * reply comes.
 */
#include <utility>

#include "data/RMS.h"
#include "data/mResources.h"
#include "front/TField.h"
#include "host/Device.h"
#include "net/Request.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Main.h"
#include "shell/mGraphics.h"

namespace vestarn {

using namespace requests;

namespace {

constexpr int captchaChoice = 4; // in the place of an effect's kind

// On a PC, zoom level 1 gives 0 and other levels give 4. Elsewhere isWp is tested before
// IphoneVersionApp, so 6 wins over 5 if both are set, and 3 is left for neither.
int clientType()
{
	if (host::isPC())
		return mGraphics::zoomLevel == 1 ? 0 : 4;
	return Main::isWp ? 6 : Main::IphoneVersionApp ? 5 : 3;
}

// Writes the texts in list order with no count before them, so the caller must pass just as many
// as the command expects. The writer refers to the parameter, so it has to run before this call
// returns.
void account(int sub, std::initializer_list<std::string> texts)
{
	notLogin(sub, [&](myWriter& out) {
		for (const auto& text : texts)
			out.writeUTF(text);
	});
}

// The counterpart of account for integers, sent through notMap.
void protection(int sub, std::initializer_list<int> codes)
{
	notMap(sub, [&](myWriter& out) {
		for (const int code : codes)
			out.writeInt(code);
	});
}

} // namespace

// The one instance is built on the first call, and later calls return the same object.
Service& Service::gI()
{
	static Service service;
	return service;
}

void Service::setClientType()
{
	// Stored before sending because the writer below reads the field. The cast loses nothing,
	// since clientType gives values from 0 to 6.
	GameMidlet::CLIENT_TYPE = static_cast<std::int8_t>(clientType());
	notLogin(Cmd::CLIENT_INFO, [&](myWriter& out) {
		out.writeByte(GameMidlet::CLIENT_TYPE);
		out.writeByte(mGraphics::zoomLevel);
		out.writeBoolean(GameCanvas::isGPRS);
		out.writeInt(GameCanvas::w);
		out.writeInt(GameCanvas::h);
		out.writeBoolean(TField::isQwerty);
		out.writeBoolean(GameCanvas::isTouch);
		out.writeUTF("iphone platform xxx");
		// A PC sends 0 here whatever versionIp holds.
		out.writeInt(host::isPC() ? 0 : Main::versionIp);
		out.writeByte(0);
		out.writeByte(mResources::languageID);
		out.writeInt(GameMidlet::userProvider);
		out.writeUTF(GameMidlet::clientAgent);
	});
}

void Service::login(const std::string& username, const std::string& pass, const std::string& version,
					std::function<void()> whenLoggedIn)
{
	Session_ME::forgetRequests(); // an earlier login among them
	Session_ME::isAccountAwaited = username == guest;
	Session_ME::whenLoggedIn = std::move(whenLoggedIn);
	// The client description goes ahead of the credentials, and CLIENT_TYPE is refreshed with each
	// login.
	setClientType();
	notLogin(Cmd::LOGIN, [&](myWriter& out) {
		// The braced list deduces a single element type, so each entry must be a std::string; a
		// bare literal among them would not compile.
		for (const auto& text : {username, pass, version, std::string(), std::string()})
			out.writeUTF(text);
		// With nothing stored the field is still written, as an empty text, so serverLogin keeps
		// its place.
		out.writeUTF(RMS::loadRMSString("random").value_or(""));
		out.writeByte(GameMidlet::serverLogin);
	});
}

void Service::requestRegisterNew(const std::string& username, const std::string& pass,
								 const std::string& email)
{
	Session_ME::isAccountAwaited = true;
	// Drops a callback left by an earlier login, which would otherwise belong to the wrong
	// account.
	Session_ME::whenLoggedIn = {};
	request(Cmd::COMFIRM_ACCOUNT, [&](myWriter& out) {
		out.writeUTF(username);
		out.writeUTF(pass);
		out.writeUTF(email);
	});
}

void Service::requestForgetPass(const std::string& username) { account(Cmd::FORGET_PASS, {username}); }

void Service::requestForgetPassByIMEI(const std::string& username, const std::string& IMEI,
									  const std::string& newpass)
{
	account(Cmd::FORGET_PASS_IMEI, {username, IMEI, newpass});
}

void Service::selectCharToPlay(const std::string& charname) { notMap(Cmd::SELECT_PLAYER, aText(charname)); }

void Service::createChar(const std::string& name, int gender, int hair)
{
	notMap(Cmd::CREATE_PLAYER, [&](myWriter& out) {
		out.writeUTF(name);
		out.writeByte(gender);
		out.writeByte(hair);
	});
}

void Service::changeName(const std::string& name, int id)
{
	// The id goes out before the name, the reverse of the parameter order.
	notMap(Cmd::CHANGE_NAME, [&](myWriter& out) {
		out.writeInt(id);
		out.writeUTF(name);
	});
}

void Service::activeAccProtect(int pass) { protection(Cmd::ME_ACTIVE, {pass}); }

void Service::updateActive(int passOld, int passNew)
{
	protection(Cmd::ME_UPDATE_ACTIVE, {passOld, passNew});
}

void Service::openLockAccProtect(int pass2) { protection(Cmd::ME_OPEN_LOCK, {pass2}); }

void Service::clearAccProtect(int pass) { protection(Cmd::ME_CLEAR_LOCK, {pass}); }

void Service::sendCardInfo(const std::string& NAP, const std::string& PIN)
{
	notMap(Cmd::INPUT_CARD, [&](myWriter& out) {
		out.writeUTF(NAP);
		out.writeUTF(PIN);
	});
}

void Service::send_Captcha(int type)
{
	notMap(Cmd::REQUEST_IMAGE, [&](myWriter& out) {
		out.writeByte(captchaChoice);
		out.writeByte(type);
	});
}

void Service::info_Kiemduyet(const std::string& name, const std::string& ngaysinh, const std::string& diachi,
							 const std::string& cmnd, const std::string& ngaycap, const std::string& noicap,
							 const std::string& email)
{
	request(Cmd::info_kiemduyet, [&](myWriter& out) {
		// The seven texts follow the parameter order, and a swap would still compile because they
		// share one type.
		for (const auto& text : {name, ngaysinh, diachi, cmnd, ngaycap, noicap, email})
			out.writeUTF(text);
	});
}

void Service::sendGPS()
{
	notMap(Cmd::GPS, [&](myWriter& out) {
		out.writeUTF(""); // nothing here tells where the device is
		out.writeUTF("");
	});
}

} // namespace vestarn
