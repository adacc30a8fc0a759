#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"
#include "front/ChatTextField.h"
#include "shell/Position.h"
#include "shell/mScreen.h"

namespace vestarn {

class Command;
class Item;
class Panel;
struct LookedAt;
struct Question;

/**
 * The screen in which the game is played. Most of its state is the shelf `GameScr`, spread over the rooms
 * that own it; what dies with the screen stands in `Screen`.
 */
namespace GameScr {

struct Screen : mScreen, IChatable {
	Screen();

	void switchToMe() override;
	void unLoad() override;
	void keyPress(int keyCode) override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	void advance() override;
	SoftKeys softKeys() override;
	bool isStage() const override { return true; }
	void onChatFromMe(const std::string& text, const std::string& to) override;
	void onCancelChat() override;

	Ref<Command> menu, cmdFocus; // without a caption: for their keys alone
	Ref<Command> cmdDead;

	MyVector<Ref<Panel>> panels;             // open, the top one last
	Weak<mScreen> covered;                   // by words that came over it
	mHashtable<int, Array<Ref<Item>>> goods; // by panel type, once the server has told
	MyVector<Ref<Question>> questions;       // about own things, in their order
	MyVector<Ref<LookedAt>> lookedAt;        // their details are on their way

	int selectedIndexSkill = -1;
	int nSkill = 0;
	int runArrow = 0;
	std::int64_t positionSentAt = 0;
	bool hideInterface = false;
	int hiddenQuestKind = 0; // kind of the hidden quest, 0: none
	std::int64_t lastFire = 0;
	std::int64_t struckAt = 0;   // by the player
	bool isFireSeen = false;     // a press that waits for the end of a skill counts once
	Ref<Command> cmdChosenSkill; // the fire key while a slot is highlighted
	int cLastFocusID = -1;
	int cPreFocusID = -1; // before a duel
	std::int64_t timeLastBuff = 0;
	int marroHudBottomY = 0;
	Ref<Item> zoneItem; // has asked for the zones
	int spinsLeft = 0;  // turns left in the lucky spin
	int yenTemp = 0;    // what it gave last

	/** Where the lines stand that tell of new messages: private, party or clan; none without news. */
	Array<std::optional<Position>> messageMarkers = Array<std::optional<Position>>(2);
	Array<std::int8_t> arrowCaptcha{-1, -1, -1, -1, -1, -1};

	/** Places that follow from what is open: for a picture that follows a message at once. */
	void layOut();

	/** The player lies dead, and is asked for the way on. */
	bool isDead() const;

private:
	void initCommand();
};

inline During<Ref<Screen>> instance{thisLogin};

/** The screen, made when there is none. */
Screen& gI();

/** The one end of a stay on a map: what stands there is gone, and so is what the own character did there. */
void leaveMap();

/** What every map needs again. */
void loadGameScr();

/** The own character jumps, to a side at that speed. */
void setCharJump(int cvx);

/** The world map, unless one fights in the arena. */
void doShowMap();

inline bool isTouchKey = false;
inline int hpPotion = 0, mpPotion = 0;

inline bool keepsLevel = false;      // ends the game before the next level
inline bool listsPeopleHere = false; // the left notes list who is here
inline bool isNight = false;         // night: no background

} // namespace GameScr
} // namespace vestarn
