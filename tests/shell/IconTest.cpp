/*
 * Follows a small icon from the request to the server, through memory and the record store, to the
 * screen. An icon is taken only after somebody has asked for it, so arrives() asks first and then
 * hands over the data. The tests turn the clock by hand to reach the time limits, and look at the
 * painted area to tell which picture is in use; regions of sheets and strips of frames are checked
 * the same way.
 */
#include "data/RMS.h"
#include "net/DataStream.h"
#include "net/Session.h"
#include "shell/Image.h"
#include "shell/Main.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "support/Paper.h"
#include "support/Soon.h"
#include "support/TestServer.h"

namespace vestarn {

namespace {

constexpr int topLeft = mGraphics::TOP | mGraphics::LEFT;

// Numbers that no resource has.
constexpr int wanted = 31'001, other = 31'002, stored = 31'003;

// Begins like a PNG but holds no picture, so it can only be found out by decoding it.
const Bytes damaged{0x89, 'P', 'N', 'G', 1, 2, 3};

struct Icons : testing::Test {
	Paper paper{100, 100};

	/** A step and its picture. */
	void show(int id)
	{
		paper.paint([id](mGraphics& g) { SmallImage::drawSmallImage(g, id, 0, 0, 0, topLeft); });
		// The step belongs to it: requests and loading may wait for advance() after the painting.
		SmallImage::advance();
	}

	/** The server's answer to who wants to see it. */
	static void arrives(int id, const Bytes& data)
	{
		// Called for its effect: asking whether the icon is there marks it as wanted, without
		// which receiveImage() drops the data.
		SmallImage::isExistingImage(id);
		SmallImage::receiveImage(id, data);
	}

	/** A picture of so many pixels, as a server sends it. */
	Bytes encoded(int w, int h)
	{
		// White on black, so that the painted area afterwards equals the size that was sent.
		Paper::Painter fill = [=](mGraphics& g) {
			g.setColor(0xFFFFFF);
			g.fillRect(0, 0, w, h);
		};
		return paper.paint(fill).encoded();
	}
};

} // namespace

TEST_F(Icons, AsksTheServerOnceInTenSeconds)
{
	const TestServer server;
	Session_ME::gI().connect("127.0.0.1", server.port);
	Peer peer = server.accept();
	peer.sendKey();
	ASSERT_TRUE(soon([] { return Session_ME::progress().received > 0; }))
		<< "else the turn below ends its patience";
	const auto nextRequest = [&] {
		const Raw frame = peer.receive(8); // command, length, kind, number
		// The number comes with its high byte first: 0x79 and 0x19 give 31001. Anything else than
		// an icon request gives -1, which no test waits for.
		return frame.size() == 8 && frame[3] == 0x8D ? frame[6] << 8 | frame[7] : -1;
	};

	show(wanted);
	show(wanted);
	Clock::turn(10'000);
	show(wanted);
	// The second icon serves as a mark: had the first been asked for again after exactly 10000 ms,
	// its request would come before this one.
	show(other);
	EXPECT_EQ(nextRequest(), wanted);
	EXPECT_EQ(nextRequest(), other);

	// One millisecond past the ten seconds, the first icon may be asked for again.
	Clock::turn(1);
	show(wanted);
	EXPECT_EQ(nextRequest(), wanted);
	Session_ME::gI().close();
}

TEST_F(Icons, KeepsWhatTheServerSendsUnlessItIsDamaged)
{
	arrives(wanted, damaged);
	EXPECT_FALSE(SmallImage::isExistingImage(wanted));
	EXPECT_FALSE(RMS::loadRMS(std::to_string(wanted)));

	arrives(wanted, encoded(30, 20));
	show(wanted);
	EXPECT_EQ(paper.painted(), (host::Area{0, 0, 30, 20}));

	// Just over three minutes without use take an icon out of memory, but not out of the records.
	Clock::turn(180'001);
	SmallImage::checkTimeUseImg();
	EXPECT_EQ(SmallImage::imgNew.size(), 0);
	show(wanted);
	EXPECT_EQ(paper.painted(), (host::Area{0, 0, 30, 20})) << "from the record store";

	for (const bool isShown : {true, false}) {
		// Each round sends another width, so an older picture from memory or the records can't
		// pass for the new one.
		const int width = isShown ? 40 : 50;
		if (!isShown)
			SmallImage::imgNew.clear();
		SmallImage::receiveImage(wanted, encoded(width, 10));
		show(wanted);
		EXPECT_EQ(paper.painted(), (host::Area{0, 0, width, 10})) << "the server has a new one";
	}
}

TEST_F(Icons, AreAskedForAgainWhenTheWindowHasAnotherSize)
{
	// A size other than the present one makes doClearRMS() drop the icons, whose records are named
	// by bare numbers. The settings below must survive, also those whose names merely contain or
	// begin with a digit.
	RMS::saveRMSInt("lastZoomlevel", mGraphics::zoomLevel + 1);
	RMS::saveRMSInt("isSound", 2);
	RMS::saveRMSInt("-7-isAHP", 0);
	RMS::saveRMSInt("7lanvci", 0);
	arrives(wanted, encoded(30, 20));

	Main::doClearRMS();
	EXPECT_FALSE(RMS::loadRMS(std::to_string(wanted)));
	EXPECT_EQ(RMS::loadRMSInt("isSound"), 2);
	EXPECT_EQ(RMS::loadRMSInt("-7-isAHP"), 0);
	EXPECT_EQ(RMS::loadRMSInt("7lanvci"), 0) << "a character's name may begin with a digit";

	// Memory is emptied so that the icon has to arrive and be stored again. The first clearing has
	// noted the present size, so the second one finds no change.
	SmallImage::imgNew.clear();
	arrives(wanted, encoded(30, 20));
	Main::doClearRMS();
	EXPECT_TRUE(RMS::loadRMS(std::to_string(wanted))) << "the same size as last time";
}

TEST_F(Icons, ComeOnlyWhenAskedFor)
{
	SmallImage::receiveImage(wanted, encoded(30, 20));
	EXPECT_EQ(SmallImage::imgNew.size(), 0);
}

TEST_F(Icons, ForgetsADamagedRecord)
{
	// Goes into the store directly, as receiveImage() would refuse it.
	RMS::saveRMSImage(std::to_string(stored), damaged);
	show(stored);
	EXPECT_FALSE(RMS::loadRMS(std::to_string(stored)));
}

TEST_F(Icons, ShowsRegionsOfTheSheets)
{
	// The table holds a count and then, for each icon, the sheet and x, y, width and height. Sheet
	// 1 is the second entry of imgbig, 60 x 60, so a width of 400 can't lie on it.
	DataOutputStream table;
	table.writeShort(2);
	for (const int right : {40, 400}) { // the second leaves its sheet
		table.writeByte(1);
		for (const int side : {0, 0, right, 20})
			table.writeShort(side);
	}
	RMS::saveRMS("kx_image", table.toByteArray());
	SmallImage::imgbig = {nullptr, imageOf(60, 60, [](int, int) { return 0xFFFFFFFF; })};
	// Reads the table, so the record and the sheets have to be there before.
	SmallImage::init();

	show(0);
	EXPECT_EQ(paper.painted(), (host::Area{0, 0, 40, 20}));
	EXPECT_TRUE(SmallImage::isExistingImage(0));
	EXPECT_FALSE(SmallImage::isExistingImage(1));
	paper.paint([](mGraphics& g) { SmallImage::drawMobileIcon(g, 0, 10, 10, 30); });
	// Scaled to fit a square of 30, the 40 x 20 becomes 30 x 15 and is centred in the height: 7 of
	// the 15 left over go above it, hence 17.
	EXPECT_EQ(paper.painted(), (host::Area{10, 17, 30, 15}));
}

TEST_F(Icons, ShowsAHighPictureAsThreeFrames)
{
	auto strip = make<MyImage>();
	// Each third has a colour of its own, 1 to 3, so the colour names the frame that is shown.
	strip->img = imageOf(10, 90, [](int, int y) { return 0xFF000000u | (y / 30 + 1); });
	SmallImage::imgNew.put(wanted, strip);
	// A frame lasts six ticks: tick 12 is in the third one, and 18 begins again with the first.
	for (const auto& [tick, frame] : {std::pair{0, 1}, {5, 1}, {6, 2}, {12, 3}, {18, 1}}) {
		GameCanvas::gameTick = tick;
		paper.paint([](mGraphics& g) { SmallImage::drawSmallImageNew(g, wanted, 0, 0, 0, topLeft); });
		EXPECT_EQ(paper.painted(), (host::Area{0, 0, 10, 30}));
		EXPECT_EQ(paper.at(0, 0), frame) << "in tick " << tick;
	}
	// The height is that of one frame and not of the whole strip of 90.
	EXPECT_EQ(SmallImage::getHeight(wanted), 30);
}

} // namespace vestarn
