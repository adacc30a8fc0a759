/*
 * Moves riding gear between a hero's bag and its mount slots, and writes the messages from which
 * clients draw riders and pets. Both mount and dismount swap a bag cell with a slot, answer the
 * player with fresh limits, and then send mountsOf to the whole place, so that the others see the
 * change too.
 */
#include "practice/Play.h"

#include <algorithm>

/** Wolves, motorbikes and a stag: the last of five slots holds what is ridden, the others its gear. */
namespace practice {

namespace {

constexpr int firstType = 29;
constexpr int stag = 580;

void showMounts(Realm& realm, const Figure& figure) { realm.tellAll(*figure.place, mountsOf(figure)); }

void dismount(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const std::size_t slot = in.ub();
	if (slot >= hero.mounts.size() || hero.mounts[slot].empty())
		return;
	const auto free = std::ranges::find_if(hero.bag, &Stack::empty);
	if (free == hero.bag.end())
		return dialog(realm, figure, "Hành trang đã đầy.");
	// The cell found is empty, so the swap also clears the slot.
	std::swap(*free, hero.mounts[slot]);
	Out out(code::ITEM_MON_TO_BAG);
	writeLimits(out, hero);
	out.s(0).s(0).b(static_cast<int>(slot)).b(static_cast<int>(free - hero.bag.begin()));
	realm.tell(figure, std::move(out));
	showMounts(realm, figure);
}

/** Heads or bodies under way, in each of three poses. `down`: from where the client puts them to the seat. */
void writeRiderParts(Out& out, int type, int down)
{
	constexpr int mounts[] = {443, 485, 523, 524, stag}, poses = 3;
	// A record holds the part's id, its picture and three numbers for each of the five mounts: 2 +
	// 3 * 5 = 17. One more mount in the list makes it 20.
	constexpr int numbers = 2 + 3 * static_cast<int>(std::size(mounts));
	const auto count = std::ranges::count(partRows(), type, &PartRow::type);
	// Counts parts, not records: with 4 heads it says 4, and 12 records follow, one per head in
	// each pose.
	out.b(static_cast<int>(count));
	for (int pose = 0; pose < poses; ++pose)
		for (const PartRow& part : partRows()) {
			if (part.type != type)
				continue;
			out.b(numbers).s(part.id).s(pictureOf(part.id, 1));
			for (const int mount : mounts)
				out.s(mount).s(0).s(down);
		}
}

/** How it stands, runs, jumps, falls, lies, and waits beside its rider. Clients know older mounts by heart.
 */
void writeStag(Out& out)
{
	const std::vector<int> poses[] = {{7100, 7101}, {7102, 7102, 7103, 7103, 7104, 7104}, {7105}, {7106},
									  {7106},       {7100, 7100, 7100, 7101, 7101, 7101}};
	out.b(1).s(stag);
	for (const auto& pictures : poses) {
		out.b(static_cast<int>(pictures.size()));
		for (const int picture : pictures)
			out.s(picture);
	}
}

constexpr PlayRow rows[] = {{code::ITEM_MON_TO_BAG, dismount}};

} // namespace

Out writeRiders(Out out)
{
	enum { Head, Body, Legs };
	writeRiderParts(out, Head, 0);
	// Unlike the count of heads and bodies, this one is of numbers, two for each part: 3 legs give
	// 6.
	out.b(2 * static_cast<int>(std::ranges::count(partRows(), Legs, &PartRow::type)));
	for (const PartRow& part : partRows())
		if (part.type == Legs)
			out.s(part.id).s(pictureOf(part.id, 1));
	writeRiderParts(out, Body, 15);
	writeStag(out);
	return out;
}

bool isMount(const ItemRow& item) { return item.type >= firstType && item.type <= Mount; }

// The cell has to hold an item that isMount accepts, because its type becomes the index of the
// slot.
void mount(Realm& realm, Figure& figure, int cell)
{
	Hero& hero = *figure.hero;
	Stack& taken = hero.bag[static_cast<std::size_t>(cell)];
	if (taken.row().level > hero.level())
		return dialog(realm, figure, "Bạn chưa đủ cấp để cưỡi thú này.");
	taken.locked = true;
	// Type 31 goes to slot 31 - 29 = 2. What was there lands in the same bag cell, so changing
	// mounts needs no free one.
	std::swap(taken, hero.mounts[static_cast<std::size_t>(taken.row().type - firstType)]);
	Out out(code::ITEM_USE);
	out.b(cell);
	writeLimits(out, hero);
	realm.tell(figure, out.s(0).s(0));
	showMounts(realm, figure);
}

void showPet(Realm& realm, const Figure& owner, const Figure& to)
{
	const Stack& pet = owner.hero->worn[Pet];
	Out out = &owner == &to ? Out(code::ME_LOAD_THU_NUOI) : Out(code::PLAYER_LOAD_THU_NUOI).i(owner.id);
	realm.tell(to, out.s(pet.empty() ? 0 : pet.row().part).b(0));
}

Out mountsOf(const Figure& figure)
{
	Out out(code::LOAD_THU_CUOI);
	out.i(figure.id);
	for (const Stack& stack : figure.hero->mounts) {
		// An empty slot sends its item number and nothing more; the next slot follows at once.
		out.s(stack.item);
		if (stack.empty())
			continue;
		out.b(stack.upgrade).l(-1).b(0);
		out.b(1).b(stack.row().option).i(powerOf(stack, stack.row().option));
	}
	return out;
}

std::span<const PlayRow> mountRows() { return rows; }

} // namespace practice
