#pragma once

#include <cstdint>
#include <functional>
#include <utility>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "data/Item.h"
#include "shell/Pause.h"

namespace vestarn {

class Bench;

/** What is worked on at the workbench, or by the auto-play without one. */
struct Craft {
	Ref<Item> subject{};          // becomes better, or is taken apart
	Ref<Item> gem{};              // is set into it
	Array<Ref<Item>> materials{}; // are used up; cells may be empty

	MyVector<Ref<Item>> things() const;
};

/** What the server was asked about own things, until it has answered. */
struct Question : Shared {
	/**
	 * Only the first two hold the things. What the bag alone has told is done, and perhaps the server adds a
	 * word to it.
	 */
	enum State { waits, sent, overdue, refused, done };

	int command = 0;            // of the request
	int answer = 0;             // the command that answers it; 0: any message about one of the things
	MyVector<Ref<Item>> things; // are named by their cells
	int from = Item::UI_BAG;    // where they lie
	int sorted = 0;             // or the place where everything changes its cell
	std::function<void()> send; // with the cells of that moment
	State state = waits;
	std::int64_t sentAt = 0; // or asked, while it waits
	int turn = 0;            // the order in which they went out
	Craft craft;
	Weak<Bench> bench; // on which it all lies

	bool isCraft() const { return craft.subject || craft.materials; }
};

/** A thing whose details the server was asked for, by the place where it lay then. */
struct LookedAt : Shared {
	LookedAt(Ref<Item> item, int typeUI, int index, std::int64_t askedAt)
		: item(std::move(item)), typeUI(typeUI), index(index), askedAt(askedAt)
	{}

	const Ref<Item> item;
	const int typeUI, index;
	const std::int64_t askedAt;
};

/**
 * Requests name things of the bag, the box and the body by their cells, where something else may lie once the
 * server reads them. So nothing is named again before the last request about it is answered: the next one
 * waits a few seconds at most, and then goes out for the same thing, or not at all when that is gone. What
 * stays in its cell after all uses that are under way, such as a stack of potions, waits for one second.
 */
namespace UnderWay {

void ask(const Ref<Question>& question);

inline Pause craftPause; // after each question about a craft, and after each answer

/**
 * The same for one thing, which lies there now: `Item::UI_BAG`, `UI_BOX`, `UI_BODY` or `UI_MON`. The request
 * gets the cell in which it lies by then. Nothing is asked about an empty one.
 */
void ask(int command, int place, int cell, std::function<void(int cell)> send);

/** An answer about it is still to come. Who acts by itself does nothing then. */
bool has(const Ref<Item>& thing);

/** The answer takes longer than usual, if it comes at all: who needs another one of the kind takes that. */
bool isLate(const Ref<Item>& thing);

/**
 * A thing of this type has been used, and the answer may still tell that no other is needed: whoever drinks
 * or eats by itself waits. A meal can wait until its answer is given up; a potion can't, so one that gets
 * none blocks for twice as long as the last answer took.
 */
bool isUseAwaited(int type);

/** A message says what has become of it. */
void isTold(const Ref<Item>& thing);

/**
 * The question that this command answers, which is over now: the one about that thing if the answer names
 * one, else the first. None when nobody has asked.
 */
Ref<Question> take(int answer, const Ref<Item>& thing = nullptr);

/** The server opens something or leads elsewhere: most likely the first thing in use has brought it. */
void useIsAnswered();

/** The server has said no, most likely to the first question. Crafts are refused in a dialog. */
void refuse(bool isByDialog);

/** Nobody answers that any more. */
void forget(int answer);

/** Its answer takes as long as it takes. */
void keep(int answer);

/** Sends what has waited; each step. */
void advance();

} // namespace UnderWay
} // namespace vestarn
