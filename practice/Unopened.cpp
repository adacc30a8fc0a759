#include "practice/Play.h"

/**
 * What a client can ask for and this world does not have yet. The player waits behind a box for most of
 * these, so each is answered; whoever builds one moves its row to its family.
 */
namespace practice {

namespace {

void notYet(Realm& realm, Figure& figure, In&)
{
	dialog(realm, figure, "Thế giới luyện tập chưa có phần này.");
}

constexpr PlayRow rows[] = {
	// The workbench.
	{code::UPPEARL, notYet},
	{code::UPPEARL_LOCK, notYet},
	{code::UPGRADE, notYet},
	{code::SPLIT, notYet},
	{code::CONVERT_UPGRADE, notYet},
	{code::LUYEN_THACH, notYet},
	{code::TINH_LUYEN, notYet},
	{code::DOI_OPTION, notYet},
	{code::NGOCKHAM, notYet},
	{code::GIAODO, notYet},
	// Trade, auctions and games of chance.
	{code::TRADE_INVITE, notYet},
	{code::SEND_ITEM_TO_AUCTION, notYet},
	{code::BUY_ITEM_AUCTION, notYet},
	{code::LAT_HINH, notYet},
	{code::OPEN_TEXT_BOX_ID, notYet},
	// Duels and vendettas.
	{code::TEST_INVITE, notYet},
	{code::ADD_CUU_SAT, notYet},
	// Clans.
	{code::REQUEST_CLAN_INFO, notYet},
	{code::CLAN_INVITE, notYet},
	{code::CLAN_PLEASE, notYet},
	// Cards, and a new name.
	{code::INPUT_CARD, notYet},
	{code::CHANGE_NAME, notYet},
};

} // namespace

std::span<const PlayRow> unopenedRows() { return rows; }

} // namespace practice
