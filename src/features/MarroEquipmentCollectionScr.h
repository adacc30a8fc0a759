#pragma once

#include "features/FeatureScr.h"

namespace vestarn {

/** The equipment that the player has owned, what wearing it in sets gives, and the aura that comes of it. */
class MarroEquipmentCollectionScr : public OnlyFeatureScr<MarroEquipmentCollectionScr> {
public:
	MarroEquipmentCollectionScr();
	void receive(int kind, myReader& in) override;

	/** The aura of somebody on the map. */
	static void applyEffectState(myReader& in);

private:
	struct CollectionRow {
		int itemId, group, weaponClass;
		bool unlocked;
	};
	struct SetItemData {
		int itemId, slot;
		bool equipped;
	};
	/** Hundredths of a percent, percent, points. */
	struct SetTierData {
		int pieces, hpBps, mpBps, damageBps, accuracy, resistance;
		bool enabled;
	};
	struct SetRow {
		int id;
		std::string name;
		int level, pieces, activeTier, effectStyle, effectColor;
		MyVector<SetItemData> items{};
		MyVector<SetTierData> tiers{};
	};
	enum { allTab, setsTab = 5, gemsTab };

	static SetRow readSet(myReader& in);
	static std::string tierBonus(const SetRow& set);

	void ask() override;
	void readAnswer(myReader& in) override;
	void opened() override {} // it shows what it did
	void tabChosen(int index) override;
	int rowCount() const override { return tab == setsTab ? sets_.size() : visible_.size(); }
	int columns() const override;
	Card tabAt(int index) const override;
	SoftKeys keys() override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintSummary(mGraphics& g, const Card& card) const;
	void paintSelection(mGraphics& g, const Card& strip) const;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintEntry(mGraphics& g, const Card& cell, const CollectionRow& entry, bool isSelected) const;
	void paintSet(mGraphics& g, const Card& row, const SetRow& set, bool isSelected) const;
	void paintPiece(mGraphics& g, const Card& slot, const SetItemData& piece) const;
	bool isUnlocked(int itemId) const;
	void filter();

	bool systemEnabled_ = false, effectsEnabled_ = false;
	int unlocked_ = 0, total_ = 0;
	bool hasNext_ = false;
	std::string nextName_;
	int nextRequired_ = 0;
	std::int8_t effectTier_ = 0, effectStyle_ = 0;
	int effectColor_ = 0;
	MyVector<CollectionRow> rows_, visible_; // those of the tab
	MyVector<SetRow> sets_;
};

} // namespace vestarn
