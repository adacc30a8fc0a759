#pragma once

#include <optional>

#include "data/Item.h"
#include "itempanels/Bench.h"

namespace vestarn {

/** Half of the crystals that went into a piece of equipment come out again. The small cells show which. */
class SplitBench : public Bench {
public:
	using Bench::Bench;
	void update() override;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return large() && large()->upgrade > 0; }
	void begin() override;
	Ref<Item> shown(int cell) const override;

private:
	void foresee();
	void send();

	Ref<Item> seen_; // what the crystals were worked out for
	int level_ = 0;
	MyVector<Ref<Item>> crystals_;
};

/** Essences raise the inner level of equipment and mounts. */
class RefineBench : public Bench {
public:
	using Bench::Bench;

	/** The next inner level takes so many of an item. */
	struct Need {
		int count, essence;
	};

	/** None for what can't be refined, or not further. The server has told of the item by then. */
	static std::optional<Need> needOf(const Item& item);

protected:
	void take(const Ref<Item>& item) override;
	bool isOfferedAtTitle() const override { return isReady() && hasSmall(); }
	void begin() override;
	MyVector<TextBox::Line> lines() const override;
};

/** Twenty stones give high equipment other options. */
class TransferBench : public Bench {
public:
	using Bench::Bench;

protected:
	void take(const Ref<Item>& item) override;
	bool isOfferedAtTitle() const override { return false; }
	void begin() override;
};

/** The levels of two pieces of equipment change places. */
class ConvertBench : public Bench {
public:
	using Bench::Bench;
	void update() override;

protected:
	void take(const Ref<Item>& item) override;
	bool isReady() const override { return large(from) && large(to) && slots_.at(stone); }
	void begin() override;
	MyVector<TextBox::Line> lines() const override;
	Ref<Item> shown(int cell) const override;
	bool hasMenu(int cell) const override { return cell != stone; }
	void paintAround(mGraphics& g, const Card& frame) const override;

private:
	enum Cell { from, to, stone };

	bool isFitting() const;
	void send();

	Ref<Item> preview_;
};

} // namespace vestarn
