/*
 * Fills in the identity form by keyboard and checks the form that reaches the server, where the
 * five fields left empty must arrive as empty strings.
 */
#include "front/RegisterScr.h"
#include "net/DataStream.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

using IdentityForm = AtTheDoor;

TEST_F(IdentityForm, SendsWhatWasTypedAndNoSample)
{
	Peer peer = server.accept();
	peer.sendKey();

	GameCanvas::isKiemduyet_info = true;
	GameCanvas::regScr->switchToMe();
	player.waits();
	player.types("Lê Thị Lan").presses(host::keyDown).types("02-03-2001").presses(host::keyF1);
	EXPECT_FALSE(GameCanvas::isKiemduyet_info);

	DataOutputStream expected;
	for (const char* answer : {"Lê Thị Lan", "02-03-2001", "", "", "", "", ""})
		expected.writeUTF(answer);
	const Bytes form = expected.toByteArray();
	const Raw frame = peer.receive(3 + form.length());
	// Three bytes come before the form; the first is the command, 123, and the form is compared
	// from the fourth on.
	ASSERT_EQ(frame.size(), 3u + form.length());
	EXPECT_EQ(frame[0], 123);
	EXPECT_TRUE(std::equal(form.begin(), form.end(), frame.begin() + 3));
}

} // namespace
} // namespace vestarn
