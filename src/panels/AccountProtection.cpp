#include "panels/AccountProtection.h"

#include <optional>

#include "core/Numbers.h"
#include "core/Text.h"
#include "front/Questions.h"
#include "gamescreen/Info.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/mFont.h"

namespace vestarn::AccountProtection {

namespace {

using namespace GameCanvas;

constexpr int codeLength = 6;
constexpr int leastCode = 100'000;

/** Why it can't be a code, or nothing. */
std::optional<std::string> faultOf(const std::string& code)
{
	const auto number = numberIn(code);
	if (letterCount(code) < codeLength)
		return mResources::ALERT_PRIVATE_PASS_1;
	if (!number)
		return mResources::ALERT_PRIVATE_PASS_2;
	if (*number < leastCode)
		return mResources::ALERT_PRIVATE_PASS_3;
	return std::nullopt;
}

/** Nobody reads it over the player's shoulder. */
const Questions::Blank code{.kind = TField::INPUT_TYPE_NUMERIC_PASSWORD, .limit = codeLength};

void protect(const std::string& code)
{
	if (const auto fault = faultOf(code))
		startOKDlg(*fault);
	else
		Service::gI().activeAccProtect(parseNumber(code));
}

void change(const std::string& old, const std::string& chosen)
{
	for (const auto& code : {old, chosen})
		if (const auto fault = faultOf(code))
			return startOKDlg(*fault);
	Service::gI().updateActive(parseNumber(old), parseNumber(chosen));
}

void giveUp(const std::string& typed)
{
	if (const auto number = numberIn(typed))
		startYesNoDlg(mResources::CANCEL_PROTECT, [=] { Service::gI().clearAccProtect(*number); });
	else
		InfoMe::addInfo(mResources::ALERT_PRIVATE_PASS_4, 20, mFont::tahoma_7_yellow);
}

} // namespace

void enable()
{
	startYesNoDlg(mResources::ACTIVE_PROTECT_ACC,
				  [] { Questions::ask(mResources::INPUT_PRIVATE_PASS, code, protect); });
}

void unlock()
{
	Questions::ask(mResources::INPUT_PRIVATE_PASS, code, [](const std::string& typed) {
		if (const auto number = numberIn(typed))
			Service::gI().openLockAccProtect(*number);
	});
}

void changeCode()
{
	Questions::Blank old = code, chosen = code;
	old.title = mResources::OLD_PASS;
	chosen.title = mResources::NEW_PASS;
	Questions::askTwo(mResources::INPUT_PRIVATE_PASS, old, chosen, change);
}

void cancel() { Questions::ask(mResources::INPUT_PRIVATE_PASS, code, giveUp); }

} // namespace vestarn::AccountProtection
