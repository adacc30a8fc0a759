/*
 * Turns a line of chat into a changed setting or a started task. handleChat trims the line,
 * compares its lower-case form with the words of the table from top to bottom, runs the first
 * entry that fits and says the text that it gives back, unless that is empty. Its result tells the
 * caller whether the line was a command, not whether it had an effect.
 */
#include <string_view>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "shell/MarroUtil.h"

/** Whole lines typed into the public chat that change the player's finer wishes. */
namespace vestarn::AdvancedAuto {

namespace {

std::string toggled(Setting<bool>& setting, const char* says)
{
	setting = !setting;
	return text(says, onOff(setting));
}

/** Says nothing when it is no number. */
std::string guardFrom(const std::string& percent)
{
	// Text without a number changes neither the threshold nor the switch. The empty reply keeps
	// handleChat silent, though it still returns true.
	const auto number = numberIn(percent);
	if (!number)
		return "";
	hpStopPercent = *number;
	hpGuard = true;
	return text("Dừng auto khi HP ≤ ", hpStopPercent, "%");
}

std::string condition()
{
	const Char& me = *Char::getMyChar();
	return text("Level ", me.clevel, " · Yên ", MarroUtil::numberToString(me.items->yen), " · HP ", me.cHP,
				"/", me.cMaxHP);
}

/** A word that ends with a blank takes the rest of the line. Each gives what the player reads. */
const struct {
	// Must be lower case, as it is compared with the lower-cased line.
	std::string_view word;
	std::string (*run)(const std::string& rest);
} commands[] = {
	{"atn", [](const std::string&) { return toggled(autoGroup, "Auto nhóm: "); }},
	{"sn ",
	 [](const std::string& name) {
		 groupName = name;
		 return "Tên nhóm: " + name;
	 }},
	{"cn",
	 [](const std::string&) -> std::string {
		 groupName = "";
		 autoGroup = false;
		 return "Đã xóa cấu hình nhóm";
	 }},
	{"ta", [](const std::string&) { return toggled(attackElite, "Đánh Tinh Anh: "); }},
	{"tl", [](const std::string&) { return toggled(attackLeader, "Đánh Thủ Lĩnh: "); }},
	{"hd",
	 [](const std::string&) {
		 followOrStay();
		 return text("Theo trưởng nhóm: ", onOff(followLeader));
	 }},
	{"ky ", guardFrom},
	{"atg",
	 [](const std::string&) {
		 GameScr::picksFromAfar = !GameScr::picksFromAfar;
		 return text("Nhặt xa: ", onOff(GameScr::picksFromAfar));
	 }},
	{"nst",
	 [](const std::string&) {
		 Code::massacre(targetMobId, -1);
		 return text("Tàn sát ID: ", targetMobId);
	 }},
	{"nvhn",
	 [](const std::string&) -> std::string {
		 constexpr int level = 20;
		 Code::followQuests(currentClassCode(), level);
		 return isValidClassCode(currentClassCode()) ? "Auto nhiệm vụ tới cấp 20"
													 : ""; // else it has said why
	 }},
	{"check", [](const std::string&) { return condition(); }},
	{"pklist ",
	 [](const std::string& names) -> std::string {
		 targetPkNames = names;
		 return "Đã lưu danh sách PK";
	 }},
	{"nopk ",
	 [](const std::string& names) -> std::string {
		 blockedPkNames = names;
		 return "Đã lưu danh sách không PK";
	 }},
};

} // namespace

bool handleChat(const std::string& raw)
{
	const std::string line = trim(raw), lower = lowerCase(line);
	for (const auto& [word, run] : commands) {
		const bool takesRest = word.ends_with(' ');
		// The line is trimmed beforehand, so "sn" with no name after it lacks the blank of "sn "
		// and is no command.
		if (takesRest ? !lower.starts_with(word) : lower != word)
			continue;
		// The rest is cut from the line as typed, so names keep their capitals: "SN Abc" runs the
		// entry "sn " with "Abc".
		if (const std::string says = run(takesRest ? trim(line.substr(word.size())) : ""); !says.empty())
			Code::say(says);
		return true;
	}
	return false;
}

} // namespace vestarn::AdvancedAuto
