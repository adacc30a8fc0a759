#pragma once

#include "front/Scroll.h"
#include "panels/PagePanel.h"

namespace vestarn {

/** What the own character does by itself: it drinks, eats, strengthens itself, picks up. */
class AutoSettingsPanel : public PagePanel {
public:
	void update() override;
	void updateKeys() override;
	void paint(mGraphics& g) const override;

protected:
	Card place() const override;
	Array<std::string> titles() const override;
	bool isTitleSelected() const override { return false; }

private:
	Card list() const;
	Card rowAt(int row) const;
	void touch(int row);

	Scroll scroll_;
	int selected_ = 0;
};
} // namespace vestarn
