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
	// Cards, and a new name.
	{code::INPUT_CARD, notYet},
	{code::CHANGE_NAME, notYet},
};

} // namespace

std::span<const PlayRow> unopenedRows() { return rows; }

} // namespace practice
