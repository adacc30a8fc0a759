#pragma once

#include <cstdint>

#include "chars/Effect.h"
#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "shell/Image.h"

namespace vestarn {

/** The picture of an effect; it may still be on its way. */
struct ImageIcon {
	int getWidth() const { return getImageWidth(img); }
	int getHeight() const { return getImageHeight(img); }

	int id = 0;
	Ref<Image> img;
	std::int64_t nextTry = 0; // when it is looked for again
};

/** What was fetched of effects that the client does not ship. */
namespace GameData {

constexpr int ID_START_SKILL = 0;

inline mHashtable<int, Ref<EffectData>> listbyteData; // descriptions
inline mHashtable<int, Ref<ImageIcon>> listImgIcon;

/** Without an image while there is none; then it is looked for here, and asked for in the next step. */
Ref<ImageIcon> getImgIcon(int id);
void setImgIcon(int id, const Bytes& data);

/** Asks the server for the pictures that were missed, also by paints; each step. */
void advance();

} // namespace GameData
} // namespace vestarn
