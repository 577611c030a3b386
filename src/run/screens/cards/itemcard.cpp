/*
 * Puts a prepared description on a card, picking either the row of level dots or the single final
 * dot.
 */
#include "run/screens/cards/itemcard.h"

namespace Tavik {

void DungeonItemCardUIBase::setDisplay(const DisplayDesc& desc) {
    setIcon(desc.iconPath);
    setName(desc.name);
    setDesc(desc.desc);
    setLevelDots(desc.level, desc.type, desc.nextLvDotFlashing);
    setCardBackground(desc.backGroundState);
}

void DungeonItemCardUIBase::setLevelDots(int level, DungeonItemUIType type, bool flashing) {
    // Level 0 shows neither, 3 fills three of the five dots, and 6 shows only finalDot.
    finalDot.setEnabled(level > LEVEL_DOTS);
    levelIndicator.setEnabled(level >= 1 && level <= LEVEL_DOTS);
    if (!levelIndicator.enabled()) return;
    for (int i = 0; i < LEVEL_DOTS; ++i) {
        levelIndicator[i].setCurrentState(i < level ? type : DungeonItemUIType::empty);
        // Only the last filled dot flashes.
        levelIndicator[i].animator.setAnimatorState(flashing && i == level - 1 ? "flashing" : "idle");
    }
}

}
