#pragma once

/** What the commands of the login screen do. */
namespace vestarn::LoginAction {

enum : int {
	// The form
	useAccount = 2000,
	remember = 2001,
	userIsTyped = 4001,
	passwordIsTyped = 4002,
	repetitionIsTyped = 4003,
	askForWebPage = 2005,
	openWebPage = 20052,
	backToGame = 20051,

	// An account is registered
	startRegistration = 1002,
	leaveRegistration = 10021,
	checkRegistration = 2002,
	registerAccount = 4000,

	// The password is forgotten
	askForForgotten = 2004,
	forgottenIsTyped = 20041,
	newPasswordIsTyped = 200423,
	passwordsAreTyped = 200411,
	changePassword = 200421,
	askWithPhone = 200422,

	// Settings
	showSettings = 1006,
	showSettingsToo = 1004,
	firstKeys = 1006190,
	secondKeys = 1006291,
	touchKeys = 10061,
	analogStick = 10062,
	askForScreenSize = 10071,
	changeScreenSize = 10072,
	switchSound = 1007,
	askForArea = 1008,
	changeArea = 10081,
	clearCache = 1009,
	highGraphics = 10041,
	lowGraphics = 10042,
	useEnglish = 10082,
	showWebPage = 1003,
	noteWebPage = 2003,
	askForNetwork = 1005,
	mobileNetwork = 3001,
	fastNetwork = 3000,
};

} // namespace vestarn::LoginAction
