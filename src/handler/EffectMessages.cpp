/*
 * Reads what the server says of decoys and of effects on monsters and characters. Decoys are kept
 * in GameScr::vBuNhin, and both decoy handlers show a puff where the decoy stands. An effect
 * message starts with a kind byte, by which effectArrives picks putOn, picture or description to
 * read the rest. The rows tie the commands to the handlers, and effectRows hands them out.
 */
#include "chars/Char.h"
#include "chars/Effect.h"
#include "chars/EffectIcons.h"
#include "chars/ServerEffect.h"
#include "core/Length.h"
#include "gamescreen/World.h"
#include "handler/Messages.h"
#include "shell/MarroUtil.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

/** Training decoys, and effects that the server puts on somebody. */
namespace vestarn {

namespace {

Ref<MainObject> readBearer(myReader& in)
{
	constexpr int monster = 1;
	// The kind byte decides how wide the id after it is: one unsigned byte for a monster, an int
	// for a character.
	if (in.readByte() == monster)
		return Mob::byId(in.readUnsignedByte());
	return GameScr::characterById(in.readInt());
}

void putOn(myReader& in)
{
	const Ref<MainObject> bearer = readBearer(in);
	if (!bearer)
		return;
	// Read from left to right, as the message has them. A pause byte of 3 becomes 3000.
	const int id = in.readShort(), lifetime = in.readInt(), pause = in.readByte() * 1000;
	bearer->addDataeff(id, lifetime, pause, in.readByte() != 0);
}

void picture(myReader& in)
{
	const int id = in.readShort();
	if (!GameData::listImgIcon.contains(id)) // nobody has asked for it
		return;
	GameData::setImgIcon(id, MarroUtil::readByteArray(in));
}

void description(myReader& in)
{
	const int id = in.readShort();
	// A negative length becomes 0, and the rest is held against the bytes left before a buffer is
	// made for it.
	const int length = checkedLength(std::max<int>(in.readShort(), 0), in.available());
	const Ref<EffectData> asked = GameData::listbyteData.get(id);
	if (asked && length > 0) {
		Bytes data(length);
		in.read(data);
		asked->setdata(data);
	}
}

void decoyAppears(Message& msg)
{
	auto& in = msg.reader();
	const std::string name = in.readUTF();
	const int x = in.readShort(), y = in.readShort();
	GameScr::vBuNhin.addElement(make<BuNhin>(name, x, y));
	ServerEffect::addServerEffect(ServerEffect::puff, x, y, 1);
}

void decoyVanishes(Message& msg)
{
	const Ref<BuNhin> decoy = GameScr::findBuNhinInMap(msg.reader().readShort());
	if (!decoy)
		return;
	GameScr::vBuNhin.removeElement(decoy);
	// The local Ref still holds the decoy after it has left the list, so its place can be read
	// here.
	ServerEffect::addServerEffect(ServerEffect::puff, decoy->x, decoy->y, 1);
}

void effectArrives(Message& msg)
{
	constexpr void (*kinds[])(myReader&) = {putOn, picture, description};
	auto& in = msg.reader();
	const int kind = in.readByte();
	// The byte is signed, so both ends are checked: 0, 1 and 2 pass, and other kinds are ignored.
	if (kind >= 0 && kind < std::ssize(kinds))
		kinds[kind](in);
}

constexpr MessageRow rows[] = {
	{Cmd::CREATE_BUNHIN, decoyAppears, ofMap},
	{Cmd::CLEAR_BUNHIN, decoyVanishes, ofMap},
	{Cmd::GET_EFFECT, effectArrives},
};

} // namespace

std::span<const MessageRow> effectRows() { return rows; }

} // namespace vestarn
