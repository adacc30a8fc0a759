#include "shell/Presses.h"

#include <algorithm>
#include <cstdint>
#include <cstdlib>
#include <map>

#include "core/Clock.h"
#include "features/QuickHud.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"

namespace vestarn::Presses {

namespace {

constexpr std::int64_t aMoment = 300, aSecond = 1'000, endless = INT64_MAX;

/** The last press, and when the burst has begun that it belongs to. */
struct {
	int key = 0; // none: a finger
	Position place{};
	std::int64_t at = 0, burstSince = 0;
} last;

std::int64_t openedAt = 0;

/** By the fire key, or a letter. */
struct {
	std::int64_t at = 0, rest = 0;
	bool isForOthers = false; // than a dialog
} stroke;

std::map<int, bool> keysDown; // and whether they are meant for what is open

/** What moves a choice or takes back a letter answers nothing, and Escape nothing that would be missed. */
bool isHarmless(int key)
{
	constexpr int harmless[] = {-1, -2, -3, -4, 'w', 'a', 's', 'd', -8, GameCanvas::escape};
	return std::ranges::find(harmless, key) != std::end(harmless);
}

/** The character has the keys, and not the buttons over the map. */
bool isOnMap() { return InFront::isFree(InFront::map) && !MarroQuickHud::hasKeys(); }

/** How long whatever is in front has to be open before a burst from before answers it. */
std::int64_t timeToRead()
{
	switch (InFront::top()) {
	case InFront::dialog: return GameCanvas::currentDialog->isNotice() ? aMoment : endless;
	case InFront::menu: return GameCanvas::menu->spends ? aSecond : aMoment;
	default: return aMoment;
	}
}

/** What goes on without a rest is for no dialog that has come meanwhile, nor for the next one. */
void strikes(bool isForOthers)
{
	const std::int64_t now = Clock::steady();
	const bool goesOn = InFront::top() == InFront::dialog && isBusy();
	stroke = {.at = now, .rest = now - stroke.at, .isForOthers = isForOthers || goesOn};
}

bool begins(int key, const Position& place)
{
	constexpr int tremble = 20; // pixels
	const std::int64_t now = Clock::steady();
	const bool goesOn = key == last.key && std::abs(place.x - last.place.x) <= tremble &&
						std::abs(place.y - last.place.y) <= tremble && now - last.at < aMoment;
	last = {.key = key, .place = place, .at = now, .burstSince = goesOn ? last.burstSince : now};
	return isHarmless(key) || last.burstSince > openedAt || now - openedAt >= timeToRead();
}

} // namespace

bool isMeant(int keyCode)
{
	const auto [key, isNew] = keysDown.try_emplace(keyCode);
	if (isNew && (keyCode == -5 || keyCode == 10 || keyCode == ' '))
		strikes(isOnMap());
	if (isNew)
		key->second = begins(keyCode, {});
	return key->second || isOnMap();
}

void keyLifts(int keyCode) { keysDown.erase(keyCode); }

bool isMeant(const Position& place) { return begins(0, place); }

void fingerLifts()
{
	if (last.key == 0)
		last.at = Clock::steady();
}

void textCame()
{
	last = {};
	strikes(InFront::top() != InFront::dialog);
}

void pageTurned() { last = {}; }

void forget()
{
	for (auto& [key, isMeant] : keysDown)
		isMeant = false;
	openedAt = Clock::steady();
}

bool isBusy() { return stroke.isForOthers && Clock::steady() - stroke.at < aSecond; }
std::int64_t restBeforeStroke() { return stroke.rest; }

} // namespace vestarn::Presses
