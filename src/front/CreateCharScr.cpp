#include "front/CreateCharScr.h"

#include "front/TField.h"

namespace vestarn {

CreateCharScr::CreateCharScr() = default;
void CreateCharScr::created() {}
Ref<CreateCharScr> CreateCharScr::gI()
{
	if (!instance)
		instance = make<CreateCharScr>();
	return instance;
}
void CreateCharScr::switchToMe() { mScreen::switchToMe(); }
void CreateCharScr::keyPress(int keyCode) {}
void CreateCharScr::update() {}
void CreateCharScr::updateKey() {}
void CreateCharScr::paint(mGraphics& g) {}
void CreateCharScr::perform(int idAction, const Parameter& p) {}

} // namespace vestarn
