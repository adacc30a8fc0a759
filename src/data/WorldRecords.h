#pragma once

#include <cstdint>
#include <string>

#include "chars/Frame.h"
#include "core/Array.h"
#include "core/Ref.h"
#include "core/Script.h"
#include "shell/Image.h"

namespace vestarn {

/** A kind of monster; its pictures and frames arrive later. */
struct MobTemplate {
	const ImageInfo& getImgInfo(int frame) const;

	std::int16_t mobTemplateId = 0;
	std::string name;
	std::int64_t hp = 0;
	std::int8_t rangeMove = 0, speed = 0, type = 0, typeFly = 0;

	Array<Ref<Image>> imgs;
	Array<ImageInfo> imginfo;
	Array<Frame> frameBoss;
	Array<std::int8_t> frameBossMove;
	Array<Array<std::int8_t>> frameBossAttack;
	Array<std::int8_t> sequence;
	Array<Array<std::int8_t>> frameChar = Array<Array<std::int8_t>>(4);
	Array<std::int8_t> indexSplash = Array<std::int8_t>(4);
};

struct NpcTemplate {
	int npcTemplateId = 0;
	std::string name;
	int headId = 0, bodyId = 0, legId = 0;
	Array<Array<std::string>> menu; // an entry, then those below it
};

/** One step of a walk that the server has announced. */
struct MovePoint {
	MovePoint(int xEnd, int yEnd) : xEnd(xEnd), yEnd(yEnd) {}
	MovePoint(int xEnd, int yEnd, int act, int dir) : xEnd(xEnd), yEnd(yEnd), dir(dir), status(act) {}

	int xEnd, yEnd;
	int dir = 0;
	int status = 0;
	int cvx = 0, cvy = 0;
};

/** The main quest. */
struct Task {
	Task(int taskId, int index, const std::string& name, const std::string& detail,
		 Array<std::string> subNames, Array<std::int16_t> counts, int count);

	static Array<std::int16_t> newFilledArray(int length, int value);

	/** Takes what the auto-play needs; nothing changes unless all three rows fit the steps. */
	void setAutoMetadata(int requiredLevel, const Array<std::int16_t>& mobIds,
						 const Array<std::int8_t>& bossLevels, const Array<std::int16_t>& itemIds);

	/** Pulsed when the server has given a quest, led it on or ended it. */
	static inline Script::Gate changed;

	std::int16_t taskId;
	int index; // the current step
	int max = 0;
	Array<std::string> names, details; // split into lines
	Array<std::string> subNames;
	Array<std::int16_t> counts; // what each step asks for, -1 without a number
	std::int16_t count;

	std::int16_t levelRequire = -1;
	Array<std::int16_t> targetMobIds;
	Array<std::int8_t> targetBossLevels;
	Array<std::int16_t> targetItemIds;
};

/** A daily, boss or event quest. */
struct TaskOrder {
	enum Kind { TASK_DAY, TASK_BOSS, TASK_GIOITHIEU, TASK_SUKIEN1, TASK_SUKIEN2, TASK_SUKIEN3, TASK_SUKIEN4 };

	int taskId = 0;
	int count = 0, maxCount = 0;
	std::string name, description;
	int killId = 0, mapId = 0;
};

} // namespace vestarn
