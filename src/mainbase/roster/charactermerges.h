#pragma once
// Finds out which characters could be merged, without being told by the player.
#include "data/records/characterrecord.h"
#include "data/roster/characters/characterlevelinfo.h"

namespace Tavik {

struct CharacterMergeSet {
    CharacterRecord core;
    int materialCount = 0;
    CharacterRecord firstMaterials, secondMaterials;  // empty where the step needs fewer
};

namespace CharacterMerges {

using Characters = List<CharacterRecord>;

// Whether enough of the candidates would do for the step. Only fresh ones do: those at level 1 that are
// neither locked nor in the team.
bool isAbleToUpgrade(const CharacterRecord& core, const CharacterUpgradeConfig& step,
                     const Characters& candidates);

// Merges of equal cards below grade 50, the lowest grades first. With `checkUsed` nobody is in two of them.
List<CharacterMergeSet> findQuickMergeSet(const Characters& characters, bool checkUsed);

}

}
