#pragma once

#include "shell/Dialogs.h"

namespace vestarn {

class mGraphics;

/** What the canvas does when the server is gone or says nothing. */
namespace ServerLine {

/** To the chosen server, unless there is a line already. */
void connect();

/** Ends the connection at once, and with it the login; how it went is told to nobody. */
void disconnect();

/**
 * The player can't go on before the server has answered: behind a wait box, on a dark screen, in an exit.
 * After ten seconds without an answer it ends as told. Each part of an answer calls this again.
 */
void awaitAnswer(void (*giveUp)());

/** A stroke, a talk or the way to another map went out: a server at work has something to say then. */
void expectNews();

/** It has said nothing at all for ten seconds since. The line stays, for it may go on. */
bool isSilent();

/** Nor for two minutes, to several questions: whoever acts by itself needs another line. */
bool isDead();

/** The line counts as lost: the player reads it and chooses a server again. */
void giveUp();

void paintLoading(mGraphics& g);

// Steps of the canvas.
void watchForAnswer();
void watchForNews();
void takeFailedConnection();
void takeLostConnection();

} // namespace ServerLine
} // namespace vestarn
