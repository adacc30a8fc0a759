/*
 * Starts the client, keeps the list of servers and passes requests on to the device. create sets
 * up the canvas, the fonts and the splash screen, in that order. The servers live in parallel
 * lists, where one index means the same server in each; setServers fills them all, then saves them
 * and has one chosen.
 */
#include "shell/GameMidlet.h"

#include <utility>
#include <vector>

#include "core/Guard.h"
#include "core/Numbers.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/SelectServerScr.h"
#include "handler/Controller.h"
#include "host/Device.h"
#include "host/Resources.h"
#include "host/Settings.h"
#include "net/DataStream.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Input.h"
#include "shell/Main.h"
#include "shell/Res.h"
#include "shell/SplashScr.h"
#include "shell/mFont.h"
#include "shell/mScreen.h"

namespace vestarn::GameMidlet {

namespace {

/** The first server of a language, or `none`. */
int firstOf(int wanted, int none)
{
	for (int i = 0; i < language.length(); i++)
		if (language[i] == wanted)
			return i;
	return none;
}

void saveServers()
{
	DataOutputStream out;
	// The count comes first, then six values for each server. Whoever reads the record must take
	// them in this order and with these widths.
	out.writeByte(nameServer.length());
	for (int i = 0; i < nameServer.length(); i++) {
		out.writeUTF(nameServer[i]);
		out.writeUTF(ipList[i]);
		out.writeShort(portList[i]);
		out.writeByte(serverLoginList[i]);
		out.writeByte(language[i]);
		out.writeByte(serverST[i]);
	}
	RMS::saveRMS("RUzavu", out.toByteArray());
}

void readProvider() { userProvider = parseNumber<std::int8_t>(readFileText("provider")); }

} // namespace

void create()
{
	MotherCanvas::create();
	Session_ME::gI().setHandler(Controller::gI());
	mFont::init();
	// Needs the fonts from the line before: a font 12 high gives items of 18.
	mScreen::ITEM_HEIGHT = mFont::tahoma_8b->getHeight() + 6;
	clientAgent = readFileText("agent");
	// Guarded, so that a provider that cannot be read does not stop the start.
	if (host::isPC())
		guard("provider", readProvider);
	Log::debug("AGENT: ", clientAgent, ", PROVIDER: ", static_cast<int>(userProvider));
	SplashScr::loadSplashScr();
	GameCanvas::currentScreen = SplashScr::gI();
	Key::mapKeyPC();
}

void loadLinkRMS() { useBuiltServer(); }

void useBuiltServer()
{
	const auto& built = host::settings();
	// Login and language are not given here and keep the defaults of Server.
	setServers({{.name = built.serverName,
				 .host = built.serverHost,
				 .port = static_cast<std::uint16_t>(built.serverPort)}});
}

void setServers(const std::vector<Server>& servers)
{
	const std::int64_t count = std::ssize(servers);
	nameServer = ipList = Array<std::string>(count);
	portList = Array<int>(count);
	serverLoginList = language = serverST = Array<std::int8_t>(count);
	std::int8_t seen[] = {0, 0}; // of each language
	for (std::size_t i = 0; i < servers.size(); i++) {
		const Server& server = servers[i];
		nameServer[i] = server.name;
		ipList[i] = server.host;
		portList[i] = server.port;
		serverLoginList[i] = server.login;
		language[i] = server.language;
		// The place of a server among those of its own language, counted from 0: Vietnamese,
		// English, Vietnamese gives 0, 0, 1. The language is the index into seen, so others must
		// stay out.
		if (server.language == mResources::Lang_VI || server.language == mResources::Lang_EN)
			serverST[i] = seen[server.language]++;
	}
	saveIP();
}

void saveIP()
{
	// Two guards, so that a server is still chosen when the list cannot be saved.
	guard("keep the servers", saveServers);
	guard("choose a server", SelectServerScr::loadIP);
}

// Without a server of that language it is the first of the list.
int getWorldIndex() { return firstOf(isWorldver ? mResources::Lang_EN : mResources::Lang_VI, 0); }

// The one before the first English server, so the others must stand ahead of it: two Vietnamese
// and one English give 1. With no English one it is the last of all, and -1 for an empty list.
int getLastIndex() { return firstOf(mResources::Lang_EN, language.length()) - 1; }

std::string readFileText(const std::string& fileName)
{
	const Bytes file = host::readResource(Main::res + "/" + fileName);
	if (!file)
		return "";
	const std::string all(file.begin(), file.end());
	// Just the first line counts: "abc\r\nd" gives "abc". Without a line end the whole text is
	// taken.
	return validText(all.substr(0, all.find_first_of("\r\n")));
}

void exit()
{
	// Lowered before Main::exit, so that whoever looks at it during the exit already finds it
	// false.
	GameCanvas::bRun = false;
	Main::exit();
}

void notifyDestroyed()
{
	GameCanvas::endDlg();
	Main::exit();
}

bool platformRequest(const std::string& url)
{
	Log::warning("PLATFORM REQUEST: ", url);
	return host::openWebPage(url);
}

void sendSMS(const std::string& data, const std::string& to, const Ref<Command>&, const Ref<Command>&)
{
	Log::debug("Send SMS >> ", data, "  ", to);
}

void sendSMSRe(const std::string& data, const std::string& to, const Ref<Command>&, const Ref<Command>&)
{
	constexpr std::string_view scheme = "sms://";
	const bool hasScheme = to.find(scheme) != std::string::npos;
	Dialogs::endWait(); // the server may ask for it at any time
	GameCanvas::startOKDlg(inFoSMS + data + mResources::SEND_TO +
						   (hasScheme ? to.substr(scheme.size()) : to));
}

} // namespace vestarn::GameMidlet

std::string vestarn::getFAQLink() { return host::settings().webPage; }
