#pragma once

#include "core/Array.h"
#include "front/Scroll.h"
#include "shell/mScreen.h"

namespace vestarn {

class TField;

/** The form for the player's identity, which lifts the limit on the time to play. */
class RegisterScr : public mScreen {
public:
	void created();

	/** What was asked of the last player, and answered, is no business of the next one. */
	static void forget();

	void switchToMe() override;
	void unLoad() override;
	void keyPress(int keyCode) override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	void doRegister();

	Array<Ref<TField>> fields;
	int focus = 0; // the field typed into last
	Scroll scroll;

private:
	void layOut();
	void setFocus(int field);
	void paintField(mGraphics& g, TField& field) const;

	int xPanel_ = 0, yPanel_ = 10, wPanel_ = 200, hPanel_ = 0;
};

} // namespace vestarn
