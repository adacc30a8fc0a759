/*
 * Builds messages field by field as a server would send them, hands them to the Controller, and
 * pairs them with checks of what the client made of them. A sample's writer fills a myWriter,
 * payloadOf turns that into bytes, arrives wraps them in a Message for Controller::onMessage, and
 * isUnderstood then looks at the global state the handler has changed. That state (GameScr, Mob,
 * Char, GameCanvas and others) is shared by the samples, so many of them rest on what earlier ones
 * left behind. The order within a family, and of the families in all(), is therefore part of the
 * test data.
 */
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "chars/Char.h"
#include "chars/CharSent.h"
#include "chars/Skill.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/Dialog.h"
#include "front/SelectCharScr.h"
#include "front/SelectServerScr.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "net/Cmd.h"
#include "net/Session.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/**
 * One good message of each kind, as a server writes it, and what shows that the client has understood it.
 * Whoever handles a new message adds it to its family here, and it is also tried broken in every way.
 */
namespace vestarn::samples {

struct Sample {
	std::string_view name;
	int space = 0; // the envelope: Cmd::SUB_COMMAND, NOT_MAP or NOT_LOGIN; 0 for a main command
	// With an envelope this goes out as the first byte of the payload; without one it is the
	// command of the Message itself.
	std::int8_t command;
	// The default writes nothing, for messages that consist of their command alone.
	std::function<void(myWriter&)> write = [](myWriter&) {};
	// The default accepts any outcome, so such a sample shows no more than that handling the
	// message comes to an end.
	std::function<bool()> isUnderstood = [] { return true; };
};

/** A family of messages. Those before it in the list of families have been handled when its turn comes. */
struct Family {
	std::string_view name;
	std::vector<Sample> messages;
};

// Runs the writer anew on each call, together with its side effects: some writers also prepare the
// client, as "icon" does by asking for the picture first. With an envelope the command leads, so
// "versions" becomes UPDATE_VERSION, 5, 6, 7, 8 and four zeros.
inline Bytes payloadOf(const Sample& sample)
{
	myWriter out;
	if (sample.space)
		out.writeByte(sample.command);
	sample.write(out);
	// A sample without fields may leave no array at all. It is replaced by one of length 0, so
	// that the Message gets an array to read from either way.
	const Bytes written = out.getData();
	return written ? written : Bytes(0);
}

// Takes the payload separately from the sample, so that a caller can deliver changed or shortened
// bytes under the same command.
inline void arrives(const Sample& sample, Bytes payload)
{
	// The envelope, where there is one, takes the place of the command here; the real command is
	// then the first byte that payloadOf has written.
	Message message(static_cast<std::int8_t>(sample.space ? sample.space : sample.command),
					std::move(payload));
	Controller::gI().onMessage(message);
}

inline void arrives(const Sample& sample) { arrives(sample, payloadOf(sample)); }

/** A length and the bytes: here those of a picture of 1 × 1 pixel. */
inline void writePicture(myWriter& out)
{
	const Bytes png{137, 80, 78, 71,  13, 10, 26, 10,  0,   0,  0,   13, 73,  72,  68,  82, 0,
					0,   0,  1,  0,   0,  0,  1,  8,   0,   0,  0,   0,  58,  126, 155, 85, 0,
					0,   0,  10, 73,  68, 65, 84, 120, 218, 99, 168, 7,  0,   0,   129, 0,  128,
					126, 28, 41, 199, 0,  0,  0,  0,   73,  69, 78,  68, 174, 66,  96,  130};
	out.writeInt(png.length());
	out.write(png);
}

// The count goes ahead in a single byte, so lists must stay short: {3, 30} is written as 2, 3, 30.
inline void writeNumbers(myWriter& out, std::initializer_list<int> numbers)
{
	out.writeByte(static_cast<int>(numbers.size()));
	for (const int number : numbers)
		out.writeInt(number);
}

// Starts with version 5, the one that "versions" has announced for this table. The order of the
// fields is the whole format, as nothing in the bytes names them; the values are chosen so that a
// field read out of turn shows up in the check of "data".
inline void writeDataTable(myWriter& out)
{
	out.writeByte(5);
	for (int record = 0; record < 5; record++) { // arrows, effects, icon sheets, parts, skills: none of each
		// The int is the size of what follows it: a single short, which takes two bytes.
		out.writeInt(2);
		out.writeShort(0);
	}
	out.writeByte(1); // a quest of two steps
	out.writeByte(2);
	// The two steps follow each other as pairs, 3 with 21 and -1 with -1. The client splits them
	// into two arrays, tasks[0] = {3, -1} and mapTasks[0] = {21, -1}.
	for (const int field : {3, 21, -1, -1})
		out.writeByte(field);
	out.writeShort(2);
	out.writeLong(100);
	// More than 32 bits can hold, so a reader that narrows the value on its way fails the check of
	// exps.
	out.writeLong(5'000'000'000);
	// Ten tables with values of their own: the first is {1, 10}, the ninth {9, 90}. One that is
	// skipped or read twice moves all that come after it.
	for (int table = 1; table <= 10; table++)
		writeNumbers(out, {table, table * 10});
	out.writeByte(1);
	out.writeByte(7);
	out.writeByte(2);
	out.writeUTF("Chóng mặt");
	out.writeShort(941);
}

// Version 6, two maps, one NPC with a menu of one row, then the monsters. The checks look at
// second entries, mapNames[1] and menu[0][1], which are right only if the counts before them were
// followed.
inline void writeMapTable(myWriter& out)
{
	out.writeByte(6);
	out.writeByte(2);
	out.writeUTF("Làng Lá");
	out.writeUTF("Rừng");
	out.writeByte(1);
	out.writeUTF("Trưởng làng");
	for (const int part : {33, 34, 35})
		out.writeShort(part);
	out.writeByte(1);
	out.writeByte(2);
	out.writeUTF("Nói chuyện");
	out.writeUTF("Nhiệm vụ");
	// The templates get the ids 0 to 236 by their position. The count needs a short, being above
	// what a signed byte holds, and the last two templates, 235 and 236, are the ones that
	// monsterSprites fills later.
	out.writeShort(237);
	for (int id = 0; id < 237; id++) {
		out.writeByte(Mob::TYPE_DI);
		out.writeUTF("Sói");
		out.writeLong(300);
		out.writeByte(24);
		out.writeByte(2);
	}
}

// Version 7, one option, one class with one skill, and that skill at two levels. Each count stands
// directly before what it counts, so the nesting can be followed from top to bottom.
inline void writeSkillTable(myWriter& out)
{
	out.writeByte(7);
	out.writeByte(1);
	out.writeUTF("Tấn công: +#");
	out.writeByte(1);
	out.writeUTF("Ninja kiếm");
	out.writeByte(1);
	out.writeByte(4);
	out.writeUTF("Chém");
	out.writeByte(10);
	out.writeByte(Skill::SKILL_CLICK_USE_ATTACK);
	out.writeShort(520);
	out.writeUTF("Một nhát kiếm nhanh và mạnh.");
	out.writeByte(2);
	// Gives the skills 401 and 402, with option values of 15 and 30. The byte 200 is the required
	// level and has to be read as unsigned: as a signed byte it would come out as -56.
	for (const int level : {1, 2}) {
		out.writeShort(400 + level);
		out.writeByte(level);
		out.writeByte(200);
		out.writeShort(12);
		out.writeInt(500);
		out.writeShort(60);
		out.writeShort(40);
		out.writeByte(1);
		out.writeByte(1);
		out.writeShort(level * 15);
		out.writeByte(0);
	}
}

// Version 8, one option, then two templates without ids. Their position is their id, so "Bình HP"
// is template 1, which the workbench samples later put into the bag.
inline void writeItemTable(myWriter& out)
{
	out.writeByte(8);
	out.writeByte(1);
	out.writeUTF("HP tối đa: +#");
	out.writeByte(0);
	out.writeShort(2);
	for (const char* name : {"Kiếm gỗ", "Bình HP"}) {
		out.writeByte(Item::TYPE_VUKHI);
		out.writeByte(2);
		out.writeUTF(name);
		out.writeUTF("Dành cho người mới.");
		// Read as unsigned, as for skills: the check of "item" wants 200 back.
		out.writeByte(200);
		out.writeShort(71);
		out.writeShort(15);
		out.writeBoolean(true);
	}
}

/** Their versions are 5 to 8. */
inline std::vector<Sample> dataTables()
{
	// "versions" comes first and announces the numbers with which the four tables after it begin.
	// Later families need these tables too, as they look up monsters and items by id.
	return {
		{.name = "versions",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::UPDATE_VERSION,
		 .write =
			 [](myWriter& out) {
				 // In the order data, map, skill, item, so vsData becomes 5 and vsItem 8.
				 for (const int version : {5, 6, 7, 8})
					 out.writeByte(version);
				 for (int table = 0; table < 4; table++)
					 out.writeByte(0);
			 },
		 .isUnderstood = [] { return GameScr::vsData == 5 && GameScr::vsItem == 8; }},
		{.name = "data",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::UPDATE_DATA,
		 .write = writeDataTable,
		 .isUnderstood =
			 [] {
				 // Looks at the first, the ninth and the tenth of the number tables. If these
				 // three are right, the reader has kept in step through the whole row.
				 return GameScr::vcData == 5 && GameScr::exps == Array<std::int64_t>{100, 5'000'000'000} &&
						GameScr::tasks[0] == Array<std::int8_t>{3, -1} &&
						GameScr::mapTasks[0] == Array<std::int8_t>{21, -1} &&
						GameScr::crystals == Array<int>{1, 10} && GameScr::goldUps == Array<int>{9, 90} &&
						GameScr::maxPercents == Array<int>{10, 100};
			 }},
		{.name = "map",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::UPDATE_MAP,
		 .write = writeMapTable,
		 .isUnderstood =
			 [] {
				 // The last monster is looked up as well as the first, so that a loop that ends
				 // early or counts its ids wrongly is noticed.
				 return GameScr::vcMap == 6 && TileMap::mapNames[1] == "Rừng" &&
						Npc::arrNpcTemplate[0]->menu[0][1] == "Nhiệm vụ" &&
						Mob::arrMobTemplate[236]->mobTemplateId == 236 && Mob::arrMobTemplate[0]->hp == 300;
			 }},
		{.name = "skill",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::UPDATE_SKILL,
		 .write = writeSkillTable,
		 .isUnderstood =
			 [] {
				 // The second level of the only skill: its option is 2 * 15 = 30. From there the
				 // links are followed both ways, as its template must list 401 first and the class
				 // must lead to that same template.
				 const auto skill = Skills::get(402);
				 return GameScr::vcSkill == 7 && skill->level == 200 && skill->options[0].param == 30 &&
						skill->template_->skills[0]->skillId == 401 &&
						GameScr::classes[0]->skillTemplates[0] == skill->template_;
			 }},
		{.name = "item",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::UPDATE_ITEM,
		 .write = writeItemTable,
		 .isUnderstood =
			 [] {
				 return GameScr::vcItem == 8 && ItemTemplates::get(1)->name == "Bình HP" &&
						ItemTemplates::get(1)->level == 200 && ItemTemplates::get(1)->isUpToUp;
			 }},
	};
}

// The level 40'000 does not fit into a signed short and would come out as -25'536 there; the check
// of "characters" wants the full number.
inline void writeCharacter(myWriter& out, int gender, const char* name)
{
	out.writeByte(gender);
	out.writeUTF(name);
	out.writeUTF("Ninja kiếm");
	out.writeShort(40'000);
	for (const int part : {-1, -1, -1, -1})
		out.writeShort(part);
	for (int fashion = 0; fashion < 10; fashion++)
		out.writeShort(-1);
}

inline bool isDialogOpen()
{
	// The first condition is needed for the time when neither dialog exists: two null references
	// would be equal and pass for an open dialog.
	return GameCanvas::currentDialog && GameCanvas::currentDialog == GameCanvas::msgdlg;
}

inline std::vector<Sample> account()
{
	return {
		{.name = "characters",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::SELECT_PLAYER,
		 .write =
			 [](myWriter& out) {
				 out.writeByte(2);
				 writeCharacter(out, 0, "lan");
				 writeCharacter(out, 1, "minh");
			 },
		 .isUnderstood =
			 [] { return SelectCharScr::name[1] == "minh" && SelectCharScr::level[1] == 40'000; }},
		{.name = "account of a guest",
		 .command = Cmd::COMFIRM_ACCOUNT,
		 .write =
			 [](myWriter& out) {
				 Session_ME::isAccountAwaited = true; // it answers the login of a guest
				 out.writeUTF("tmpusr1");
				 out.writeUTF("secret");
			 },
		 .isUnderstood = [] { return SelectServerScr::uname == "tmpusr1"; }},
		{.name = "identity",
		 .command = Cmd::info_kiemduyet,
		 .write = [](myWriter& out) { out.writeByte(2); },
		 .isUnderstood = [] { return GameCanvas::isKiemduyet && RMS::loadRMSInt("isKiemduyet") == 0; }},
		{.name = "new name",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::CHANGE_NAME,
		 .write = [](myWriter& out) { out.writeInt(77); },
		 .isUnderstood = [] { return GameCanvas::currentDialog == GameCanvas::inputDlg; }},
		{.name = "card",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::INPUT_CARD,
		 .write = [](myWriter& out) { out.writeUTF("Nạp thẻ"); },
		 .isUnderstood = [] { return GameCanvas::currentDialog == GameCanvas::input2Dlg; }},
		{.name = "refusal",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::NOT_USEACC,
		 .write = [](myWriter& out) { out.writeUTF("Tài khoản đã bị khóa"); },
		 .isUnderstood = [] { return GameCanvas::currentDialog == GameCanvas::msgdlg; }},
		{.name = "protection",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::ME_LOAD_ACTIVE,
		 .write = [](myWriter& out) { out.writeByte(2); },
		 .isUnderstood = [] { return GameScr::typeActive == 2; }},
		{.name = "icon",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::REQUEST_ICON,
		 .write =
			 [](myWriter& out) {
				 // The check makes the same call once more, and it must then answer true, since
				 // the picture has come in between.
				 SmallImage::isExistingImage(9000); // asks for it, else the answer is dropped
				 out.writeInt(9000);
				 writePicture(out);
			 },
		 .isUnderstood = [] { return SmallImage::isExistingImage(9000); }},
		{.name = "position", .space = Cmd::NOT_MAP, .command = Cmd::GPS},
		{.name = "tables to forget",
		 .space = Cmd::NOT_LOGIN,
		 .command = Cmd::CLEAR_RMS,
		 .isUnderstood = [] { return !RMS::loadRMS("data"); }},
		{.name = "short message",
		 .space = Cmd::NOT_LOGIN,
		 .command = Cmd::SEND_SMS,
		 .write =
			 [](myWriter& out) {
				 out.writeUTF("123");
				 out.writeUTF("abc");
			 },
		 .isUnderstood = isDialogOpen},
	};
}

// Writes the sprites of one monster in the layout that its id calls for. Ids from ID_NEWMOB on
// have two more bytes after the frame and longer tables at the end. The template must exist by
// then, so the map table has to be handled first.
inline void writeSprites(myWriter& out, int templateId)
{
	const bool isNew = templateId >= Controller::ID_NEWMOB;
	out.writeShort(templateId);
	out.writeByte(1);
	out.writeByte(1);
	writePicture(out);
	out.writeBoolean(true);
	// Counts and values take turns: 2 is followed by the steps 0 and 1, then comes 1 for a single
	// blow, and 3 is followed by its frames 1, 0, 1. Hence the length of 3 that is expected of
	// frameBossAttack[0].
	for (const int field : {2, 0, 1, 1, 3, 1, 0, 1}) // two steps of a walk, one blow of three
		out.writeByte(field);
	out.writeInt(1);
	out.writeByte(1);
	// One part of the picture. Its y0 of 200 is above 127, so a signed read would move it to -56.
	for (const int field : {0, 10, 200, 16, 24})
		out.writeByte(field);
	out.writeShort(1);
	out.writeByte(1);
	// Offsets are signed shorts, unlike the places within the picture: dy[0] must come back as
	// -24.
	out.writeShort(-8);
	out.writeShort(-24);
	out.writeByte(0);
	// A reader that expects these two bytes of an old monster, or misses them in a new one, takes
	// the counts that follow for something else.
	if (isNew) {
		out.writeByte(1);
		out.writeByte(0);
	}
	out.writeByte(isNew ? 1 : 0);
	// An old monster ends with two zeros; the return leaves out the tables below, which only new
	// ones have.
	if (!isNew)
		return out.writeByte(0);
	// The client keeps the low byte of this short: 0x0105 becomes the 5 that is expected in
	// `sequence`.
	out.writeShort(0x0105);
	out.writeByte(0);
	// Writes three lists of one frame each. The check finds the last of them, {3}, at frameChar[3]
	// and nothing at frameChar[2], so the place of a list in the message is not its index.
	for (const int frames : {1, 2, 3}) {
		out.writeByte(1);
		out.writeByte(frames);
	}
	for (const int splash : {4, 5, 6, 7})
		out.writeByte(splash);
}

inline std::vector<Sample> monsterSprites()
{
	// The same writer serves both samples; only the id differs. The templates 235 and 236 are
	// there because the map table brought 237 of them.
	return {
		{.name = "old sprites",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::REQUEST_NPCTEMPLATE,
		 .write = [](myWriter& out) { writeSprites(out, 235); },
		 .isUnderstood =
			 [] {
				 const MobTemplate& monster = *Mob::arrMobTemplate[235];
				 return monster.imgs[0] && monster.imginfo[0].y0 == 200 &&
						monster.frameBoss[0].dy[0] == -24 && !monster.frameBoss[0].flip &&
						monster.frameBossAttack[0].length() == 3;
			 }},
		{.name = "new sprites",
		 .space = Cmd::NOT_MAP,
		 .command = Cmd::REQUEST_NPCTEMPLATE,
		 .write = [](myWriter& out) { writeSprites(out, 236); },
		 .isUnderstood =
			 [] {
				 const MobTemplate& monster = *Mob::arrMobTemplate[236];
				 return monster.sequence == Array<std::int8_t>{5} &&
						monster.frameChar[3] == Array<std::int8_t>{3} && !monster.frameChar[2] &&
						monster.indexSplash == Array<std::int8_t>{4, 5, 6, 7};
			 }},
	};
}

/** Somebody says something. */
inline Sample said(std::string_view name, std::int8_t command, std::function<bool()> isUnderstood)
{
	// The name of the speaker goes before the words. The checks rely on both: a private chat has
	// to open a tab called "minh", and the other tabs are searched for "Chào".
	return {.name = name,
			.command = command,
			.write =
				[](myWriter& out) {
					out.writeUTF("minh");
					out.writeUTF("Chào bạn");
				},
			.isUnderstood = std::move(isUnderstood)};
}

inline Sample notice(std::string_view name, std::int8_t command, std::function<bool()> isUnderstood)
{
	// A single text. Its end, "12 giờ", is what the check of the announcement looks for.
	return {.name = name,
			.command = command,
			.write = [](myWriter& out) { out.writeUTF("Máy chủ bảo trì lúc 12 giờ"); },
			.isUnderstood = std::move(isUnderstood)};
}

/** The tab's last lines say it. */
inline bool isInBook(const std::string& tab, const std::string& words)
{
	// A tab that does not exist or has no lines yet counts as not saying it. Only the last line is
	// searched, so the words should stand near the end of a text that may be broken into several
	// lines, such as "cả làng" in "Chào cả làng".
	const auto found = ChatManager::gI().findTab(tab);
	return found && found->contents.size() > 0 &&
		   found->contents.lastElement().find(words) != std::string::npos;
}

inline std::vector<Sample> notices()
{
	const auto isAnnounced = [] { return isInBook(mResources::GLOBALCHAT[0], "12 giờ"); };
	return {
		notice("dialog", Cmd::SERVER_DIALOG, isDialogOpen),
		notice("announcement", Cmd::SERVER_ALERT, isAnnounced),
		notice("line", Cmd::SERVER_MESSAGE, [] { return true; }),
		{.name = "chat on the map",
		 .command = Cmd::CHAT_MAP,
		 .write =
			 [](myWriter& out) {
				 // The player's own id, so that no other character has to be on the map for
				 // somebody to speak.
				 out.writeInt(Char::getMyChar()->charID);
				 out.writeUTF("Chào cả làng");
			 },
		 .isUnderstood =
			 [] { return Char::getMyChar()->chatPopup && isInBook(mResources::PUBLICCHAT[0], "cả làng"); }},
		said("private chat", Cmd::CHAT_PRIVATE,
			 [] { return isInBook("minh", "Chào") && ChatManager::gI().findWaitPerson("minh"); }),
		said("global chat", Cmd::CHAT_SERVER, [] { return isInBook(mResources::GLOBALCHAT[0], "Chào"); }),
		said("party chat", Cmd::CHAT_PARTY, [] { return isInBook(mResources::PARTYCHAT[0], "Chào"); }),
		said("clan chat", Cmd::CHAT_CLAN, [] { return isInBook(mResources::CLANCHAT[0], "Chào"); }),
		said("alert", Cmd::ALERT_MESSAGE, [] { return true; }),
		{.name = "lucky draw",
		 .command = Cmd::ALERT_MESSAGE,
		 .write =
			 [](myWriter& out) {
				 // The command is that of the sample "alert", which has just two texts. This first
				 // text stands where the speaker's name does there, and the fields of the draw
				 // follow it.
				 out.writeUTF("typemoi");
				 out.writeUTF("Vòng xoay may mắn");
				 out.writeShort(60);
				 out.writeUTF("1.000.000");
				 for (const int number : {40, 60, 12})
					 out.writeShort(number);
				 out.writeUTF("lan vừa thắng");
				 out.writeByte(1);
				 out.writeUTF("5.000");
			 }},
		{.name = "web page",
		 .command = Cmd::ALERT_OPEN_WEB,
		 .write =
			 [](myWriter& out) {
				 // The first text is the caption of the left button, the one the check looks for;
				 // swapping it with the second would turn the buttons round.
				 for (const char* text : {"Mở", "Đóng", "https://example.org/", "Xem tin mới?"})
					 out.writeUTF(text);
			 },
		 .isUnderstood = [] { return isDialogOpen() && GameCanvas::msgdlg->left->caption == "Mở"; }},
		{.name = "text to send",
		 .command = Cmd::ALERT_SEND_SMS,
		 .write =
			 [](myWriter& out) {
				 out.writeUTF("Gửi");
				 out.writeUTF("Đóng");
				 out.writeShort(8077);
				 out.writeUTF("NAP lan");
				 out.writeUTF("Nạp qua tin nhắn?");
			 },
		 .isUnderstood = [] { return isDialogOpen() && GameCanvas::msgdlg->left->caption == "Gửi"; }},
		{.name = "achievement",
		 .command = Cmd::UPDATE_ACHIEVEMENT,
		 .write =
			 [](myWriter& out) {
				 // Both numbers are above 32'767, so the count of kills comes out negative if the
				 // short is read as signed.
				 out.writeShort(40'000);
				 out.writeShort(50'000);
			 },
		 .isUnderstood = [] { return Char::getMyChar()->countKill == 40'000; }},
		{.name = "quest count",
		 .command = Cmd::TASK_UPDATE,
		 .write = [](myWriter& out) { out.writeShort(3); },
		 .isUnderstood = [] { return GameCanvas::taskTick > 0; }},
		{.name = "back to a place",
		 .command = Cmd::RESET_POINT,
		 .write =
			 [](myWriter& out) {
				 out.writeShort(300);
				 out.writeShort(120);
			 },
		 .isUnderstood =
			 [] { return Char::getMyChar()->sent->x == 300 && Char::getMyChar()->sent->y == 120; }},
		{.name = "hidden quest",
		 .command = Cmd::NV_BIAN,
		 .write = [](myWriter& out) { out.writeByte(8); },
		 .isUnderstood = [] { return GameScr::gI().hiddenQuestKind == 8; }},
	};
}

// CharacterSamples.cpp
std::vector<Sample> ownCharacter();
std::vector<Sample> otherCharacters();

// WorkbenchSamples.cpp
std::vector<Sample> workbench();

// ItemSamples.cpp
std::vector<Sample> purse();
std::vector<Sample> trade();
// TalkSamples.cpp
std::vector<Sample> quests();
std::vector<Sample> talk();
// CompanySamples.cpp
std::vector<Sample> parties();
std::vector<Sample> friends();
std::vector<Sample> duels();
std::vector<Sample> clans();
std::vector<Sample> contests();
std::vector<Sample> decorationsOfCharacters();

// FeatureSamples.cpp
std::vector<Sample> featureScreens();

inline std::vector<Family> all()
{
	// The order is a chain of needs. MonsterSprites fills templates that DataTables has created,
	// Notices already speak to the player's character, and Workbench relies on item template 1 and
	// on the bag. A new family belongs behind those whose results it uses.
	return {
		{"DataTables", dataTables()},
		{"Account", account()},
		{"MonsterSprites", monsterSprites()},
		{"Notices", notices()},
		{"OwnCharacter", ownCharacter()},
		{"OtherCharacters", otherCharacters()},
		{"Trade", trade()},
		{"Workbench", workbench()}, // finds the bag as the character came
		{"Purse", purse()},
		{"Quests", quests()},
		{"Talk", talk()},
		{"Parties", parties()},
		{"Friends", friends()},
		{"Duels", duels()},
		{"Clans", clans()},
		{"Contests", contests()},
		{"DecorationsOfCharacters", decorationsOfCharacters()},
		{"FeatureScreens", featureScreens()},
	};
}

} // namespace vestarn::samples
