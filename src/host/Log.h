#pragma once

namespace vestarn::host {

/** Log lines go to the console and to a file of limited size in the data folder. */
void startLog();

} // namespace vestarn::host
