#pragma once

#include <string>

#include "core/Array.h"
#include "panels/Panel.h"

namespace vestarn {

/** A frame with a title, and arrows beside it that lead to other pages. */
class PagePanel : public Panel {
public:
	void paint(mGraphics& g) const override;
	void updateKeys() override;

protected:
	virtual Card place() const = 0;
	virtual Array<std::string> titles() const = 0; // one for each page
	virtual void pageChanged() {}

	/** The keys turn its pages. */
	virtual bool isTitleSelected() const { return true; }

	virtual void paintFrame(mGraphics& g) const;
	virtual void paintTitle(mGraphics& g) const;
	virtual void touchTitle();
	virtual void turnPages(int by);

	/** Which way the arrow leads that was clicked, or 0. */
	int clickedArrow() const;

	int page = 0;
	std::string serversTitle; // in place of all titles

private:
	std::string title() const;
	Card titleBar() const;
};

} // namespace vestarn
