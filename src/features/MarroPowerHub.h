#pragma once

namespace vestarn {

class mGraphics;
struct Card;

/** Titles, tailed beasts and bloodlines are three pages under one strip of tabs. */
namespace MarroPowerHub {

enum Tab { titles, beasts, bloodlines, tabCount };

/** The page opened last. */
void openLast();

/** Beyond the last page comes the first one, and the other way round. */
void open(int tab);

/** Turns the pages. True when it has used up the keys or the click. */
bool updateKey(int selectedTab);
void paintTabs(mGraphics& g, int selectedTab, const Card& panel);

} // namespace MarroPowerHub
} // namespace vestarn
