#pragma once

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

	int rowCount() const override { return lines_.size(); }
	bool hasChoice() const override { return next_ >= 0; }
	void paintRow(mGraphics& g, const Card& row, int index) const override;
	void write();
	void addLines(const std::string& words, int choice = -1);
	int chosen() const { return lines_.elementAt(selected).choice; }

	int answered_ = 0, score_ = 0, total_ = 0;
	int next_ = -1; // the open question, below 0 for none
	bool rewarded_ = false;
	std::string question_;
	MyVector<std::string> choices_;
	std::string rules_ = "Đủ 5 câu, đúng ít nhất 4 câu để nhận thư thưởng.";

	/** A choice may take several lines: each of them selects it. */
	struct Line {
		std::string words;
		int choice = -1;
	};
	MyVector<Line> lines_;
};

} // namespace vestarn
