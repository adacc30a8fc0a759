/*
 * Decodes pictures sent by the server and keeps their bytes in the record store under the caller's
 * name. Reading and keeping share one decoding step, which also hands the host a way to read the
 * record again.
 */
#include "shell/ServerPicture.h"

#include "core/Log.h"
#include "data/RMS.h"
#include "host/StoredPicture.h"
#include "shell/GameMidlet.h"
#include "shell/Image.h"

namespace vestarn::ServerPicture {

namespace {

Ref<Image> decode(const std::string& record, const Bytes& data)
{
	auto picture = host::decodePicture(data, [record] { return RMS::loadRMS(record); });
	if (picture)
		return make<Image>(std::move(picture));
	Log::seldom(Log::Level::error, "CREAT IMAGE FROM ARRAY FAIL");
	return nullptr;
}

} // namespace

Ref<Image> load(const std::string& record)
{
	const Bytes data = RMS::loadRMS(record);
	if (!data)
		return nullptr;
	auto image = decode(record, data);
	if (!image)
		RMS::deleteRecord(record);
	return image;
}

Ref<Image> keep(const std::string& record, const Bytes& data)
{
	if (!data || data.length() == 0)
		return nullptr;
	// For this client type the picture is decoded, but no record is written.
	if (GameMidlet::CLIENT_TYPE == 1)
		return Image::createImage(data, 0, data.length());
	auto image = decode(record, data);
	// Bytes that fail to decode leave an earlier record as it was.
	if (image)
		RMS::saveRMSImage(record, data);
	return image;
}

bool isHere(const Ref<Image>& image) { return image && !host::isLost(*image->texture); }

} // namespace vestarn::ServerPicture
