#include "front/RegisterScr.h"
#include "net/DataStream.h"
#include "net/TestServer.h"
#include "support/Player.h"

namespace vestarn {
namespace {

TEST(IdentityForm, SendsWhatWasTypedAndNoSample)
{
	const TestServer server;
	host::settings().serverPort = server.port;
	Player lan;
	lan.starts().waits(8);
	Peer peer = server.accept();
	peer.sendKey();

	GameCanvas::isKiemduyet_info = true;
	GameCanvas::regScr->switchToMe();
	lan.waits();
	lan.types("Lê Thị Lan").presses(host::keyDown).types("02-03-2001").presses(host::keyF1);
	EXPECT_FALSE(GameCanvas::isKiemduyet_info);

	DataOutputStream expected;
	for (const char* answer : {"Lê Thị Lan", "02-03-2001", "", "", "", "", ""})
		expected.writeUTF(answer);
	const Bytes form = expected.toByteArray();
	const Raw frame = peer.receive(3 + form.length());
	ASSERT_EQ(frame.size(), 3u + form.length());
	EXPECT_EQ(frame[0], 123);
	EXPECT_TRUE(std::equal(form.begin(), form.end(), frame.begin() + 3));
}

} // namespace
} // namespace vestarn
