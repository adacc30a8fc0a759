#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "front/Scroll.h"
#include "shell/SoftKeys.h"

namespace vestarn {

class Command;
class TField;

/** Base of the boxes that take all input until they are answered. */
class Dialog : public Shared {
public:
	virtual void paint(mGraphics& g);
	virtual void keyPress(int keyCode);
	virtual void update();
	virtual SoftKeys softKeys() { return {left, center, right, SoftKeys::inMiddle}; }

	/** It tells, and asks for nothing. */
	virtual bool isNotice() const { return false; }

	/** Before the player's eyes, at once or after those before it. */
	void show();
	virtual void comesForward();

	Ref<Command> left, center, right;
	Array<std::string> info;
	bool isOfOthers = false; // who have asked in the middle of something

private:
	bool isMeant(int key) const;
	bool isTapOfAFight() const;

	std::int64_t cameAt_ = 0;
	bool cameAmidst_ = false; // strokes, or letters for somebody else
};

/** A text with up to three keys; also the please-wait box. */
class MsgDlg : public Dialog {
public:
	void setInfo(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
				 const Ref<Command>& right);

	void paint(mGraphics& g) override;
	void update() override;
	SoftKeys softKeys() override { return {left, center, right, SoftKeys::belowText}; }
	bool isNotice() const override { return !isWait && !left && !right; }

	bool isWait = false;
	int timeShow = 0; // steps until a wait closes by itself, 0: never
	int h = 0;
	int padLeft = 60;
	bool isIpad = false; // a wait on a dark screen, without the text

private:
	void layOut();
	bool isLong() const { return scroll_.cmyLim > 0; }
	void read();
	void paintDarkWait(mGraphics& g) const;
	void paintText(mGraphics& g) const;

	Scroll scroll_;
};

/** A text and one field. */
class InputDlg : public Dialog {
public:
	InputDlg();
	using Dialog::show;
	void show(const std::string& info, const Ref<Command>& ok, int type);

	void paint(mGraphics& g) override;
	void comesForward() override;
	void keyPress(int keyCode) override;
	void update() override;

	Ref<TField> tfInput;
	int padLeft;
};

/** A text and two fields with titles. */
class Input2Dlg : public Dialog {
public:
	Input2Dlg();
	void setTitle(const std::string& title, const std::string& title2);
	using Dialog::show;
	void show(const std::string& info, const Ref<Command>& left, const Ref<Command>& ok, int type1,
			  int type2);

	void paint(mGraphics& g) override;
	void comesForward() override;
	void keyPress(int keyCode) override;
	void update() override;

	Ref<TField> tfInput, tfInput2;
	int padLeft = 0;
	int focus = 0;
	int line = 0;
	int titleLength = 0;
};

/** The small wait and information box over everything. */
namespace InfoDlg {

inline bool isShow = false;
inline std::string title;
inline std::string subtitle;
inline int delay = 0;
inline int shown = 0;       // how many there have been: each is another one
inline bool isLock = false; // waits: no subtitle but a star that turns

void show(const std::string& title, const std::string& subtitle, int delay);
void showWait();                         // for what the client has asked; ends after 10 s without an answer
void showWait(const std::string& title); // what the server begins, and ends
void hide();
void update();
void paint(mGraphics& g);

} // namespace InfoDlg
} // namespace vestarn
