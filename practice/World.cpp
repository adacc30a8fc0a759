/*
 * Runs a Realm on a thread of its own and lets callers on other threads use it like a plain
 * object. start() binds the ports, arms the accept handlers and the clock, then starts the thread
 * that runs them. Calls that touch the open sessions go through ask(), which posts to that thread
 * and waits, or runs in place when there is none. pause() parks the thread inside a handler until
 * goOn(). stop() closes the lines on the thread, joins it and binds the same port again for the
 * next start().
 */
#include "practice/World.h"

#include "practice/Control.h"

#include <future>
#include <optional>
#include <thread>

namespace practice {

namespace {

using asio::ip::tcp;

tcp::endpoint local(int port) { return {asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port)}; }

/** A person, or a script, that types commands: each line is answered, then an empty line. */
class Typist : public std::enable_shared_from_this<Typist> {
public:
	Typist(tcp::socket socket, Realm& realm) : socket_(std::move(socket)), realm_(realm) {}

	void read()
	{
		asio::async_read_until(
			socket_, asio::dynamic_buffer(typed_, longestLine), '\n',
			[self = shared_from_this()](const asio::error_code& error, std::size_t length) {
				if (!error)
					self->answer(length);
			});
	}

private:
	// `length` counts the newline. Lines typed ahead stay in `typed_` for the next read(): with
	// "help" and "advance 5" sent at once, 5 characters go and 10 stay.
	void answer(std::size_t length)
	{
		reply_ = obey(realm_, std::string_view(typed_).substr(0, length)) + "\n\n";
		typed_.erase(0, length);
		asio::async_write(socket_, asio::buffer(reply_),
						  [self = shared_from_this()](const asio::error_code& error, std::size_t) {
							  if (!error)
								  self->read();
						  });
	}

	static constexpr std::size_t longestLine = 65536;

	tcp::socket socket_;
	Realm& realm_;
	// `reply_` is a member because async_write still reads from it after answer() has returned.
	std::string typed_, reply_;
};

} // namespace

struct World::Server {
	explicit Server(const Options& options)
		: options(options),
		  realm({options.pictures, options.keep, options.seed, options.residents, options.followsRealTime})
	{}

	/** From now on nobody else gets the port; who calls there is refused until it listens. */
	void reserve(tcp::acceptor& acceptor, int port)
	{
		acceptor.open(tcp::v4());
		// Lets bind() succeed at a port where connections of an earlier run are still winding
		// down; it has to be set before that.
		acceptor.set_option(tcp::acceptor::reuse_address(true));
		acceptor.bind(local(port));
	}

	template <typename Welcome>
	void accept(tcp::acceptor& acceptor, Welcome welcome)
	{
		acceptor.async_accept([this, &acceptor, welcome](const asio::error_code& error, tcp::socket socket) {
			// A closed acceptor ends the chain; after another error it goes on to the next caller.
			if (!acceptor.is_open())
				return;
			if (!error)
				welcome(std::move(socket));
			accept(acceptor, welcome);
		});
	}

	void followTime()
	{
		constexpr auto step = std::chrono::milliseconds(20);
		ticks.expires_after(step);
		ticks.async_wait([this](const asio::error_code& error) {
			if (error)
				return;
			const auto now = std::chrono::steady_clock::now();
			const auto passed = std::chrono::duration_cast<std::chrono::milliseconds>(now - lastTick);
			// By `passed`, not to `now`: of 20.7 ms the realm gets 20, and the 0.7 count in the
			// next tick.
			lastTick += passed;
			realm.advance(passed.count());
			followTime();
		});
	}

	/** Runs on the world's thread and brings the result back. */
	template <typename Action>
	auto ask(Action action)
	{
		// Shared so that the posted handler can be copied, which a packaged_task can't. An
		// exception from the action reaches the caller through the future. Not to be called on the
		// world's own thread, which would wait for itself.
		const auto task = std::make_shared<std::packaged_task<decltype(action())()>>(std::move(action));
		auto result = task->get_future();
		if (thread.joinable())
			asio::post(io, [task] { (*task)(); });
		else
			(*task)();
		return result.get();
	}

	const Options options;
	// Ahead of the acceptors, the timer and the realm, so that it is destroyed after them.
	asio::io_context io;
	tcp::acceptor players{io}, typists{io};
	asio::steady_timer ticks{io};
	std::chrono::steady_clock::time_point lastTick = std::chrono::steady_clock::now();
	Realm realm;
	std::thread thread;
	std::optional<std::promise<void>> pause; // kept until the end of it
};

World::World() : World(Options()) {}

World::World(const Options& options) : server_(std::make_unique<Server>(options)) {}

World::~World() { stop(); }

void World::start()
{
	Server& here = *server_;
	// After a stop(), run() would otherwise return at once.
	here.io.restart();
	// After a stop() the port is already bound again, and only listening is left.
	if (!here.players.is_open())
		here.reserve(here.players, here.options.port);
	here.players.listen();
	here.accept(here.players, [&here](tcp::socket socket) { here.realm.welcome(std::move(socket)); });
	if (here.options.controlPort >= 0) {
		here.reserve(here.typists, here.options.controlPort);
		here.typists.listen();
		here.accept(here.typists, [&here](tcp::socket socket) {
			std::make_shared<Typist>(std::move(socket), here.realm)->read();
		});
	}
	here.lastTick = std::chrono::steady_clock::now();
	if (here.options.followsRealTime)
		here.followTime();
	here.thread = std::thread([&here] {
		// Keeps run() going while nothing is pending, until io.stop().
		const auto stay = asio::make_work_guard(here.io);
		here.io.run();
	});
}

std::uint16_t World::port() const { return server_->players.local_endpoint().port(); }

std::uint16_t World::controlPort() const { return server_->typists.local_endpoint().port(); }

bool World::stop()
{
	if (!server_->thread.joinable())
		return server_->realm.isKept();
	// A paused thread would never reach the task below.
	goOn();
	// Taken while it is open: a closed acceptor has no endpoint.
	const int port = this->port();
	server_->ask([this] {
		server_->players.close();
		server_->typists.close();
		server_->ticks.cancel();
		server_->realm.closeAll();
		server_->io.stop();
		return true;
	});
	server_->thread.join();
	server_->io.restart();
	server_->io.poll(); // what waits still learns that its line has ended
	server_->reserve(server_->players, port);
	return server_->realm.end();
}

std::string World::command(std::string_view text)
{
	return server_->ask([this, text] { return obey(server_->realm, text); });
}

void World::advance(Ms span) { command("advance " + std::to_string(span)); }

void World::pause()
{
	if (!server_->thread.joinable())
		return;
	const auto isPaused = std::make_shared<std::promise<void>>();
	server_->pause.emplace();
	// The handler's own share of the future lets goOn() drop the promise at once. A second pause()
	// destroys the first promise, which ends that wait too, so one goOn() is enough.
	asio::post(server_->io, [isPaused, end = server_->pause->get_future().share()] {
		isPaused->set_value();
		end.wait();
	});
	isPaused->get_future().wait();
}

void World::goOn()
{
	if (server_->pause)
		server_->pause->set_value();
	server_->pause.reset();
}

std::vector<World::Line> World::lines() const
{
	return server_->ask([this] {
		std::vector<Line> lines;
		for (const auto& [_, session] : server_->realm.allSessions())
			lines.push_back({session->line->framesTaken, session->line->framesSent});
		return lines;
	});
}

std::vector<int> World::sockets() const
{
	return server_->ask([this] {
		std::vector<int> sockets{server_->players.native_handle()};
		for (const auto& [_, session] : server_->realm.allSessions())
			sockets.push_back(session->line->socket());
		return sockets;
	});
}

std::vector<Received> World::received(std::string_view name) const
{
	return server_->realm.log.received(name);
}

bool World::waitFor(std::string_view name, int milliseconds, std::size_t count) const
{
	// Through ask() this wait would hold up the world's thread.
	return server_->realm.log.waitFor(name, std::chrono::milliseconds(milliseconds), count);
}

} // namespace practice
