#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>

#include "core/Ref.h"

namespace vestarn {

/**
 * Work that takes many steps: walking somewhere, waiting for a shop to open. Whoever may wait is given the
 * script, so its parameters tell.
 *
 * One at a time holds the game: in the step in which its wait is over a script goes on, and the main thread
 * stands still until it waits again. Others run meanwhile, so nothing is taken for granted after a wait: keep
 * a Ref or a copy, never an iterator, an index or a plain reference.
 */
class Script : public Shared {
public:
	/** Something to wait for: a message handler pulses it. */
	class Gate {
	public:
		void pulse() { pulses_++; }

	private:
		friend Script;
		std::uint64_t pulses_ = 0;
	};

	using Body = std::function<void(Script&)>;

	/** It begins in the next step, and ends with the login. What the body needs it holds by value. */
	static Weak<Script> start(std::string name, Body body);

	// The waits. Each ends the script, and frees what it holds, once it was stopped.

	/** To the next step at least. */
	void sleep(std::int64_t milliseconds);

	/** False when the time ran out. A wait that begins right after its request misses no reply. */
	bool wait(const Gate& gate, std::int64_t milliseconds);

	/**
	 * Does elsewhere what may take long while the game goes on, such as reading a file, and hands over the
	 * result. The work sees no game state and may outlive the script: it gets copies of what it needs.
	 */
	template <class Work, class... Needs>
	auto away(Work work, Needs... needs)
	{
		static_assert(std::is_empty_v<Work> || std::is_pointer_v<Work>, "what it needs are arguments");
		using Result = std::invoke_result_t<Work&, Needs&...>;
		if constexpr (std::is_void_v<Result>) {
			doAway([=]() mutable { work(needs...); });
		} else {
			const auto result = std::make_shared<std::optional<Result>>();
			doAway([=]() mutable { *result = work(needs...); });
			return std::move(**result);
		}
	}

	/** For the few calls of the system that only the main thread may make. */
	void onMain(const std::function<void()>& work);

	/** Ends it at once; when a script asks for it, at the next wait. */
	void stop();
	bool isRunning() const { return !isStopped_ && !isOver_; }

	/** The login is over. */
	static void stopAll();

	/** The client ends: what is done away from the game comes to its end too. */
	static void quit();

	/** Main thread, each step: those whose wait is over go on, in the order in which they were started. */
	static void step();

	Script(std::string name, Body body);
	~Script() override;

private:
	struct Stack;

	bool isPulsed() const { return gate_ && gate_->pulses_ != seen_; }
	bool isDue() const;
	void goOn();
	void run(Body body);
	void giveBack();
	void waitUntil(std::int64_t time, const Gate* gate);
	void doAway(std::function<void()> work);

	const std::string name_;
	std::int64_t due_ = 0;
	const Gate* gate_ = nullptr;
	std::uint64_t seen_ = 0; // pulses of the gate when the wait began
	const std::function<void()>* posted_ = nullptr;
	std::exception_ptr failure_; // of what was posted
	bool isStopped_ = false, isOver_ = false;
	std::unique_ptr<Stack> stack_;
};

} // namespace vestarn
