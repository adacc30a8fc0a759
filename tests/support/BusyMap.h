/*
 * Fills the client's static world with a practice map and a chosen number of monsters, items and
 * NPCs, then moves and paints them without a connection. The constructor passes the practice
 * tables to Controller as messages and makes the map current; fill, step and paint build on that.
 * Icons that a paint asked for are supplied by sendIcons, so they show from the next paint on. The
 * canvas needs its size before construction, and the view should be in its place before fill,
 * which spreads things over it.
 */
#pragma once

#include <algorithm>
#include <filesystem>
#include <string>

#include "chars/Char.h"
#include "core/Guard.h"
#include "data/PaintRecords.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "net/Message.h"
#include "practice/Ground.h"
#include "practice/Pictures.h"
#include "practice/Play.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "support/MapView.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

/** A map of the practice world, seen without its server and as full as one likes. */
class BusyMap {
public:
	// The pictures lie in "world" beside the running program, so the working directory doesn't
	// matter.
	explicit BusyMap(const practice::MapRow& map)
		: ground_(map), pictures_(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "world")
	{
		mResources::loadLanguage(mResources::Lang_VI);
		// The tables have to be in before fill, as draw() looks up Mob::arrMobTemplate by the id
		// of a kind.
		receive(practice::dataTable());
		receive(practice::mapTable());
		receive(practice::itemTable());
		PaintRecords::readPart();
		PaintRecords::readEffect();
		GameScr::view.w = GameCanvas::w, GameScr::view.h = GameCanvas::h;
		enter(map);
	}

	/** So many of each kind, spread over what is in view. */
	void fill(int monsters, int items, int npcs)
	{
		const auto kinds = practice::monsterRows();
		// Kinds are taken in turn and begin again when they run out. Ids start at 0 in each call,
		// so a second fill would repeat them. One monster in ten, beginning with number 3, gets
		// levelBoss.
		for (int i = 0; i < monsters; i++) {
			const auto& kind = kinds[i % kinds.size()];
			const Place place = placeOf(i, monsters);
			draw(kind.id);
			GameScr::vMob.addElement(make<Mob>(Mob::Arrival{.mobId = i,
															.templateId = kind.id,
															.hp = kind.hp,
															.level = kind.level,
															.maxHp = kind.hp,
															.x = place.x,
															.y = place.y,
															.status = Mob::MA_WALK,
															.levelBoss = i % 10 == 3}));
		}
		for (int i = 0; i < items; i++) {
			const Place place = placeOf(i, items);
			GameScr::vItemMap.addElement(
				make<ItemMap>(i, practice::itemRows()[i % practice::itemRows().size()].id, place.x, place.y));
		}
		for (int i = 0; i < npcs; i++) {
			const Place place = placeOf(i, npcs);
			GameScr::vNpc.addElement(make<Npc>(i, int{Char::A_STAND}, place.x, place.y,
											   practice::npcRows()[i % practice::npcRows().size()].id));
		}
	}

	// The tick moves on first, and all updates are done before the first monster or NPC advances.
	void step()
	{
		GameCanvas::gameTick++;
		guardEach("update a monster", GameScr::vMob, [](Mob& each) { each.update(); });
		guardEach("update an NPC", GameScr::vNpc, [](Npc& each) { each.update(); });
		guardEach("update an item", GameScr::vItemMap, [](ItemMap& each) { each.update(); });
		guardEach("show a monster", GameScr::vMob, [](Mob& each) { each.advance(); });
		guardEach("show an NPC", GameScr::vNpc, [](Npc& each) { each.advance(); });
	}

	void paint(mGraphics& g)
	{
		Background::paintBGGameScr(g);
		// The background is painted before this shift, in screen coordinates. From here on things
		// are placed by map coordinates, so the corner of the view lands at the canvas origin.
		g.translate(-GameScr::view.x, -GameScr::view.y);
		TileMap::paintTilemap(g);
		guardEach("paint a monster", GameScr::vMob, [&](Mob& each) { each.paint(g); });
		guardEach("paint an NPC", GameScr::vNpc, [&](Npc& each) { each.paint(g); });
		guardEach("paint an item", GameScr::vItemMap, [&](ItemMap& each) { each.paint(g); });
		TileMap::paintOutTilemap(g);
	}

	/** The icons that a paint has missed, as the server would send them. */
	void sendIcons()
	{
		// Icons that have their picture already are left alone, so this can be called after each
		// paint.
		for (const auto& [id, icon] : SmallImage::imgNew)
			if (!icon->img)
				icon->img = imageOf(pictures_.icon(id, mGraphics::zoomLevel));
	}

	/** As if it had come from the server. */
	static void receive(const practice::Out& sent)
	{
		const auto& [space, value] = sent.code();
		const bool isOwn = space == practice::Space::Main; // else its code is the first byte
		// The data is copied because a byte may go in front of it: code 5 outside Main with
		// payload {1, 2} travels as {5, 1, 2} under the envelope of its space.
		practice::Bytes data = sent.payload();
		if (!isOwn)
			data.insert(data.begin(), static_cast<std::uint8_t>(value));
		Message message(isOwn ? value : practice::envelopeOf(space),
						Bytes(std::span<const std::uint8_t>(data)));
		Controller::gI().onMessage(message);
	}

private:
	struct Place {
		int x, y;
	};

	// Spreads things from left to right with a margin of 12 on both sides: in a view 514 wide,
	// number 5 of 10 stands at 12 + 490 * 5 / 10 = 257. The height to fall from varies within the
	// upper two thirds, so different floors are used; for a height of 302, number 4 starts at 212
	// % 201 = 11. The max keeps a tiny view from dividing by 0. A count of 0 never gets here, as
	// the loops in fill don't run then.
	Place placeOf(int i, int count) const
	{
		const int x = GameScr::view.x + 12 + (GameScr::view.w - 24) * i / count;
		return {x, ground_.floorBelow(x, GameScr::view.y + i * 53 % std::max(1, GameScr::view.h * 2 / 3))};
	}

	void draw(int templateId)
	{
		// A reference into the template, so the pictures are loaded once for a kind and shared by
		// its monsters.
		auto& images = Mob::arrMobTemplate[templateId]->imgs;
		if (images)
			return;
		images = Array<Ref<Image>>(4);
		for (int i = 0; i < 4; i++)
			images[i] = imageOf(pictures_.monster(templateId, i, mGraphics::zoomLevel));
	}

	static Ref<Image> imageOf(const practice::Bytes& file)
	{
		return Image::createImage(Bytes(std::span<const std::uint8_t>(file)), 0,
								  static_cast<int>(file.size()));
	}

	// Kept for floorBelow; enter() builds a Ground of its own and drops it.
	const practice::Ground ground_;
	practice::Pictures pictures_;
};

} // namespace vestarn
