#pragma once

#include <cstdint>
#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

/** A kind of item, as the server describes it. */
struct ItemTemplate {
	std::int16_t id = 0;
	std::int8_t type = 0; // one of Item::TYPE_...
	std::int8_t gender = 0;
	std::string name;
	std::string description;
	int level = 0;
	std::int16_t iconID = 0;
	std::int16_t part = 0;
	bool isUpToUp = false; // stacks in one slot

	/** A thing of a quest. */
	bool isVatPhamNhiemVu() const;
};

namespace ItemTemplates {
inline mHashtable<std::int16_t, Ref<ItemTemplate>> itemTemplates;
void add(const Ref<ItemTemplate>& it);
Ref<ItemTemplate> get(int id);

/** What the tables lack is a parcel: it can be seen and moved, and the things beside it are safe. */
Ref<ItemTemplate> orUnknown(int id);
} // namespace ItemTemplates

struct ItemOptionTemplate {
	int id = 0;
	std::string name; // with a `#` where the value goes
	int type = 0;
};

} // namespace vestarn
