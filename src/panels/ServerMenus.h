#pragma once

#include <string>
#include <utility>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {
class Npc;
}

/** Menus and boxes that the server fills, each with what the choice sends. */
namespace vestarn::GameScr {

/** What the NPC in focus offers. Each row begins with its caption; others behind that are a second level. */
void openNpcMenu(const MyVector<Array<std::string>>& rows);

/** Answers to what an NPC has asked. */
void createMenu(const Array<std::string>& menu, const Ref<Npc>& npc);

/** The same without a second level, also when no NPC is in focus. */
void openPlainMenu(const MyVector<std::string>& captions);

/** Captions with their numbers; `text` stands above them. */
void openMenuWithAlert(const std::string& text, const MyVector<std::pair<std::string, int>>& entries);

void askToConfirm(const std::string& question, int id);
void askForText(const std::string& question, int boxId);

/** What the picture says that stands in `GameCanvas::testCapcha`. */
void askForCaptcha(const std::string& question, int id);

} // namespace vestarn::GameScr
