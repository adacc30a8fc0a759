#pragma once

#include <string>

#include "data/mResources.h"
#include "itempanels/ItemPanel.h"
#include "panels/TextBox.h"
#include "shell/Canvas.h"

namespace vestarn {

struct EffectCharPaint;

/**
 * A panel on which things of the bag become something else. They lie in large cells and in a grid below,
 * which are numbered on like their slots; the second page is the bag, from which they are picked.
 */
class Bench : public ItemPanel {
public:
	/** What differs between them: a row of the table in Workbench.cpp. */
	struct Plan {
		int typeUI;
		const mResources::Texts& titles;
		int large, small; // cells
		bool hasMenu;     // also where a thing can only be moved out
		void (*open)(const Plan& plan);
	};

	static constexpr int upgradeEffect = 53, splitEffect = 66;

	explicit Bench(const Plan& plan);
	void created();
	void update() override;
	void advance() override;

	/** It has worked. */
	void celebrate(int effectId);

	/** What came out lies in the first free cell. */
	void receive(const Ref<Item>& item) { slots_.put(item); }

protected:
	static constexpr int benchPage = 0;

	/** The player has chosen it in the bag. */
	virtual void take(const Ref<Item>& item) = 0;

	/** All lies there that it takes to begin. */
	virtual bool isReady() const { return bool(large()); }
	virtual bool isOfferedAtTitle() const { return isReady(); }
	virtual void begin() = 0;
	virtual const std::string& beginCaption() const { return mResources::BEGIN; }

	/** What it takes and brings, or what to do first. */
	virtual MyVector<TextBox::Line> lines() const { return {}; }

	/** What a cell shows, which need not lie there. */
	virtual Ref<Item> shown(int cell) const { return slots_.at(cell); }
	virtual bool hasMenu(int) const { return isReady() || plan_.hasMenu; }

	/** Between and beside the large cells. */
	virtual void paintAround(mGraphics&, const Card&) const {}
	virtual int cellOfSuccess() const { return 0; }

	/** Into the first small cell of so many; the player reads it when all are full. */
	bool putSmall(const Ref<Item>& item, int most = INT32_MAX);
	Ref<Item> large(int cell = 0) const { return slots_.at(cell); }
	Array<Ref<Item>> small() const;
	bool hasSmall() const;

	/** The same question never serves another panel. */
	template <class Me>
	void ask(const std::string& question, void (Me::*yes)())
	{
		GameCanvas::startYesNoDlg(question, [me = Weak<Me>(self(static_cast<Me*>(this))), yes] {
			if (const Ref<Me> panel = me.get())
				((*panel).*yes)();
		});
	}

	static void refuse(const std::string& why);
	static TextBox::Line help(const std::string& line);
	static TextBox::Line price(const std::string& line, std::int64_t price, std::int64_t owned);

	const Array<Ref<Item>>& items() const override;
	MyVector<Grid> grids() const override;
	int next(const Grid& grid, int dx, int dy) const override;
	Ref<Shared> at(int cell) const override;
	Ref<Command> actionKey() override;
	void closed() override;
	bool tellsNextLevel(const Ref<Item>& item) const override;
	void paintFooter(mGraphics& g, const Card& frame) const override;
	Card infoPlace() const override;
	Array<std::string> titles() const override { return plan_.titles; }

	const Plan& plan_;

private:
	bool isBesideGrid() const;
	Card textPlace() const;
	Ref<Command> beginKey();
	Ref<Command> moveOutKey(const Ref<Item>& item);
	Ref<Command> menuKey(const Ref<Item>& item);
	void paintSuccess(mGraphics& g) const;

	TextBox text_;
	Ref<EffectCharPaint> success_;
	int frame_ = 0;
};

} // namespace vestarn
