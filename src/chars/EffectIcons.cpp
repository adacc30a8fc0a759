#include "chars/EffectIcons.h"

#include <utility>
#include <vector>

#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Text.h"
#include "data/RMS.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"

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

Ref<Image> decode(const Bytes& data)
{
	Ref<Image> image;
	guard("picture of an effect", [&] { image = Image::createImage(data, 0, data.length()); });
	return image;
}

Ref<Image> load(int id)
{
	for (const char* record : {"effect ", "ImgEffect "})
		if (const Bytes stored = RMS::loadRMS(text(record, id)))
			if (const Ref<Image> image = decode(stored))
				return image;
	return id >= ID_START_SKILL ? GameCanvas::loadImage(text("/eff_auto/", id - ID_START_SKILL)) : nullptr;
}

} // namespace

Ref<ImageIcon> getImgIcon(int id)
{
	const Ref<ImageIcon> entry = entryOf(id);
	const std::int64_t now = Clock::steady();
	if (entry->img || now < entry->nextTry)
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
	entry->img = data && data.length() > 0 ? decode(data) : nullptr;
	if (!entry->img)
		entry->nextTry = Clock::steady() + pauseBetweenTries;
}

void advance()
{
	for (const int id : std::exchange(missed, {}))
		if (Session_ME::connected())
			Service::gI().doGetImgIcon(id);
}

} // namespace vestarn::GameData
