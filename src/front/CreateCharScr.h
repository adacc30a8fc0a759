#pragma once

#include "core/Ref.h"
#include "shell/mScreen.h"

namespace vestarn {

class Command;
class TField;

/** The form for a new character: its name, gender and hair. */
class CreateCharScr : public mScreen {
public:
	void created();

	static Ref<CreateCharScr> gI();

	void switchToMe() override;

	/** A refused name stays for the next try. That of a character that is made goes; it is the chosen one. */
	void takeMade();
	void keyPress(int keyCode) override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	static inline Ref<CreateCharScr> instance;
	static inline Ref<TField> tAddName;
	static inline int indexGender = 1; // 0 female, 1 male
	static inline int indexHair = 0;
	static inline int selected = 0; // the row under the keys: name, gender, hair

private:
	enum Row { nameRow, genderRow, hairRow, rows };

	void layOut();
	void select(int row);

	/** Numbers beyond the choices go round. */
	void choose(int gender, int hair);
	void create();
	void goBack();
	void paintRowMarkers(mGraphics& g) const;
	void paintFigure(mGraphics& g) const;

	int popupX_ = 0, popupY_ = 0;
	Ref<Command> cmdGender_, cmdHair_;
	bool isEscape_ = false; // pressed since the last step
};

} // namespace vestarn
