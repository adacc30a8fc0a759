#include "practice/Play.h"

#include <algorithm>

/** Players who stand in the further zones, so that these are not all empty. They do and say nothing. */
namespace practice {

namespace {

constexpr struct {
	int map, zone, count;
} crowds[] = {{22, 1, 16}, {22, 2, 21}, {22, 3, 4}, {21, 1, 2}};

} // namespace

void gatherVisitors(Realm& realm)
{
	constexpr int firstColumn = 18, columns = 28;
	int number = 0;
	for (const auto& [map, zone, count] : crowds)
		for (int i = 0; i < count; ++i) {
			const bool isMan = ++number % 2 == 0;
			const std::string name = freeName(realm, "LữKhách" + std::to_string(number));
			Hero& hero = *realm.residents.emplace_back(
				std::make_unique<Hero>(newHero(name, isMan ? Man : Woman, isMan ? 23 : 26)));
			const int column = firstColumn + i * 5 % columns;
			enter(realm, realm.appear(hero, nullptr), *realm.place(map, zone), column * Ground::cell, 0);
		}
}

} // namespace practice
