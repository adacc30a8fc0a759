#include "features/MarroQuizScr.h"

#include "core/Errors.h"
#include "core/Text.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "shell/Canvas.h"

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
	answered = in.readUnsignedByte();
	score = in.readUnsignedByte();
	total = in.readUnsignedByte();
	next = in.readByte();
	rewarded = in.readBoolean();
	question = "";
	choices = {};
	if (next >= 0) {
		question = in.readUTF();
		if (in.readUnsignedByte() != choiceCount)
			throw Failure("Số đáp án không hợp lệ");
		choices = readRows<std::string>(in, choiceCount, [&] { return in.readUTF(); });
	}
	if (in.available() > 0)
		rules = in.readUTF();
	lines_ = mFont::tahoma_7_white->splitFontArray(wholeText(), list().w - 8);
	showTab(0); // from the first line
}

Ref<Command> MarroQuizScr::constantKey()
{
	return make<Command>("Tải lại", this, [](MarroQuizScr& me) {
		me.waits();
		me.ask();
	});
}

SoftKeys MarroQuizScr::keys()
{
	if (next < 0)
		return {};
	return {.center = make<Command>("Trả lời", this, &MarroQuizScr::offerChoices)};
}

void MarroQuizScr::offerChoices()
{
	MyVector<Ref<Command>> offered;
	for (const std::string& choice : choices)
		offered.addElement(request(choice, [question = next, option = offered.size()] {
			Service::gI().requestMarroQuiz(answer, question, option);
		}));
	GameCanvas::menu->startAt(offered, 3);
}

std::string MarroQuizScr::wholeText() const
{
	const std::string now = next >= 0 ? text("Câu ", next + 1, ": ", question)
							: rewarded ? "Đã gửi thư thưởng. Mở Trung tâm Marro → Hộp thư để nhận."
									   : "Đã hoàn thành lượt hôm nay.";
	return text("Đã trả lời ", answered, "/", total, " · Đúng ", score, " câu\n", now, "\n\n", rules,
				"\nDùng lên/xuống hoặc cuộn chuột để xem hết.");
}

void MarroQuizScr::paintRow(mGraphics& g, const Card& row, int index) const
{
	row.left(g, mFont::tahoma_7_white, 4, 2, lines_[index]);
}

} // namespace vestarn
