#pragma once

namespace vestarn::Workbench {

/** One of the benches by its number among `Item::UI_...`. */
void open(int typeUI);

} // namespace vestarn::Workbench
