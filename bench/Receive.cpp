#include <benchmark/benchmark.h>

#include <thread>

#include "../tests/support/TestServer.h"
#include "net/Session.h"

namespace vestarn {
namespace {

/** Small messages that carry their number. */
constexpr int messages = 200'000;

struct Counter : IMessageHandler {
	void onMessage(Message& msg) override { isInOrder &= msg.reader().readInt() == received++; }
	void onConnectionFail() override {}
	void onDisconnected() override {}
	void onConnectOK() override {}

	int received = 0;
	bool isInOrder = true;
};

void sendAll(Peer peer)
{
	peer.sendKey();
	for (int i = 0; i < messages; i++) {
		const auto byte = [&](int shift) { return static_cast<std::uint8_t>(i >> shift); };
		peer.send({5, 0, 4, byte(24), byte(16), byte(8), byte(0)});
	}
	peer.receivePlain(1); // until the client closes
}

/** Counts the processor time of all threads, the server's too: the rate is that of one core. */
void receiveMessages(benchmark::State& state)
{
	const TestServer server;
	Counter& counter = *new Counter;
	ISession& session = Session_ME::gI();
	session.setHandler(counter);
	for (auto _ : state) {
		counter.received = 0;
		session.connect("127.0.0.1", server.port);
		std::jthread sender([&] { sendAll(server.accept()); });
		while (counter.received < messages && Session_ME::connected()) {
			Session_ME::update();
			std::this_thread::sleep_for(std::chrono::milliseconds(16)); // a picture
		}
		session.close();
		if (counter.received != messages || !counter.isInOrder)
			return state.SkipWithError("a message is lost or out of order");
	}
	state.SetItemsProcessed(state.iterations() * messages);
}

BENCHMARK(receiveMessages)->MeasureProcessCPUTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vestarn
