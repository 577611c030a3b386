#pragma once
// What a patrol brings home.
#include "data/battle/stages/chapterinfo.h"

namespace Tavik {

struct PatrolYield {
    static constexpr auto GEAR_BOX = "GearsBox_G10";

    int gold = 0, essence = 0, exp = 0, blueprints = 0, gearBoxes = 0;

    // In so many hours at that stage, rounded down.
    static PatrolYield of(const ChapterStage& stage, double hours, bool scaleByExtraEarning);
    // What gold and experience are multiplied by: 1, or more with the bonus of a month card.
    static double earningScale(bool scaleByExtraEarning);
};

}
