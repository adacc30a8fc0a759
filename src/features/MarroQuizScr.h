#pragma once

#include "core/Array.h"
#include "features/FeatureScr.h"

namespace vestarn {

/** The questions of the day, one after the other. */
class MarroQuizScr : public OnlyFeatureScr<MarroQuizScr> {
public:
	MarroQuizScr();

private:
	enum Action { state, answer };

	void ask() override;
	void readAnswer(myReader& in) override;
	Ref<Command> constantKey() override;
	SoftKeys keys() override;

	int rowCount() const override { return choices_.size(); }
	int rowTop(int index) const override;
	int rowHeight() const override;
	int contentHeight() const override;
	void paintContent(mGraphics& g, const Card& content) const override;
	void paintRow(mGraphics& g, const Card& row, int index) const override;

	using Lines = Array<std::string>;
	Lines wrapped(const std::string& words, int margin) const;
	void write(const std::string& question);

	int answered_ = 0, score_ = 0, total_ = 0;
	int next_ = -1; // the open question, below 0 for none
	bool rewarded_ = false;
	std::string rules_ = "Đủ 5 câu, đúng ít nhất 4 câu để nhận thư thưởng.";
	Lines head_, foot_; // above and below the choices
	MyVector<Lines> choices_;
};

} // namespace vestarn
