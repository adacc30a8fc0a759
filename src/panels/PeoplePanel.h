#pragma once

#include "panels/ListPanel.h"

namespace vestarn {

class Char;

/** The players on this map; one of them can be made the target that stays. */
class PeoplePanel : public ListPanel {
public:
	void created();
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	MyVector<Ref<Shared>> entries() const override;
	Row row(const Ref<Shared>& entry) const override;

private:
	void aimAt(const Ref<Char>& person);
};

} // namespace vestarn
