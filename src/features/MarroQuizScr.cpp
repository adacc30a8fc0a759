/*
 * Shows one quiz question at a time: it reads the server's answer, wraps the texts to the list's
 * width and lays out a heading, the choices and the rules as one column. readAnswer hands the
 * question to write, which builds head_ and foot_; the painting and height methods work from these
 * lines and choices_. next_ decides between an open question and a closing message, and keys()
 * sends it back with the selected choice.
 */
#include "features/MarroQuizScr.h"

#include <algorithm>

#include "core/Errors.h"
#include "core/Text.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int lineHeight = 16;
// What is taken off the list's width before wrapping: paintRow draws the words of a choice at 20,
// so 24 leaves 4 at their right.
constexpr int besideText = 8, besideChoice = 24; // which begins behind its letter

} // namespace

MarroQuizScr::MarroQuizScr()
	: OnlyFeatureScr({.title = "ĐỐ VUI MARRO",
					  .loading = "Đang tải...",
					  .failure = "Không đọc được quiz. Hãy mở lại Đố vui Marro.",
					  .retry = "", // the left key does it
					  .w = 720,
					  .h = 400,
					  .freeWidth = 12,
					  .freeHeight = 38,
					  .listTop = 38,
					  .listBottom = 9,
					  .dragStep = 1,
					  .isReadFirst = true,
					  .comesForward = false})
{}

void MarroQuizScr::ask() { Service::gI().requestMarroQuiz(state, 0, 0); }

void MarroQuizScr::readAnswer(myReader& in)
{
	constexpr int choiceCount = 3;
	in.readInt();
	answered_ = in.readUnsignedByte();
	score_ = in.readUnsignedByte();
	total_ = in.readUnsignedByte();
	next_ = in.readByte();
	rewarded_ = in.readBoolean();
	// Emptied first, so that with next_ below 0 rowCount() is 0 and no choice of an earlier
	// question remains.
	choices_ = {};
	std::string question;
	if (next_ >= 0) {
		question = in.readUTF();
		if (in.readUnsignedByte() != choiceCount)
			throw Failure("Số đáp án không hợp lệ");
		choices_ = readRows<Lines>(in, choiceCount, [&] { return wrapped(in.readUTF(), besideChoice); });
	}
	// The rules come last and may be absent; the text held before then stays.
	if (in.available() > 0)
		rules_ = in.readUTF();
	write(question);
}

Ref<Command> MarroQuizScr::constantKey()
{
	return make<Command>("Tải lại", this, [](MarroQuizScr& me) {
		me.beginWait();
		me.ask();
	});
}

SoftKeys MarroQuizScr::keys()
{
	if (next_ < 0 || selected == none)
		return {};
	// Both are copied into the request, so it names the question and the choice that held when the
	// key was made.
	return {.center = request("Trả lời", [question = next_, choice = selected] {
				Service::gI().requestMarroQuiz(answer, question, choice);
			})};
}

MarroQuizScr::Lines MarroQuizScr::wrapped(const std::string& words, int margin) const
{
	return mFont::tahoma_7_white->splitFontArray(words, list().w - margin);
}

void MarroQuizScr::write(const std::string& question)
{
	showTab(0);
	const std::string news = next_ >= 0 ? text("Câu ", next_ + 1, ": ", question)
							 : rewarded_ ? "Đã gửi thư thưởng. Mở Trung tâm Marro → Hộp thư để nhận."
										 : "Đã hoàn thành lượt hôm nay.";
	head_ =
		wrapped(text("Đã trả lời ", answered_, "/", total_, " · Đúng ", score_, " câu\n", news), besideText);
	foot_ = wrapped("\n" + rules_, besideText);
}

/** All are as high as the longest one. */
int MarroQuizScr::rowHeight() const
{
	int lines = 1;
	for (const Lines& choice : choices_)
		lines = std::max(lines, choice.length());
	return lines * lineHeight;
}

// With 2 heading lines and a longest choice of 2 lines, choice 2 begins at 2 * 16 + 2 * 32 = 96;
// index 3, one past the last, gives 128, where the rules begin.
int MarroQuizScr::rowTop(int index) const { return head_.length() * lineHeight + index * rowHeight(); }
int MarroQuizScr::contentHeight() const { return rowTop(rowCount()) + foot_.length() * lineHeight; }

void MarroQuizScr::paintContent(mGraphics& g, const Card& content) const
{
	const auto paint = [&](const Lines& lines, int y) {
		for (int i = 0; i < lines.length(); i++)
			content.left(g, mFont::tahoma_7_white, 4, y + i * lineHeight + 2, lines[i]);
	};
	paint(head_, 0);
	paint(foot_, rowTop(rowCount()));
}

void MarroQuizScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	g.setColor(index == selected ? 0x204E67 : 0x152537);
	g.fillRect(row.x, row.y + 1, row.w, row.h - 1);
	row.left(g, mFont::tahoma_7b_yellow, 6, 2, text(static_cast<char>('A' + index), "."));
	const Lines& words = choices_.elementAt(index);
	for (int i = 0; i < words.length(); i++)
		row.left(g, mFont::tahoma_7_white, 20, i * lineHeight + 2, words[i]);
}

} // namespace vestarn
