#include "data/PaintRecords.h"

#include <algorithm>

#include "core/Guard.h"
#include "core/Length.h"
#include "data/RMS.h"
#include "data/SkillRecords.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/World.h"
#include "net/DataStream.h"

namespace vestarn {

namespace {

/** How many pictures a head, a body, legs and a weapon have. */
constexpr int partImages[] = {8, 18, 10, 2};

/** Reads a whole table and only then puts it in the place of the old one; a damaged one is fetched again. */
template <class Table, class Read>
void decode(const char* record, Table& table, Read read)
{
	const bool isWhole = guard(record, [&] {
		DataInputStream in(RMS::loadRMS(record));
		table = read(in);
	});
	if (!isWhole) {
		RMS::deleteRecord("dataVersion");
		GameScr::vcData = 0;
	}
}

/** Every entry costs at least a byte, so no count can reserve more than the record is long. */
int readCount(int announced, const DataInputStream& in) { return checkedLength(announced, in.available()); }

/** A missing byte would read as 0: a record cut here would pass for a whole one. */
int readByteCount(DataInputStream& in)
{
	if (in.available() == 0)
		throw EndOfData();
	return readCount(in.readByte(), in);
}

template <class T, class Read>
Array<Ref<T>> readAll(DataInputStream& in, Read readOne)
{
	Array<Ref<T>> table(readCount(in.readShort(), in));
	for (auto& entry : table)
		entry = readOne(in);
	return table;
}

Ref<Part> readOnePart(DataInputStream& in)
{
	auto part = make<Part>(in.readByte());
	for (int i = 0; i < part->images.length(); i++) {
		PartImage& image = part->images[i];
		image.id = in.readShort();
		image.dx = in.readByte();
		image.dy = in.readByte();
	}
	return part;
}

Ref<EffectCharPaint> readOneEffect(DataInputStream& in)
{
	auto effect = make<EffectCharPaint>();
	effect->idEf = in.readShort();
	effect->arrEfInfo = Array<EffectInfoPaint>(readByteCount(in));
	for (auto& frame : effect->arrEfInfo) {
		frame.idImg = in.readShort();
		frame.dx = in.readByte();
		frame.dy = in.readByte();
	}
	return effect;
}

Ref<Arrowpaint> readOneArrow(DataInputStream& in)
{
	auto arrow = make<Arrowpaint>();
	arrow->id = in.readShort();
	for (int& image : arrow->imgId)
		image = in.readShort();
	return arrow;
}

Array<SkillInfoPaint> readSkillSteps(DataInputStream& in)
{
	Array<SkillInfoPaint> steps(readByteCount(in));
	for (auto& step : steps) {
		step.status = in.readByte();
		for (auto& [effectId, dx, dy] : step.starts) {
			effectId = in.readShort();
			dx = in.readShort();
			dy = in.readShort();
		}
		step.arrowId = in.readShort();
		step.arrowDx = in.readShort();
		step.arrowDy = in.readShort();
	}
	return steps;
}

int largestSkillTemplate()
{
	int largest = 0;
	for (const auto& nClass : GameScr::classes)
		for (const auto& skill : nClass->skillTemplates)
			largest = std::max<int>(largest, skill->id);
	return largest;
}

Array<Ref<SkillPaint>> readSkillPaints(DataInputStream& in)
{
	if (!GameScr::classes)
		throw MissingObject("the skill table comes first");
	Array<Ref<SkillPaint>> table(largestSkillTemplate() + 1);
	for (int left = readCount(in.readShort(), in); left > 0; left--) {
		const int id = in.readShort();
		auto paint = make<SkillPaint>();
		paint->id = id;
		paint->effId = in.readShort();
		paint->numEff = in.readByte();
		paint->skillStand = readSkillSteps(in);
		paint->skillfly = readSkillSteps(in);
		if (table.has(id)) // else of a skill that no class has
			table[id] = paint;
	}
	return table;
}

} // namespace

Part::Part(int type) : type(type)
{
	if (type >= 0 && type < std::ssize(partImages))
		images = Array<PartImage>(partImages[type]);
}

namespace PaintRecords {

void readPart()
{
	decode("kx_part", GameScr::parts, [](auto& in) { return readAll<Part>(in, readOnePart); });
}

void readEffect()
{
	decode("kx_effect", GameScr::effectPaints,
		   [](auto& in) { return readAll<EffectCharPaint>(in, readOneEffect); });
}

void readArrow()
{
	decode("kx_arrow", GameScr::arrowPaints, [](auto& in) { return readAll<Arrowpaint>(in, readOneArrow); });
}

void readSkill() { decode("kx_skill", GameScr::skillPaints, readSkillPaints); }

} // namespace PaintRecords
} // namespace vestarn
