#pragma once

namespace vestarn {

class mGraphics;

/** What the canvas does when the server is gone or says nothing. */
namespace GameCanvas {

/** Ends the connection at once, and with it the login; how it went is told to nobody. */
void disconnect();

/**
 * The player can't go on before the server has answered: behind a wait box, on a dark screen, in an exit.
 * After ten seconds without an answer it ends as told. Each part of an answer calls this again.
 */
void awaitAnswer(void (*giveUp)());

/** The player waits behind a box for an answer. */
bool isWaiting();

/** It has come: only that box closes, no question that has come meanwhile. */
void endWait();

/** The line counts as lost: the player reads it and chooses a server again. */
void giveUpServer();

void paintLoading(mGraphics& g);

// Steps of the canvas.
void watchForAnswer();
void takeFailedConnection();
void takeLostConnection();

} // namespace GameCanvas
} // namespace vestarn
