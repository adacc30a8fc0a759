#pragma once

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "itempanels/UnderWay.h"

namespace vestarn {

/** What the client believes to own, in the words in which the practice world tells what it knows. */
inline std::string belongings()
{
	const Char& me = *Char::getMyChar();
	std::string all;
	const auto list = [&](const char* where, const Array<Ref<Item>>& cells) {
		for (int cell = 0; cells && cell < std::min(cells.length(), 30); cell++)
			if (const Ref<Item>& item = cells[cell])
				all += text(where, " ", cell, ": ", item->template_->id, " x", item->quantity, " +",
							item->upgrade, item->isLock ? " locked" : "", "\n");
	};
	list("bag", me.items->bag);
	list("box", me.items->box);
	list("worn", me.items->body);
	return all + text("xu ", me.items->xu, " yen ", me.items->yen, " luong ", me.items->luong, " box ",
					  me.items->xuInBox);
}

/** Nothing waits for its turn, and nothing has just gone out: client and server know the same. */
inline bool isAllTold()
{
	const auto isNew = [](const auto& question) {
		return question->state == Question::waits || question->sentAt == Clock::steady();
	};
	return std::ranges::none_of(GameScr::gI().questions, isNew);
}

} // namespace vestarn
