#pragma once

#include "panels/PagePanel.h"
#include "panels/TextBox.h"

namespace vestarn {

/** Pages of coloured lines. A link or a player's name in the marked one gives the fire key a meaning. */
class ReadingPanel : public PagePanel {
public:
	void update() override;
	void updateKeys() override;
	void paint(mGraphics& g) const override;

protected:
	/** A line may begin with "c" and a digit: the font from there on. */
	virtual MyVector<std::string> lines() const = 0;

	/** What one can do with a player who is named. */
	virtual MyVector<Ref<Command>> entriesFor(const std::string& name) const;

	/** For the marked line, or none. */
	Ref<Command> lineKey() const;

	TextBox text_;

private:
	Card textPlace() const;
	std::string markedLine() const;
};

} // namespace vestarn
