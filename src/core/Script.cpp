#include "core/Script.h"

#include <chrono>
#include <future>
#include <semaphore>
#include <thread>
#include <utility>

#include "core/Clock.h"
#include "core/Containers.h"
#include "core/Guard.h"
#include "core/JobThread.h"

namespace vestarn {

namespace {

auto& running = *new MyVector<Ref<Script>>; // never destroyed: a script may hold what is gone by then
Script* current = nullptr;                  // none while the main thread has the game

JobThread& jobs()
{
	static JobThread& made = *new JobThread("away from the game");
	return made;
}

} // namespace

/** A thread for the sake of its stack alone: it never runs beside the game. */
struct Script::Stack {
	std::binary_semaphore turn{0}, game{0}; // who may go on: the script, or the main thread
	std::thread thread;
};

Script::Script(std::string name, Body body) : name_(std::move(name)), stack_(std::make_unique<Stack>())
{
	stack_->thread = std::thread([this, body = std::move(body)]() mutable { run(std::move(body)); });
}

Script::~Script()
{
	if (!isOver_) {
		isStopped_ = true;
		goOn();
	}
	stack_->thread.join();
}

Weak<Script> Script::start(std::string name, Body body)
{
	const auto script = make<Script>(std::move(name), std::move(body));
	running.addElement(script);
	return script;
}

void Script::run(Body body)
{
	stack_->turn.acquire();
	try {
		if (!isStopped_)
			guard(name_, [&] { body(*this); });
	} catch (const ScriptStopped&) {
	}
	body = nullptr; // while the game is still ours: it may hold the last reference to something
	isOver_ = true;
	stack_->game.release();
}

void Script::goOn()
{
	Script* const before = std::exchange(current, this);
	do {
		if (const auto* const work = std::exchange(posted_, nullptr))
			try {
				(*work)();
			} catch (...) {
				failure_ = std::current_exception();
			}
		stack_->turn.release();
		stack_->game.acquire();
	} while (posted_);
	current = before;
}

void Script::giveBack()
{
	stack_->game.release();
	stack_->turn.acquire();
}

bool Script::isDue() const { return isStopped_ || isPulsed() || Clock::steady() >= due_; }

void Script::step()
{
	for (const auto& script : running.snapshot()) {
		if (!script->isOver_ && script->isDue())
			script->goOn();
		if (script->isOver_)
			running.removeElement(script);
	}
}

void Script::stop()
{
	const auto me = self(this);
	isStopped_ = true;
	if (current)
		return;
	if (!isOver_)
		goOn();
	running.removeElement(me);
}

void Script::stopAll()
{
	for (const auto& script : running.snapshot())
		script->stop();
}

void Script::quit()
{
	stopAll();
	jobs().finish(std::chrono::seconds(2));
}

void Script::waitUntil(std::int64_t time, const Gate* gate)
{
	due_ = time;
	gate_ = gate;
	seen_ = gate ? gate->pulses_ : 0;
	if (!isStopped_)
		giveBack();
	if (isStopped_)
		throw ScriptStopped();
}

void Script::sleep(std::int64_t milliseconds) { waitUntil(Clock::steady() + milliseconds, nullptr); }

bool Script::wait(const Gate& gate, std::int64_t milliseconds)
{
	waitUntil(Clock::steady() + milliseconds, &gate);
	return isPulsed();
}

void Script::onMain(const std::function<void()>& work)
{
	if (isStopped_)
		throw ScriptStopped();
	posted_ = &work;
	giveBack();
	if (const auto failure = std::exchange(failure_, nullptr))
		std::rethrow_exception(failure);
}

void Script::doAway(std::function<void()> work)
{
	const auto job = std::make_shared<std::packaged_task<void()>>(std::move(work));
	auto result = job->get_future();
	jobs().post([job] { (*job)(); });
	// Under a clock turned by hand it is there in the next step, however long it takes.
	const auto patience = std::chrono::minutes(Clock::isStopped() ? 1 : 0);
	do
		sleep(0);
	while (result.wait_for(patience) != std::future_status::ready);
	result.get();
}

} // namespace vestarn
