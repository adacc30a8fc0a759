#include "features/MarroQuizScr.h"

namespace vestarn {

MarroQuizScr& MarroQuizScr::gI()
{
	static MarroQuizScr instance;
	return instance;
}
void MarroQuizScr::open() {}

} // namespace vestarn
