#pragma once

#include <cstdint>
#include <string>

#include "features/FeatureScr.h"

namespace vestarn {

/**
 * A page of the power hub: one card for what the player has, one for what comes next, and below them what
 * that costs. Each page reads and paints its own cards.
 */
class PowerPage : public FeatureScr {
public:
	/** The panel of all pages. */
	static Card place();

	void updateKey() override;
	void paint(mGraphics& g) override;

protected:
	struct Texts {
		const char *loading, *failure;
		const char *current, *next;          // before the number of the level
		const char *requirement, *completed; // before the name of the next level, and when there is none
		const char* counter;                 // what is counted towards the next level
		const char *journey, *owned;         // below `completed`
		const char* upgrade;                 // the key
	};

	PowerPage(int tab, int inside, int header, int cardHeight, const Texts& texts);

	virtual void request(bool isUpgrade) const = 0;
	virtual void readCurrent(myReader& in) = 0;
	virtual void readNext(myReader& in) = 0;

	/** The answer is whole: what else it holds, and what the own character takes from it. */
	virtual void finish(myReader& in) = 0;
	virtual std::string nextName() const = 0;

	/** The number of a level, from 0. */
	virtual int level(bool isNext) const = 0;
	virtual void paintCard(mGraphics& g, const Card& card, bool isNext, const std::string& label) const = 0;

	/** In the place of the next level when there is none. */
	virtual void paintMaxCard(mGraphics& g, const Card& card) const = 0;

	SoftKeys keys() override;

	/** Across a card, with the number of its level. */
	static void paintBand(mGraphics& g, const Card& card, int dy, bool isNext, const std::string& label);

	/** Readable on light and dark cards. */
	static void paintName(mGraphics& g, const Card& card, int dy, const std::string& name);
	static void paintStat(mGraphics& g, const Card& card, int dy, const std::string& label,
						  const Ref<mFont>& font, const std::string& value, bool isDark = false);

	bool hasNext = false;

private:
	void ask() final { request(false); }
	void readAnswer(myReader& in) final;
	int contentHeight() const final;
	void paintContent(mGraphics& g, const Card& content) const final;
	void paintRequirement(mGraphics& g, const Card& box) const;
	void paintCosts(mGraphics& g, const Card& box) const;
	std::string price() const;
	int roomForCosts() const;
	int costColumns() const;
	int boxHeight() const;

	const Texts texts_;
	const int tab_, header_, cardHeight_;
	std::int64_t current_ = 0, required_ = 0;
	std::int64_t requiredYen_ = 0, requiredXu_ = 0;
	int requiredLuong_ = 0;
};

/** A page whose levels are records of one kind. They have a number, from 0, as `id`, and a `name`. */
template <class Screen, class Record>
class LevelPage : public OnlyFeatureScr<Screen, PowerPage> {
protected:
	using OnlyFeatureScr<Screen, PowerPage>::OnlyFeatureScr;

	virtual Record readLevel(myReader& in) const = 0;
	const Record& shown(bool isNext) const { return isNext ? next_ : current_; }

private:
	void readCurrent(myReader& in) final { current_ = readLevel(in); }
	void readNext(myReader& in) final { next_ = readLevel(in); }
	int level(bool isNext) const final { return shown(isNext).id; }
	std::string nextName() const final { return next_.name; }

	Record current_, next_;
};

} // namespace vestarn
