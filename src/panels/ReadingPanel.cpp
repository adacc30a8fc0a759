/*
 * Shows pages of coloured lines in a framed box and turns the marked line into an action. Each
 * update lays the lines of the derived panel out again, the keys move the mark, and lineKey()
 * reads the marked line: a link in it is opened, otherwise a name behind an "@" leads to a menu
 * for that player.
 */
#include "panels/ReadingPanel.h"

#include <algorithm>

#include "chars/Char.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ChatMenu.h"
#include "panels/ColouredText.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Input.h"
#include "shell/Paint.h"

namespace vestarn {

namespace {

// The unsigned type matters: bytes from 0x80 on, as in UTF-8 letters, would be negative in a
// signed char and would end a word.
bool isBlank(unsigned char letter) { return letter <= ' ' || letter == 0x7F; }

std::string wordFrom(const std::string& line, std::size_t start)
{
	const auto from = line.begin() + static_cast<std::ptrdiff_t>(start);
	return {from, std::find_if(from, line.end(), isBlank)};
}

/** Any player can write one: it ends with the word, and nothing but a page of the web is one. */
std::string linkIn(const std::string& line)
{
	// find() gives npos, the largest value, for what is absent, so the minimum is the earlier
	// link, and npos without either.
	const std::size_t start = std::min(line.find("http://"), line.find("https://"));
	return start == std::string::npos ? "" : wordFrom(line, start);
}

/** The player who is named behind an "@", unless it is the reader or the server. */
std::string nameIn(const std::string& line)
{
	// Leaves out a leading "c" and digit: "c3@Bob hi" gives "Bob". The minimum keeps substr() from
	// throwing on a shorter line.
	const std::string words = line.substr(std::min<std::size_t>(2, line.size()));
	const std::size_t at = words.find('@');
	if (at == std::string::npos)
		return {};
	const std::string name = wordFrom(words, at + 1);
	const std::string& server = mResources::SERVER_ALERT;
	const bool isPlayer =
		name != Char::getMyChar()->cName && name != server && name != lettersOf(server, 0, 5);
	return isPlayer ? name : "";
}

} // namespace

void ReadingPanel::update()
{
	// The 11 pixels at the left hold the marker of TextBox, 9 wide, and its overhang of 2.
	text_.show(colouredLines(lines()), textPlace().part(11, 3, textPlace().w - 14));
}

void ReadingPanel::updateKeys()
{
	text_.updateMark(GameCanvas::downwards());
	PagePanel::updateKeys();
}

std::string ReadingPanel::markedLine() const { return lines().elementAt(text_.marked()); }

Ref<Command> ReadingPanel::lineKey() const
{
	const std::string line = markedLine();
	if (const std::string link = linkIn(line); !link.empty())
		return make<Command>(mResources::OPEN_LINK, [link] { GameMidlet::platformRequest(link); });
	const std::string name = nameIn(line);
	if (name.empty())
		return nullptr;
	return make<Command>(mResources::SELECT,
						 [entries = entriesFor(name)] { GameCanvas::menu->startAt(entries, 0); });
}

MyVector<Ref<Command>> ReadingPanel::entriesFor(const std::string& name) const
{
	return {make<Command>(mResources::CHAR_ORDER[7], [name] { ChatMenu::openPrivateChat(name); }),
			make<Command>(mResources::TEAMLEADER_SELECT[2], [name] { Service::gI().addFriend(name); })};
}

Card ReadingPanel::textPlace() const
{
	constexpr int bottom = 8;
	const Card frame = place();
	const int top = titles()[page].empty() ? 10 : 34;
	return frame.part(8, top, frame.w - 16, frame.h - top - bottom);
}

void ReadingPanel::paint(mGraphics& g) const
{
	PagePanel::paint(g);
	textPlace().paint(g, Paint::COLORDARK, 0xCF9F38);
	text_.paint(g);
	text_.paintBar(g);
}

} // namespace vestarn
