/*
 * Builds quests with their texts already split into lines, and looks up the picture parts of
 * monsters. A quest starts with no targets for the auto-play; setAutoMetadata fills them in later.
 */
#include "data/WorldRecords.h"

#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int panelWidth = 155;

} // namespace

const ImageInfo& MobTemplate::getImgInfo(int frame) const { return imginfo[static_cast<std::int8_t>(frame)]; }

// The target rows are sized from this->subNames, since the parameter of that name has been moved
// from by then. This works because Task declares subNames before those rows.
Task::Task(int taskId, int index, const std::string& name, const std::string& detail,
		   Array<std::string> subNames, Array<std::int16_t> counts, int count)
	: taskId(static_cast<std::int16_t>(taskId)), index(index),
	  names(mFont::tahoma_7b_white->splitFontArray(name, panelWidth)),
	  details(mFont::tahoma_7->splitFontArray(detail, panelWidth)), subNames(std::move(subNames)),
	  counts(std::move(counts)), count(static_cast<std::int16_t>(count)),
	  targetMobIds(newFilledArray(this->subNames.length(), -1)), targetBossLevels(this->subNames.length()),
	  targetItemIds(newFilledArray(this->subNames.length(), -1))
{}

Array<std::int16_t> Task::newFilledArray(int length, int value)
{
	Array<std::int16_t> row(length);
	row.fill(static_cast<std::int16_t>(value));
	return row;
}

void Task::setAutoMetadata(int requiredLevel, const Array<std::int16_t>& mobIds,
						   const Array<std::int8_t>& bossLevels, const Array<std::int16_t>& itemIds)
{
	// With three steps, a row of two entries rejects the whole call, the level included.
	const auto fits = [&](const auto& row) { return row && row.length() == subNames.length(); };
	if (!fits(mobIds) || !fits(bossLevels) || !fits(itemIds))
		return;
	levelRequire = static_cast<std::int16_t>(requiredLevel);
	targetMobIds = mobIds;
	targetBossLevels = bossLevels;
	targetItemIds = itemIds;
}

} // namespace vestarn
