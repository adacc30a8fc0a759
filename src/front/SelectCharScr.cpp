#include "front/SelectCharScr.h"

#include "chars/Char.h"
#include "data/PaintRecords.h"

namespace vestarn {

SelectCharScr::SelectCharScr() = default;
void SelectCharScr::created() {}
Ref<SelectCharScr> SelectCharScr::gI()
{
	if (!instance)
		instance = make<SelectCharScr>();
	return instance;
}
void SelectCharScr::initSelectChar() {}
void SelectCharScr::switchToMe() { mScreen::switchToMe(); }
void SelectCharScr::update() {}
void SelectCharScr::updateKey() {}
void SelectCharScr::paint(mGraphics& g) {}
void SelectCharScr::advance() {}
void SelectCharScr::perform(int idAction, const Parameter& p) {}
void SelectCharScr::doSelect() {}
void SelectCharScr::selectionRefused() {}
void SelectCharScr::paintCharacterPreview(mGraphics& g, int index, int centerX, int baseY,
										  const Ref<Part>& head, const Ref<Part>& leg, const Ref<Part>& body,
										  const Ref<Part>& weapon) const
{}

} // namespace vestarn
