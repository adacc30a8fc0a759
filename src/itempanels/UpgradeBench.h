#pragma once

#include "data/Item.h"
#include "itempanels/Bench.h"

namespace vestarn {

/** A bench where crystals make the chance, and one protection may lie among them. */
class CrystalFedBench : public Bench {
public:
	using Bench::Bench;
	SoftKeys softKeys() override;

protected:
	/** False when it is neither of the two. */
	bool takeStone(const Ref<Item>& item);

	/** Sends it once the player knows what is lost: crystals beyond the chance, and a thing to be traded. */
	void sendAfterQuestions(int percent);
	virtual Ref<Item> equipment() const = 0;
	virtual void send() = 0;

private:
	void askToLock();
};

/** Crystals raise the level of a piece of equipment, for coins; carefully also for gold. */
class UpgradeBench : public CrystalFedBench {
public:
	using CrystalFedBench::CrystalFedBench;
	void update() override;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return large() && hasSmall(); }
	void begin() override;
	MyVector<TextBox::Line> lines() const override;
	Ref<Item> shown(int cell) const override;
	void paintAround(mGraphics& g, const Card& frame) const override;

private:
	static constexpr int previewCell = 1;

	bool isCareful() const { return plan_.typeUI == Item::UI_UPGRADE_GOLD; }
	int gold() const;
	int percent() const;
	Ref<Item> equipment() const override { return large(); }
	void send() override;

	Ref<Item> preview_;
};

/** A gem is set into a piece of equipment. */
class InlayBench : public CrystalFedBench {
public:
	using CrystalFedBench::CrystalFedBench;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return gem() && equipment() && hasSmall(); }
	void begin() override;
	MyVector<TextBox::Line> lines() const override;
	void paintAround(mGraphics& g, const Card& frame) const override;
	int cellOfSuccess() const override { return equipmentCell; }

private:
	static constexpr int gemCell = 0, equipmentCell = 1;

	Ref<Item> gem() const { return large(gemCell); }
	Ref<Item> equipment() const override { return large(equipmentCell); }
	void send() override;
};

/** Two large cells with an arrow between them and the levels of what they show. */
void paintRise(mGraphics& g, const Card& frame, const Ref<Item>& from, const Ref<Item>& to);

} // namespace vestarn
