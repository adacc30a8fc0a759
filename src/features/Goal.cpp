/*
 * Reads a goal from a message and paints it as a two-line row, so that screens with goals share
 * one format.
 */
#include "features/Goal.h"

#include "core/Text.h"
#include "features/RowParts.h"
#include "net/Message.h"
#include "shell/Card.h"
#include "shell/mFont.h"

namespace vestarn {

using namespace RowParts;

Goal readGoal(myReader& in, bool hasPeriod)
{
	in.readInt(); // its number
	// Braces keep the reads in order. Without a period no byte is taken, and the name follows at
	// once.
	return {hasPeriod ? in.readUnsignedByte() : 0,
			in.readUTF(),
			in.readUTF(),
			in.readUTF(),
			in.readLong(),
			in.readLong(),
			in.readInt()};
}

void paintGoal(mGraphics& g, const Card& row, const Goal& goal, const char* points)
{
	// Progress beyond the target, as 12 of 10, also counts as done.
	paintLine(g, row, 5, {goal.isDone() ? mFont::tahoma_7b_green : mFont::tahoma_7b_white, goal.name},
			  {mFont::tahoma_7_yellow, text("+", goal.points, " ", points)});
	paintLine(g, row, 21, {mFont::tahoma_7_silver, goal.description},
			  {mFont::tahoma_7_white,
			   goal.isDone() ? "HOÀN THÀNH" : text(amount(goal.progress), " / ", amount(goal.target))});
}

} // namespace vestarn
