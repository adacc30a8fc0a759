#pragma once

/** What the canvas does itself, for commands that outlive the screen which made them. */
namespace vestarn::CanvasAction {

enum : int {
	// The application
	chooseLanguage = 8880,
	openPage = 8881,
	closeDialog = 8882,
	sendMessageToPort = 8883,
	chooseServer = 8884,
	endClient = 8885,
	askBeforeLosingGuest = 8886,

	// What became of a text message
	messageSent = 88823,
	messageNotSent = 88824,
	requestedMessageSent = 88825,
	requestedMessageNotSent = 88826,
	messageToPortSent = 88827,
	messageToPortNotSent = 88828,

	// Invitations and questions: the answer is yes, or what the name says
	joinParty = 8887,
	refuseParty = 8888,
	takeIntoParty = 8889,
	confirm = 8890,
	trade = 88810,
	refuseTrade = 88811,
	fight = 88812,
	fightInArena = 88840,
	fightForClan = 88841,
	joinClanBattle = 88842,
	joinClan = 88830,
	takeIntoClan = 88831,
	combineCrystals = 88813,
	combineCrystalsLocked = 88814,
	upgradeItem = 88815,

	// Menus of NPCs
	chooseMenuRow = 88817,
	chooseMenuById = 88819,
	openSecondLevel = 88820,
	chooseInSecondLevel = 88821,
	chooseRowAndSilence = 88822,

	// What the player has typed
	sendGreeting = 1608,
	sendOtherGreeting = 16081,
	stakeInLuckyDraw = 1700,
	sendCard = 88816,
	answerTextBox = 88818,
	answerCaptcha = 888181,
	changeName = 88829,
	changeClanNotice = 88832,
	payIntoClan = 88833,
	takeFromClan = 88834,
	giveClanItem = 88843,
	splitItem = 88835,

	// The code that protects an account
	askForCode = 88836,
	protectAccount = 888361,
	unlockAccount = 88837,
	changeCode = 88838,
	askBeforeUnprotecting = 88839,
	unprotectAccount = 888391,
};

} // namespace vestarn::CanvasAction
