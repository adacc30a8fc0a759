#pragma once

#include "data/Item.h"
#include "itempanels/Bench.h"

namespace vestarn {

/** A gem grows by eating others. */
class GemBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isOfferedAtTitle() const override { return isReady() && hasSmall(); }
	void begin() override;
	void paintAround(mGraphics& g, const Card& frame) const override;

private:
	void send();
};

/** One thing in the middle: a gem loses its faults, or a piece of equipment its gems. */
class GemCutBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isOfferedAtTitle() const override;
	void begin() override;
	MyVector<Grid> grids() const override;
	void paintAround(mGraphics& g, const Card& frame) const override;

private:
	bool isRemoval() const { return plan_.typeUI == Item::UI_THAO_NGOC; }
	std::string priceText() const;
};

/** Things are handed over for a quest. */
class HandOverBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return hasSmall(); }
	bool isOfferedAtTitle() const override { return false; }
	void begin() override;
	const std::string& beginCaption() const override { return mResources::TITLEGIAODO[0]; }
	void paintFooter(mGraphics& g, const Card& frame) const override { ItemPanel::paintFooter(g, frame); }
};

} // namespace vestarn
