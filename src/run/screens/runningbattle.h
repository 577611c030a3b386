#pragma once
// What the screens look up in the battle that is being played. Outside of one these throw.
#include "battle/team/unitteam.h"

namespace Tavik {

class Stage;
struct CharacterCardInfo;
struct SkeletonGraphicElement;

namespace RunningBattle {

UnitTeam& team();
const CharacterCardInfo& leadCard();
Stage& stage();

// Lets a figure on a screen look like that hero, and play one of his motions.
void portray(SkeletonGraphicElement& model, const UnitTeam::CharacterInstance& hero,
             const std::string& motion);

}

}
