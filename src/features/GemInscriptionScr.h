/*
 * Declares a screen that fills two lists from one server answer, worn equipment with its gems and
 * the seals with their state, and paints them as rows by index. readAnswer has readEquip and
 * readSeal to build the records. Nothing here can be chosen, so keys belong to the page or the
 * screen and not to a row.
 */
#pragma once

#include <array>

#include "features/Pages.h"
#include "features/RowParts.h"

namespace vestarn {

/** The gems that the worn equipment carries, and the seals that they make together. */
class GemInscriptionScr : public OnlyFeatureScr<GemInscriptionScr, Paged<GemInscriptionScr>> {
public:
	GemInscriptionScr();
	static const Page pages[]; // without tabs: a key turns them

private:
	struct Gem {
		std::int16_t id;
		int level;
	};
	struct EquipData {
		int slot;
		std::int16_t itemId;
		int upgrade, sockets;
		MyVector<Gem> gems;
	};
	struct SealData {
		std::int16_t id;
		std::string name;
		int minLevel;
		std::array<int, 4> required;
		RowParts::Bonuses gives;
		int color;
		bool active, enabled;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	// Static like readSeal: it can build a record from the stream but not store it in the screen.
	static EquipData readEquip(myReader& in);
	static SealData readSeal(myReader& in);
	void applySelfState() const;

	void opened() override {} // where it was left
	Ref<Command> constantKey() override;
	SoftKeys keys() override;
	bool hasChoice() const override { return false; }

	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintEquip(mGraphics& g, const Card& row, int index) const;
	void paintSeal(mGraphics& g, const Card& row, int index) const;

	static std::string requirementOf(const SealData& seal);

	MyVector<EquipData> equips_;
	MyVector<SealData> seals_;
	bool systemEnabled_ = false;
	int socket1_ = 0, socket2_ = 0, socket3_ = 0;
};

} // namespace vestarn
