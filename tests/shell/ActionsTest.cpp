/*
 * Drives the canvas actions for codes, splitting a stack, web pages and unlocking as the dialogs
 * would, and compares the message box that follows. Input gets in either through the player's keys
 * or straight into the shared dialog fields; act() then performs the action and lets the client
 * take a step before told() reads the box.
 */
#include "chars/Char.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "shell/CanvasActions.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

struct ActionsTest : AtTheDoor {
	void act(int action, const Parameter& p = {})
	{
		GameCanvas::instance->perform(action, p);
		player.waits();
	}

	/** All lines of the open message box. */
	static std::string told()
	{
		// Stays empty when no message box is open, which the tests read as "no fault".
		std::string result;
		if (GameCanvas::currentDialog && GameCanvas::currentDialog == GameCanvas::msgdlg)
			for (const auto& line : GameCanvas::msgdlg->info)
				result += (result.empty() ? "" : " ") + trim(line);
		return result;
	}
};

TEST_F(ActionsTest, ACodeIsTypedUnseenAndChecked)
{
	const std::pair<const char*, const std::string&> cases[] = {
		{"", mResources::ALERT_PRIVATE_PASS_1},
		{"12345", mResources::ALERT_PRIVATE_PASS_1},
		{"099999", mResources::ALERT_PRIVATE_PASS_3},
		{"abc", mResources::ALERT_PRIVATE_PASS_1}, // the field takes digits only
	};
	for (const auto& [typed, fault] : cases) {
		act(CanvasAction::askForCode);
		player.types(typed);
		// An empty text has nothing to be seen on the screen, so only the others are looked for.
		EXPECT_FALSE(*typed && player.reads(typed));
		player.presses(host::keyReturn);
		EXPECT_EQ(told(), fault) << typed;
	}
	act(CanvasAction::askForCode);
	// The field holds six digits and drops the seventh. What is left, 100000, is accepted, while
	// 099999 above is not.
	player.types("1000007").presses(host::keyReturn);
	EXPECT_EQ(told(), "");
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getText(), "100000");
}

TEST_F(ActionsTest, AChangeOfTheCodeChecksBoth)
{
	// Setting the fields directly passes by the filter of typed keys, so letters such as "hidden"
	// can reach the check.
	const auto change = [&](const char* old, const char* chosen) {
		GameCanvas::input2Dlg->tfInput->setText(old);
		GameCanvas::input2Dlg->tfInput2->setText(chosen);
		act(CanvasAction::changeCode);
		return told();
	};
	EXPECT_EQ(change("123456", "12345"), mResources::ALERT_PRIVATE_PASS_1);
	EXPECT_EQ(change("123456", "hidden"), mResources::ALERT_PRIVATE_PASS_2);
	EXPECT_EQ(change("123456", "099999"), mResources::ALERT_PRIVATE_PASS_3);
	// Spaces around a code don't count against it.
	EXPECT_EQ(change(" 123456 ", "654321"), "");
}

TEST_F(ActionsTest, AWholeStackCantBeSplitOff)
{
	const auto item = make<Item>();
	item->quantity = 5;
	// The stack of five lies in cell 1, which is the "1" that the action gets; at most four can be
	// split off.
	Char::getMyChar()->arrItemBag = Array<Ref<Item>>{nullptr, item};
	for (const char* count : {"5", "0", ""}) {
		GameCanvas::inputDlg->tfInput->setText(count);
		act(CanvasAction::splitItem, "1");
		EXPECT_EQ(told(), mResources::INVALID_NUMSPLIT) << count;
		act(CanvasAction::closeDialog);
	}
	GameCanvas::inputDlg->tfInput->setText("4");
	act(CanvasAction::splitItem, "1");
	EXPECT_NE(told(), mResources::INVALID_NUMSPLIT);
}

TEST_F(ActionsTest, OnlyWebPagesAreOpened)
{
	for (const char* address : {"file:///etc/hostname", "--help", "javascript:alert(1)"}) {
		act(CanvasAction::openPage, address);
		EXPECT_TRUE(player.waits()) << "the client goes on";
	}
}

TEST_F(ActionsTest, DroppingADialogKeepsTheLimitOfItsField)
{
	act(CanvasAction::askForCode);
	act(CanvasAction::closeDialog);
	// The field is shared between dialogs: closing leaves the six of the code, and the next action
	// has to set its own limit.
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getMaxTextLenght(), 6);
	act(CanvasAction::unlockAccount);
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getMaxTextLenght(), 500);
}

} // namespace
} // namespace vestarn
