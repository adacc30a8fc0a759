#pragma once

#include "data/mResources.h"
#include "itempanels/Hub.h"
#include "panels/PagePanel.h"
#include "shell/Presses.h"

namespace vestarn {

/** Which page it is and whom it shows; also the look and the ways that all pages have in common. */
class HubTab {
public:
	HubTab(Hub::Place place, Ref<Char> shown) : tab(place), shown(std::move(shown)) {}
	virtual ~HubTab() = default;

	bool isOwn() const;

	/** Closes it, and opens the other one in its place. */
	virtual void turnTo(Hub::Place place) = 0;

	const Hub::Place tab;
	const Ref<Char> shown;

protected:
	Card frame() const;

	/** The own pages on a phone: large buttons and cells, and a tap opens what it means. */
	bool isForThumbs() const;

	/** The frame less what large buttons take more than small ones. */
	Card sheet() const;

	/** The same, moved down a little where the title takes more room than usual. */
	Card content() const;

	/** False when the standard frame has to do. */
	bool paintOwnFrame(mGraphics& g) const;

	/** Groups of pages above, the pages of this one's group below. */
	void paintNavigation(mGraphics& g) const;
	void touchNavigation();

	/** The neighbour that a key leads to. */
	Hub::Place neighbour(int by) const;

	/** The arrows beside another player's name for a page lead to one more. */
	Hub::Place neighbourByArrow(int by) const;
};

/** A page of the hub, whatever kind of panel it is made of. */
template <class Kind>
class HubPage : public Kind, public HubTab {
public:
	HubPage(Hub::Place place, Ref<Char> shown) : HubTab(place, std::move(shown)) {}

	void turnTo(Hub::Place place) override
	{
		Panel::close();
		Hub::open(place, shown);
		Presses::pageTurned();
	}

protected:
	Card place() const override { return frame(); }

	/** Several: beside a single one stand no arrows. */
	Array<std::string> titles() const override
	{
		const std::string& title = mResources::MENUME[tab.page];
		return {title, title};
	}

	void paintFrame(mGraphics& g) const override
	{
		if (!isOwn() || !paintOwnFrame(g))
			Kind::paintFrame(g);
	}

	void paintTitle(mGraphics& g) const override
	{
		if (isOwn())
			paintNavigation(g);
		else
			Kind::paintTitle(g);
	}

	void touchTitle() override
	{
		if (isOwn())
			touchNavigation();
		else if (const int by = Kind::clickedArrow())
			turnTo(neighbourByArrow(by));
	}

	void turnPages(int by) override
	{
		if (by != 0)
			turnTo(neighbour(by));
	}
};

} // namespace vestarn
