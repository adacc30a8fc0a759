#pragma once

#include "panels/ListPanel.h"

namespace vestarn {

/** The own party; its first member leads. */
class TeamPanel : public ListPanel {
public:
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	MyVector<Ref<Shared>> entries() const override;
	Row row(const Ref<Shared>& entry) const override;
};

/** The parties on this map, by their leaders. */
class FindTeamPanel : public ListPanel {
public:
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	MyVector<Ref<Shared>> entries() const override;
	Row row(const Ref<Shared>& entry) const override;

private:
	void openMenu();
};

} // namespace vestarn
