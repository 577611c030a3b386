#pragma once
// Short cuts through the long game, for the debug page and for tests. Each writes the save at once.
#include <string>

namespace Tavik::Cheats {

void addCharacters(const std::string& cardId, int level, int grade, int amount);
void addAllCharacter();  // each card once in every grade

// Both do nothing for an id below 0.
void unlockChapter(int chapterId);
void clearChapter(int chapterId);
void unlockAllChapter();
void clearAllChapter();
void unlockAllStage();  // and sends the patrol to the first one

void progressToNextLoginDay();  // the next entry into the main menu counts as the first of a day
void refillEnergy();            // as much stamina as fits, on top of what there is
void resetTutorial();           // and leaves for its first run

}
