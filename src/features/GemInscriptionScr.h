#pragma once

#include <array>

#include "features/FeatureScr.h"

namespace vestarn {

/** The gems that the worn equipment carries, and the seals that they make together. */
class GemInscriptionScr : public OnlyFeatureScr<GemInscriptionScr> {
public:
	GemInscriptionScr();

private:
	enum { equipsTab, sealsTab };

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
		int hpBps, mpBps, damageBps; // in hundredths of a percent
		int accuracy, resistance, color;
		bool active, enabled;
	};

	void ask() override;
	void readAnswer(myReader& in) override;
	static EquipData readEquip(myReader& in);
	static SealData readSeal(myReader& in);
	void applySelfState() const;

	void opened() override {} // where it was left
	Ref<Command> constantKey() override;
	SoftKeys keys() override;
	int rowCount() const override { return tab == equipsTab ? equips_.size() : seals_.size(); }
	bool hasChoice() const override { return false; }
	std::string emptyText() const override;

	void paintAround(mGraphics& g, const Card& panel) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void paintEquip(mGraphics& g, const Card& row, const EquipData& equip) const;
	void paintSeal(mGraphics& g, const Card& row, const SealData& seal) const;

	static std::string requirementOf(const SealData& seal);

	MyVector<EquipData> equips_;
	MyVector<SealData> seals_;
	bool systemEnabled_ = false;
	int socket1_ = 0, socket2_ = 0, socket3_ = 0;
};

} // namespace vestarn
