/*
 * Gathers the rows of each handler group listed here into one vector; a group left out of the list
 * adds nothing to it.
 */
#include "handler/Messages.h"

namespace vestarn {

std::vector<MessageRow> messageRows()
{
	std::vector<MessageRow> all;
	// Rows keep the order of this list, and two with the same number would both stay.
	for (const auto rows : {
			 accountRows,   arenaRows,         bagRows,    chatRows,           clanRows,
			 dataTableRows, decorationRows,    duelRows,   effectRows,         featureRows,
			 friendRows,    groundRows,        growthRows, inspectionRows,     mapEntryRows,
			 monsterRows,   monsterSpriteRows, noticeRows, otherCharacterRows, ownCharacterRows,
			 partyRows,     petRows,           purseRows,  questRows,          shopRows,
			 statusRows,    strikeRows,        talkRows,   tradeRows,          workbenchRows,
		 })
		all.insert(all.end(), rows().begin(), rows().end());
	return all;
}

} // namespace vestarn
