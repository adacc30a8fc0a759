#pragma once

#include <cstdint>
#include <span>
#include <string>

/** What belongs to the bloodline, the treasure, the coat and the gloves of a character. */
namespace vestarn {

class Char;
class mGraphics;

struct CharDecorations {
	void applyPermanentVip(int level, const std::string& name);
	static std::string canonicalVipName(int level, const std::string& fallback);

	std::int8_t titleLevel = -1;
	std::string titleName;
	std::int8_t titleStyle = 0;
	std::int8_t chakraRealmLevel = -1;
	std::int8_t reputationRankLevel = -1;
	std::string reputationRankName;
	std::int8_t vipLevel = -1;
	std::string vipName = "Thường";

	std::int8_t treasureLevel = -1;
	std::int64_t treasureAttackStartedAt = 0;
	int treasureTargetX = 0, treasureTargetY = 0;
	std::int64_t treasureImpactDamage = 0;
	bool treasureImpactShown = false, treasureAttackAwaitingServer = false;

	std::int8_t bloodlineLevel = -1;
	std::int8_t bloodlineElement = 0;
	int bloodlinePrimaryColor = 0, bloodlineSecondaryColor = 0;
	std::int64_t bloodlineAwakenStartedAt = 0;

	int jinchurikiFollowerX = 0, jinchurikiFollowerY = 0;
	std::int8_t jinchurikiFollowerLevel = -1;
	bool jinchurikiFollowerReady = false;
	std::int64_t jinchurikiRenderRetryAt = 0;

	int gemInscriptionCount = 0, gemInscriptionColor = 0;
	std::string gemInscriptionName;
	bool equipmentEffectEnabled = false;
	std::int8_t equipmentEffectTier = 0, equipmentEffectStyle = 0;
	int equipmentEffectColor = 0;
};

/** What its treasure will do, until the server says what it does. */
void previewTreasureAttack(Char& c, int targetX, int targetY);
void startTreasureAttack(Char& c, int level, int targetX, int targetY, std::int64_t damage);
void startBloodlineAwaken(Char& c, int level, int element, int primaryColor, int secondaryColor);

void paintBloodline(const Char& c, mGraphics& g);
void paintJinchuriki(const Char& c, mGraphics& g);

/** The tailed beast that strikes: larger than all, so it rises behind whoever fights. */
void paintApparition(const Char& c, mGraphics& g);
void advanceJinchuriki(Char& c);
std::span<const int> getClassCoat(const Char& c);  // pictures, one after the other; empty for none
std::span<const int> getClanEffect(const Char& c); // five pictures, or none
void paintClanEffect(const Char& c, mGraphics& g, int x, int y);
void paintClanEffectRun(const Char& c, mGraphics& g, int x, int y);
void paintClanEffect2(const Char& c, mGraphics& g, int x, int y);

} // namespace vestarn
