/*
 * Describes and hands out rewards, measures how far a hero has come, and joins the request tables
 * of the feature families into one. showFeature looks a screen up in that table and runs its
 * handler as if the client had asked for it.
 */
#include "practice/Features.h"

#include <algorithm>

namespace practice {

std::string textOf(const Reward& reward)
{
	std::string text;
	const auto add = [&](int amount, std::string_view name) {
		if (amount > 0)
			text += (text.empty() ? "" : ", ") + std::to_string(amount) + " " + std::string(name);
	};
	add(reward.yen, "Yên");
	add(reward.xu, "Xu");
	add(reward.luong, "Lượng");
	if (reward.item >= 0)
		add(reward.quantity, item(reward.item)->name);
	return text;
}

bool give(Realm& realm, Figure& figure, const Reward& reward)
{
	// The thing goes first because only it can fail here; a full bag then leaves the money
	// untouched as well. Naming Stack picks the other give, not this one again.
	if (reward.item >= 0 && !give(realm, figure, Stack{reward.item, reward.quantity})) {
		dialog(realm, figure, "Hành trang đã đầy.");
		return false;
	}
	figure.hero->yen += reward.yen;
	figure.hero->xu += reward.xu;
	figure.hero->luong += reward.luong;
	sendMoney(realm, figure);
	return true;
}

int measureOf(const Hero& hero, Measure measure)
{
	switch (measure) {
	case Measure::Level: return hero.level();
	case Measure::Worn:
		return static_cast<int>(
			std::ranges::count_if(std::span(hero.worn).first(wornSlots), std::not_fn(&Stack::empty)));
	case Measure::Skills: return static_cast<int>(hero.skills.size());
	case Measure::Friends: return static_cast<int>(hero.friends.size());
	case Measure::Coins: return hero.xu;
	case Measure::OrdersToday: return hero.orders[0].done;
	case Measure::KillsToday: return hero.deeds.killsToday;
	case Measure::KillsThisWeek: return hero.deeds.killsThisWeek;
	case Measure::Quests:
		return static_cast<int>(
			std::ranges::count_if(questRows(), [&](const QuestRow& row) { return row.id < hero.quest; }));
	}
	return 0;
}

std::span<const PlayRow> featureRows()
{
	// Built once, at the first call, and not changed afterwards, so the spans handed out stay
	// valid.
	static const std::vector<PlayRow> all = [] {
		std::vector<PlayRow> rows;
		for (const auto family :
			 {centreRows(), goalRows(), workshopRows(), collectionRows(), dungeonRows(), progressRows()})
			rows.insert(rows.end(), family.begin(), family.end());
		return rows;
	}();
	return all;
}

bool showFeature(Realm& realm, Figure& figure, Code code)
{
	const auto row = std::ranges::find(featureRows(), code, &PlayRow::code);
	if (row == featureRows().end())
		return false;
	// A request of a single 0, which the utility centre reads as its summary and the collection as
	// no switch.
	const Bytes showIt{0};
	In in(showIt);
	row->handle(realm, figure, in);
	return true;
}

} // namespace practice
