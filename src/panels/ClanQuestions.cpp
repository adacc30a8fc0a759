#include "panels/ClanQuestions.h"

#include "chars/Char.h"
#include "core/Numbers.h"
#include "front/Questions.h"
#include "gamescreen/Info.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn::GameScr {

using GameCanvas::ask;

void askForClanNotice()
{
	ask(mResources::INPUT_CLAN_TEXT, {.limit = 180}, [](const std::string& notice) {
		if (!notice.empty())
			Service::gI().changeClanAlert(notice);
	});
}

void askForClanContribution()
{
	ask(mResources::INPUT_CLAN_CONTRIBUTE, {.kind = TField::INPUT_TYPE_NUMERIC},
		[](const std::string& typed) {
			const auto coins = numberIn(typed);
			if (!coins)
				return;
			if (*coins < 0 || Char::getMyChar()->xu < *coins)
				InfoMe::addInfo(mResources::NOT_ENOUGH_XU, 20, mFont::tahoma_7_yellow);
			else
				Service::gI().inputCoinClan(*coins);
		});
}

void askForClanWithdrawal()
{
	ask(mResources::INPUT_CLAN_MONEY, {}, [](const std::string& typed) {
		const auto coins = numberIn(typed);
		if (coins && *coins >= 1)
			Service::gI().outputCoinClan(*coins);
	});
}

void askForReceiver(int item)
{
	const auto give = [item](const std::string& name) {
		if (name.empty())
			GameCanvas::startOKDlg(mResources::INVALID_NUM);
		else
			Service::gI().sendClanItem(item, name);
	};
	ask(mResources::INPUT_MEM_NAME, {}, give, mResources::OK);
}

} // namespace vestarn::GameScr
