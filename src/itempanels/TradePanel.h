#pragma once

#include "core/Clock.h"
#include "itempanels/ItemPanel.h"

namespace vestarn {

/** What two players give each other. Both lock their offers, and a little later both accept. */
class TradePanel : public ItemPanel {
public:
	static constexpr int cells = 12;

	explicit TradePanel(std::string partner);
	void update() override;
	bool isShared() const override { return true; }

	// What the server tells.
	void partnerLocks(int coins, const Array<Ref<Item>>& items);
	void partnerAccepts();
	void receives(const std::string& item);

	/** The offers change hands; it tells what the player has got and closes. */
	void completes();
	bool isComplete() const { return isComplete_; }

	const std::string& partner() const { return theirs_.name; }
	std::int64_t partnerActedAt() const { return partnerActedAt_; }

	// What the own side does, in this order.
	bool mayOffer() const { return mine_.stage == open; }
	void offer(const Ref<Item>& item);
	void lock();
	bool mayAccept() const;
	void accept();

	/** In a cell of the partner's offer, or none. */
	Ref<Item> offered(int cell) const { return theirItems_[cell]; }

protected:
	enum Page { offers, bag };

	Array<std::string> titles() const override;
	const Array<Ref<Item>>& items() const override;
	MyVector<Grid> grids() const override;
	int next(const Grid& grid, int dx, int dy) const override;
	Ref<Shared> at(int index) const override;
	Ref<Command> actionKey() override;
	Card infoPlace() const override;
	int emptyColor(int index) const override;
	void paintFooter(mGraphics& g, const Card& frame) const override;
	void closed() override;

private:
	enum Stage { open, locked, accepted };

	struct Side {
		std::string name;
		Stage stage = open;
		int coins = 0;
	};

	int secondsToWait() const;
	void startWaiting();
	void waitForEnd() const;

	Ref<Command> lockKey();
	Ref<Command> acceptKey();
	Ref<Command> coinsKey();
	Ref<Command> offerKey(const Ref<Item>& item);
	Ref<Command> stageKey();
	void takeBack(const Ref<Item>& item);

	void paintSide(mGraphics& g, const Side& side, const Card& place, bool isMine) const;
	std::string hint() const;

	Side mine_, theirs_;
	Array<Ref<Item>> theirItems_ = Array<Ref<Item>>(cells);
	std::int64_t acceptFrom_ = 0; // seconds of the clock
	std::int64_t partnerActedAt_ = Clock::steady();
	std::string received_;
	bool isComplete_ = false;
	bool isLockWanted_ = false; // as soon as nothing else is asked about what is offered
};

} // namespace vestarn
