#include <functional>
#include <utility>

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "net/Service.h"
#include "panels/ChatMenu.h"
#include "shell/Canvas.h"
#include "shell/Input.h"

/** Reports to those who run the game: a phone number, or a top-up card that brought nothing. */
namespace vestarn::ChatMenu {

namespace {

using namespace GameCanvas;

void reportNumber(const std::string& number)
{
	if (number.empty())
		startOKDlg(mResources::NOT_INPUT_NUMPHONE);
	else
		Service::gI().adminChat("Số điện thoại đăng ký: " + number);
}

void askForNumber()
{
	Questions::ask(mResources::INPUT_REG_NUMPHONE, {.kind = TField::INPUT_TYPE_NUMERIC, .limit = 11},
				   reportNumber, mResources::OK);
}

/** True when both are there; else it says which one is not, and asks again. */
bool checkGiven(const std::string& first, const std::string& second, const std::string& noFirst,
				const std::string& noSecond, std::function<void()> askAgain)
{
	if (first.empty() || second.empty())
		startOK(first.empty() ? noFirst : noSecond, std::move(askAgain));
	return !first.empty() && !second.empty();
}

void askForUse(const std::string& card)
{
	const auto report = [card](const std::string& number, const std::string& time) {
		if (checkGiven(number, time, mResources::NOT_INPUT_CARDSERI, mResources::NOT_INPUT_CARDTIME,
					   [card] { askForUse(card); }))
			Service::gI().adminChat(text(card, ", Số seri: ", number, ", Khoảng thời gian nạp: ", time));
	};
	Questions::askTwo(mResources::INPUT_CARDSERI_TIME, {.title = mResources::CARD_SERI},
					  {.title = mResources::CARD_TIME}, report, mResources::OK);
}

void askForCard()
{
	const auto goOn = [](const std::string& kind, const std::string& value) {
		if (checkGiven(kind, value, mResources::NOT_INPUT_CARDINFO, mResources::NOT_INPUT_CARDMONEY,
					   askForCard))
			askForUse(text("Loại thẻ: ", kind, ", Mệnh giá: ", value));
	};
	Questions::askTwo(mResources::INPUT_CARDTYPE_MONEY, {.title = mResources::CARD_TYPE},
					  {.title = mResources::CARD_MONEY}, goOn, mResources::NEXT);
}

} // namespace

void domenuErrorAdim()
{
	menu->startAt(
		{make<Command>(mResources::BAG_CODE, askForNumber), make<Command>(mResources::CARD, askForCard)}, 0);
}

} // namespace vestarn::ChatMenu
