#pragma once

#include "practice/Play.h"

/** What all crafts do with what a client puts before them. */
namespace practice {

/** The named cells of a bag: each is filled, and none is named twice. */
class CellsOnBench {
public:
	CellsOnBench(Realm& realm, Figure& figure) : realm_(realm), figure_(figure), hero_(*figure.hero) {}

	/** Nothing when there is no such thing, or it lies here already; the craft can't go on then. */
	Stack* take(int cell);
	/** All that the client names from here on. */
	bool takeAll(In& in);

	/** Those taken after the first ones, in their order. */
	std::span<const int> from(std::size_t first) const { return std::span(cells_).subspan(first); }
	int cell(std::size_t which) const { return cells_[which]; }
	std::size_t count() const { return cells_.size(); }

	int crystalWorthFrom(std::size_t first) const;

	/** Silently: the answer lets the client do the same. */
	void useUpFrom(std::size_t first);
	/** Tells the client of each. */
	void takeAwayFrom(std::size_t first);

private:
	Realm& realm_;
	Figure& figure_;
	Hero& hero_;
	std::vector<int> cells_;
};

/** By chance, unless somebody has decided it. */
bool works(Realm& realm, int percent);

/** Kin first, then coins; false when there is not enough of both. */
bool pay(Hero& hero, std::int64_t price);

/** Gold, coins and kin, as most answers begin. */
Out withPurse(Out out, const Hero& hero);

} // namespace practice
