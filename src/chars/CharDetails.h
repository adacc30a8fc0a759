/*
 * Holds a character's figures as plain fields that start at 0. Nothing here ties one to another,
 * so whoever fills it must keep related values in step.
 */
#pragma once

#include <cstdint>

namespace vestarn {

/** What the page about a character tells, beside what the game works with. */
struct CharDetails {
	// Damage has 64 bits, as in doInjure; an int ends at 2,147,483,647.
	std::int64_t cdame = 0, cdameDown = 0;
	int cResFire = 0, cResIce = 0, cResWind = 0;
	int cMiss = 0, cExactly = 0, cFatal = 0, cReactDame = 0;
	int sysUp = 0, sysDown = 0;

	int pointUydanh = 0, pointNon = 0, pointVukhi = 0, pointAo = 0, pointLien = 0, pointGangtay = 0,
		pointNhan = 0, pointQuan = 0, pointNgocboi = 0, pointGiay = 0, pointPhu = 0, pointTinhTu = 0;
	int countFinishDay = 0, bossRuns = 0, dungeonRuns = 0;
	int limitTiemnangso = 0, limitKynangso = 0, limitPhongLoi = 0, limitBangHoa = 0;

	// These two are wide for the same reason, unlike the fatal damage below.
	std::int64_t damageMin = 0, basicAttack = 0;
	int fatalDamage = 0, fatalDamagePercent = 0;
	int bloodlineAccuracyPercent = 0, bloodlineDodgePercent = 0;
	int bloodlineCriticalDamagePercent = 0, bloodlineChakraPercent = 0;
	int titleFireResistBps = 0, titleIceResistBps = 0, titleWindResistBps = 0;
	int titleAllResistBps = 0, titleHpRecoveryBps = 0, titleDamageReductionBps = 0;
	int chakraHpPercent = 0, chakraMpPercent = 0, chakraExpPercent = 0;
};

} // namespace vestarn
