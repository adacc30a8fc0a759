#include "panels/ArenaPanels.h"

#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/PanelState.h"
#include "shell/Input.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

/** A side of a row, for a text in its middle. */
Card half(const Card& box, int side) { return {box.x + side * box.w / 2, box.y, box.w / 2, box.h}; }

} // namespace

Array<std::string> BattlePanel::titles() const { return {mResources::LIST}; }
const std::string& BattlePanel::emptyText() const { return mResources::EMPTY_INFO; }
MyVector<Ref<Shared>> BattlePanel::entries() const { return GameScr::vList; }

void BattlePanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	const Ref<DunItem> match = at(index).as<DunItem>();
	const Card box = paintRow(g, cell, index);
	const int middle = box.h / 2 - 6;
	half(box, 0).centre(g, mFont::tahoma_7_yellow, middle, match->name1);
	box.centre(g, mFont::tahoma_7b_red, middle, " vs ");
	half(box, 1).centre(g, mFont::tahoma_7_yellow, middle, match->name2);
}

SoftKeys BattlePanel::softKeys()
{
	SoftKeys keys{.right = closeKey()};
	if (const Ref<DunItem> match = chosen<DunItem>())
		keys.center =
			make<Command>(mResources::SELECT, [id = match->id] { Service::gI().requestMatchInfo(id); });
	return keys;
}

Array<std::string> RankedPanel::titles() const { return {mResources::RANKED_MATCH}; }
const std::string& RankedPanel::emptyText() const { return mResources::EMPTY_INFO; }
MyVector<Ref<Shared>> RankedPanel::entries() const { return GameScr::vList; }

/** The arrows don't move this one. */
void RankedPanel::updateKeys()
{
	using namespace GameCanvas;
	keyPressedz[upArrow] = keyPressedz[downArrow] = false;
	ListPanel::updateKeys();
}

void RankedPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	const Ref<Ranked> player = at(index).as<Ranked>();
	const Card box = paintRow(g, cell, index);
	const int middle = box.h / 2;
	half(box, 0).centre(g, mFont::tahoma_7_yellow, middle - 12, player->name);
	box.centre(g, mFont::tahoma_7_yellow, middle - 12, "-");
	half(box, 1).centre(g, mFont::tahoma_7_yellow, middle - 12,
						text(mResources::RANKED, ": ", player->ranked));
	box.centre(g, mFont::tahoma_7_white, middle + 2, player->place);
}

SoftKeys RankedPanel::softKeys()
{
	SoftKeys keys{.right = closeKey()};
	const Ref<Ranked> player = chosen<Ranked>();
	if (!player)
		return keys;
	const auto ask = [name = player->name](int index) {
		return [=] {
			Service::gI().requestRanked(index, name);
			GameScr::resetButton();
		};
	};
	keys.left = make<Command>(mResources::PLAYER_INFO, ask(0));
	keys.center = make<Command>(mResources::RANKED_MATCH, ask(1));
	return keys;
}

} // namespace vestarn
