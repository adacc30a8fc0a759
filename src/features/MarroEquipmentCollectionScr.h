/*
 * Declares a tabbed screen for owned equipment and equipment sets, together with the state last
 * received for it. The answer is parsed into the private row structs, visible_ is drawn from rows_
 * for the current tab, and the painters work from these fields. A static method applies an aura to
 * a character without touching the lists.
 */
#pragma once

#include "features/Pages.h"
#include "features/RowParts.h"

namespace vestarn {

/** The equipment that the player has owned, what wearing it in sets gives, and the aura that comes of it. */
class MarroEquipmentCollectionScr
	: public OnlyFeatureScr<MarroEquipmentCollectionScr, Paged<MarroEquipmentCollectionScr>> {
	/** Above and below the list. */
	struct Own {
		void (Me::*paintSummary)(mGraphics& g, const Card& card) const;
		void (Me::*paintSelection)(mGraphics& g, const Card& strip) const;
	};

public:
	using Page = PageOf<MarroEquipmentCollectionScr, Own>;
	static const Page pages[];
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
	struct SetTierData {
		int pieces;
		RowParts::Bonuses gives;
		// tierBonus() passes over a tier that is not enabled.
		bool enabled;
	};
	// readSet() fills the first seven fields in the order declared here, which is that of the
	// message; moving one would mix up the values.
	struct SetRow {
		int id;
		std::string name;
		int level, pieces, activeTier, effectStyle, effectColor;
		MyVector<SetItemData> items{};
		MyVector<SetTierData> tiers{};
	};

	static Page entryPage(const char* name);
	static SetRow readSet(myReader& in);
	static std::string tierBonus(const SetRow& set);

	void ask() override;
	void readAnswer(myReader& in) override;
	void opened() override {} // it shows what it did
	void tabChosen(int index) override;
	int entryColumns() const;
	Card tabAt(int index) const override;
	SoftKeys keys() override;
	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintEntrySummary(mGraphics& g, const Card& card) const;
	void paintSetSummary(mGraphics& g, const Card& card) const;
	void paintChosenEntry(mGraphics& g, const Card& strip) const;
	void paintChosenSet(mGraphics& g, const Card& strip) const;
	void paintEntry(mGraphics& g, const Card& cell, int index) const;
	void paintSet(mGraphics& g, const Card& row, int index) const;
	void paintPiece(mGraphics& g, const Card& slot, const SetItemData& piece) const;
	bool isUnlocked(int itemId) const;
	void filter();

	bool systemEnabled_ = false, effectsEnabled_ = false;
	// Both counts come from the server and are not recounted from rows_.
	int unlocked_ = 0, total_ = 0;
	bool hasNext_ = false;
	// This and nextRequired_ count only while hasNext_ is true; otherwise older values may linger
	// in them.
	std::string nextName_;
	int nextRequired_ = 0;
	std::int8_t effectTier_ = 0, effectStyle_ = 0;
	int effectColor_ = 0;
	MyVector<CollectionRow> rows_, visible_; // those of the tab
	MyVector<SetRow> sets_;
};

} // namespace vestarn
