#pragma once

#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class mFont;
class mGraphics;

struct InfoItem {
	std::string text;
	Ref<mFont> font;
	int speed = 20; // steps for which it stands still

	// Once others have joined it: its own words, where they begin to differ, and what differs.
	std::string first{};
	int lead = 0;
	MyVector<std::string> news{};
};

/** Lines that slide in one after the other, stand still and slide out. Like ones are joined. */
class Ticker {
public:
	/** Where a line begins to leave faster: so far from its place. */
	explicit Ticker(int fastLength, bool keepsNumbers) : fastLength_(fastLength), keepsNumbers_(keepsNumbers)
	{}

	void addInfo(const std::string& s, int speed, const Ref<mFont>& f);
	void update();

	/** As much of the line as the screen shows of it. */
	void paint(mGraphics& g, int y) const;

	/** Some of it is between these edges. */
	bool isBetween(int left, int right) const { return info && x < right && x + width_ > left; }
	bool isIdle() const { return phase_ == idle; }
	bool isEmpty() const { return isIdle() && waiting_.isEmpty(); }

	Ref<InfoItem> info; // the line that shows
	int x = 0;
	int limLeft = 2; // where it stands still
	int width = 0;   // of the window that it passes by; 0: of the screen

private:
	/** Of a very long line. */
	struct Piece {
		std::string text;
		int x, w; // from the line's beginning
	};

	enum Phase { slidingIn, standing, slidingOut, pausing, idle };

	bool merge(const std::string& s);
	bool join(InfoItem& item, const std::string& s) const;
	void addNews(InfoItem& item, const std::string& s) const;
	void enter(Phase phase);
	void measure();
	void showNext();

	int fastLength_;
	bool keepsNumbers_; // a joined line repeats the words after its number
	MyVector<Ref<InfoItem>> waiting_;
	Phase phase_ = idle;
	int steps_ = 0;
	MyVector<Piece> pieces_;
	int width_ = 0;
};

} // namespace vestarn
