/*
 * Reads from a server message which pictures riders and mounts show, into the static tables of
 * `CharPartInfo`. Heads, legs, bodies and mounts follow each other in a fixed order, and each
 * count is read just before what it counts, so a number read too many or too few would shift all
 * that comes after it.
 */
#include "chars/CharPartInfo.h"

#include <initializer_list>

#include "core/Guard.h"
#include "core/Length.h"
#include "net/Message.h"

namespace vestarn {

namespace {

// One for each `Pose` in CharMounts.cpp, which uses its values as indices here.
constexpr int mountPoses = 6;

void readPart(myReader& in, CharPartInfo::Table& table)
{
	constexpr int numbersBeforeOffsets = 2, numbersOfOffset = 3;
	const int size = in.readByte();
	const int part = in.readShort();
	auto entry = make<CharPartInfo>();
	entry->idSmall = in.readShort();
	// `size` counts numbers, the two above included: 8 leaves 6, which makes two mounts.
	for (int k = 0; k < size - numbersBeforeOffsets; k += numbersOfOffset) {
		const int mount = in.readShort();
		const int dx = in.readShort(), dy = in.readShort();
		entry->item.put(mount, {dx, dy});
	}
	// Stored only once it is read to its end.
	table.put(part, entry);
}

/** The same number of parts for each pose. */
void readPoses(myReader& in, std::initializer_list<CharPartInfo::Table*> poses)
{
	const int count = in.readUnsignedByte();
	for (auto* table : poses)
		for (int i = 0; i < count; i++)
			readPart(in, *table);
}

void readLegs(myReader& in)
{
	// Counts numbers, two for each leg: 10 means five legs.
	const int numbers = in.readUnsignedByte();
	for (int i = 0; i < numbers; i += 2) {
		const int part = in.readShort();
		auto entry = make<CharPartInfo>();
		entry->idSmall = in.readShort();
		CharPartInfo::leg.put(part, entry);
	}
}

void readMounts(myReader& in)
{
	for (int left = in.readByte(); left > 0; left--) {
		const int mount = in.readShort();
		Array<Array<int>> poses(mountPoses);
		for (auto& pictures : poses) {
			// A picture takes two bytes, so half of what is left in the message is the limit for
			// the length.
			pictures = Array<int>(checkedLength(in.readByte(), in.available() / 2));
			for (int& picture : pictures)
				picture = in.readShort();
		}
		CharPartInfo::newMount.put(mount, poses);
	}
}

} // namespace

void CharPartInfo::doSetInfo(Message& msg)
{
	// Done outside the guard, so these tables are empty even when the message brings no block.
	for (auto* table : {&head_jump, &head_boc_dau, &head_normal, &body_jump, &body_boc_dau, &body_normal})
		table->clear();
	newMount.clear();

	// Servers may leave the block out, or end it anywhere.
	guard("pictures of riders", [&] {
		myReader& in = msg.reader();
		readPoses(in, {&head_jump, &head_normal, &head_boc_dau});
		readLegs(in);
		readPoses(in, {&body_jump, &body_normal, &body_boc_dau});
		readMounts(in);
	});
}

} // namespace vestarn
