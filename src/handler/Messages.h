#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "net/Cmd.h"
#include "net/Message.h"

/**
 * One function for each message from the server, with its row at the end of the file. Each reads its fields
 * in order; a failed read ends it, and what it has set before stays.
 */
namespace vestarn {

using MessageFunction = void (*)(Message&);

constexpr bool ofMap = true;

struct MessageRow {
	constexpr MessageRow(std::int8_t command, MessageFunction function, bool isOfMap = false)
		: command(command), function(function), isOfMap(isOfMap)
	{}

	/** Behind an envelope, such as Cmd::NOT_MAP, the same number means something else. */
	constexpr MessageRow(std::int8_t envelope, std::int8_t command, MessageFunction function,
						 bool isOfMap = false)
		: envelope(envelope), command(command), function(function), isOfMap(isOfMap)
	{}

	std::int8_t envelope = 0;
	std::int8_t command;
	MessageFunction function;
	bool isOfMap; // it names what stands there: while the map waits for its grid, it waits too
};

std::span<const MessageRow> accountRows();
std::span<const MessageRow> arenaRows();
std::span<const MessageRow> bagRows();
std::span<const MessageRow> chatRows();
std::span<const MessageRow> clanRows();
std::span<const MessageRow> dataTableRows();
std::span<const MessageRow> decorationRows();
std::span<const MessageRow> duelRows();
std::span<const MessageRow> effectRows();
std::span<const MessageRow> featureRows();
std::span<const MessageRow> friendRows();
std::span<const MessageRow> groundRows();
std::span<const MessageRow> growthRows();
std::span<const MessageRow> inspectionRows();
std::span<const MessageRow> mapEntryRows();
std::span<const MessageRow> monsterRows();
std::span<const MessageRow> monsterSpriteRows();
std::span<const MessageRow> noticeRows();
std::span<const MessageRow> otherCharacterRows();
std::span<const MessageRow> ownCharacterRows();
std::span<const MessageRow> partyRows();
std::span<const MessageRow> petRows();
std::span<const MessageRow> purseRows();
std::span<const MessageRow> questRows();
std::span<const MessageRow> shopRows();
std::span<const MessageRow> statusRows();
std::span<const MessageRow> strikeRows();
std::span<const MessageRow> talkRows();
std::span<const MessageRow> tradeRows();
std::span<const MessageRow> workbenchRows();

/** Those of all files. */
std::vector<MessageRow> messageRows();

} // namespace vestarn
