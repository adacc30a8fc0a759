#pragma once

#include "panels/ReadingPanel.h"

namespace vestarn {

/** The chat book: a page for each channel and for each player who was talked to. */
class ChatPanel : public ReadingPanel {
public:
	void created();
	void update() override;
	SoftKeys softKeys() override;

	/** Opens the line for whom the page belongs to. */
	void write();

protected:
	Card place() const override;
	Array<std::string> titles() const override;
	void turnPages(int by) override;
	void pageChanged() override;
	void closed() override;
	MyVector<std::string> lines() const override;
	MyVector<Ref<Command>> entriesFor(const std::string& name) const override;

private:
	std::string newest_;
};

} // namespace vestarn
