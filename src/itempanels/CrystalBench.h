#pragma once

#include "data/Item.h"
#include "itempanels/Bench.h"

namespace vestarn {

/** Crystals melt into one of a higher level. For coins, or for kin and then locked. */
class CrystalBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return count() > 1; }
	void begin() override;
	MyVector<TextBox::Line> lines() const override;

private:
	bool isForCoins() const { return plan_.typeUI == Item::UI_UPPEARL; }
	int count() const;
	bool hasOne(bool isLocked) const;
	int result() const;
	void send();
};

/** Nine essences, or three with a crystal of the highest levels, become a better one. */
class EssenceBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override;
	void begin() override;
	MyVector<TextBox::Line> lines() const override;

private:
	struct Content {
		int common = 0, rare = 0, crystals = 0;
		int crystal = -1; // template of the last one
	};

	static constexpr int crystalCell = 12;

	Content content() const;
	void putEssence(const Ref<Item>& item);
};

} // namespace vestarn
