/*
 * Finds the picture of an effect by its number: first among those that ServerPicture can load,
 * then among the client's own files, and last at the server. getImgIcon notes what it missed,
 * advance sends those requests, and setImgIcon puts the answer into the same entry, so whoever
 * holds that entry sees the picture arrive.
 */
#include "chars/EffectIcons.h"

#include <utility>
#include <vector>

#include "core/Clock.h"
#include "core/Text.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/ServerPicture.h"

namespace vestarn::GameData {

namespace {

constexpr int pauseBetweenTries = 10'001;

std::vector<int> missed;

Ref<ImageIcon> entryOf(int id)
{
	Ref<ImageIcon> entry = listImgIcon.get(id);
	if (!entry) {
		entry = make<ImageIcon>();
		entry->id = id;
		listImgIcon.put(id, entry);
	}
	return entry;
}

Ref<Image> load(int id)
{
	for (const char* record : {"effect ", "ImgEffect "})
		if (const Ref<Image> image = ServerPicture::load(text(record, id)))
			return image;
	return id >= ID_START_SKILL ? GameCanvas::loadImage(text("/eff_auto/", id - ID_START_SKILL)) : nullptr;
}

} // namespace

Ref<ImageIcon> getImgIcon(int id)
{
	const Ref<ImageIcon> entry = entryOf(id);
	const std::int64_t now = Clock::steady();
	if (ServerPicture::isHere(entry->img) || now < entry->nextTry)
		return entry;
	entry->nextTry = now + pauseBetweenTries;
	entry->img = load(id);
	if (!entry->img)
		missed.push_back(id);
	return entry;
}

void setImgIcon(int id, const Bytes& data)
{
	const Ref<ImageIcon> entry = entryOf(id);
	entry->img = ServerPicture::keep(text("ImgEffect ", id), data);
	if (!entry->img)
		entry->nextTry = Clock::steady() + pauseBetweenTries;
}

void advance()
{
	// The list is emptied before the loop. Without a connection its numbers are dropped, and a
	// later try of getImgIcon notes them again.
	for (const int id : std::exchange(missed, {}))
		if (Session_ME::connected())
			Service::gI().doGetImgIcon(id);
}

} // namespace vestarn::GameData
