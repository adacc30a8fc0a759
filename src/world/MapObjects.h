#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "core/Script.h"

namespace vestarn {

class Image;
class Mob;
class mGraphics;
struct ItemTemplate;

/** An item on the ground. */
class ItemMap : public Shared {
public:
	/** One that drops now, from (x, y) to (xEnd, yEnd). */
	ItemMap(int itemMapID, int itemTemplateID, int x, int y, int xEnd, int yEnd);

	/** One that lies there already. */
	ItemMap(int itemMapID, int itemTemplateID, int x, int y);

	/** Flies to whoever picked it up. */
	void setPoint(int xEnd, int yEnd);
	void update();
	void paint(mGraphics& g) const;

	/** Free for anyone after a while. */
	bool isNoMyItem() const;

	/** Asked for, and it still lies there: nobody's target by itself for a while. */
	bool isRefused() const;

	/** Pulsed when an item turns out to belong to somebody else. */
	static inline Script::Gate picked;

	static constexpr int sizeItem = 24; // edge of its picture
	static constexpr std::int64_t answerTime = 1'000;

	int itemMapID;
	Ref<ItemTemplate> template_; // none for an unknown kind: nothing shows, but it can be picked up
	int x, y, xEnd, yEnd;
	int vx = 0, vy = 0;
	int status; // up to 0 popping up, 1 at rest, 2 on its way to the picker
	int frame = 0;
	bool isWait = false;         // somebody else's so far: not picked up at once
	std::int64_t askedForAt = 0; // by fire; 0: never
	Ref<Image> imgCaptcha;
	std::int64_t TimeStart = 0;
};

/** A training decoy that monsters attack. */
struct BuNhin : Shared {
	BuNhin(std::string name, int x, int y);
	void doInjure();
	bool isPaint() const;
	void paint(mGraphics& g) const;
	void advance();

	int x, y;
	std::string name;
	bool isInjure = false; // since the last step
	bool flashes = false;  // the picture shows it
};

/** An egg that falls, breaks and lets a monster go. */
struct EggMonters : Shared {
	enum Status { EGG_FLY, EGG_BREAK, EGG_NOTACTIVE };

	EggMonters(int x, int y, Weak<Mob> owner);
	bool isPaint() const;
	bool isHatched() const { return frame == lastFrame; }
	void update();
	void paint(mGraphics& g) const;

	static constexpr int lastFrame = 6;

	int x, y;
	int frame = 0;
	int status = EGG_FLY;
	int vy = 0;
	Weak<Mob> owner;
};

/** A decoration, placed by cell. */
struct ItemTree {
	ItemTree(int x, int y, int idTree);
	void paint(mGraphics& g) const;

	int idTree;
	int xTree, yTree;
};

/** A way out of the map. */
struct Waypoint {
	int minX, minY, maxX, maxY;
};

} // namespace vestarn
