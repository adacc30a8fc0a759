#include "features/MarroQuizScr.h"

#include "core/Errors.h"
#include "core/Text.h"
#include "front/Command.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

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
					  .pitch = 16,
					  .rowHeight = 16,
					  .dragStep = 16,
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
	question_ = "";
	choices_ = {};
	if (next_ >= 0) {
		question_ = in.readUTF();
		if (in.readUnsignedByte() != choiceCount)
			throw Failure("Số đáp án không hợp lệ");
		choices_ = readRows<std::string>(in, choiceCount, [&] { return in.readUTF(); });
	}
	if (in.available() > 0)
		rules_ = in.readUTF();
	write();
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
	const int choice = chosen();
	if (next_ < 0 || choice < 0)
		return {};
	return {.center = request("Trả lời", [question = next_, choice] {
				Service::gI().requestMarroQuiz(answer, question, choice);
			})};
}

void MarroQuizScr::addLines(const std::string& words, int choice)
{
	const int margin = choice < 0 ? 8 : 24;
	for (const std::string& line : mFont::tahoma_7_white->splitFontArray(words, list().w - margin))
		lines_.addElement({line, choice});
}

/** The first answer is selected. */
void MarroQuizScr::write()
{
	lines_.removeAllElements();
	showTab(0);
	addLines(text("Đã trả lời ", answered_, "/", total_, " · Đúng ", score_, " câu"));
	if (next_ >= 0)
		addLines(text("Câu ", next_ + 1, ": ", question_));
	else
		addLines(rewarded_ ? "Đã gửi thư thưởng. Mở Trung tâm Marro → Hộp thư để nhận."
						   : "Đã hoàn thành lượt hôm nay.");
	selected = next_ < 0 ? 0 : lines_.size();
	for (int i = 0; i < choices_.size(); i++)
		addLines(choices_.elementAt(i), i);
	addLines("\n" + rules_);
}

void MarroQuizScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	const Line& line = lines_.elementAt(index);
	const bool isFirst = index == 0 || lines_.elementAt(index - 1).choice != line.choice;
	if (line.choice >= 0) {
		g.setColor(line.choice == chosen() ? 0x204E67 : 0x152537);
		g.fillRect(row.x, row.y + isFirst, row.w, row.h - isFirst);
	}
	if (line.choice >= 0 && isFirst)
		row.left(g, mFont::tahoma_7b_yellow, 6, 2, text(static_cast<char>('A' + line.choice), "."));
	row.left(g, mFont::tahoma_7_white, line.choice < 0 ? 4 : 20, 2, line.words);
}

} // namespace vestarn
