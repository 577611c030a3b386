/*
 * Finds the team, the lead's card and the stage by way of the scene manager at each call, so
 * nothing is kept from an earlier battle.
 */
#include "run/screens/runningbattle.h"

#include "battle/units/unit.h"
#include "data/roster/characters/charactercardinfo.h"
#include "run/dungeonscenemanager.h"
#include "run/dungeonworldcontroller.h"
#include "runtime/figures/figurerenderer.h"
#include "ui/animation/skeletongraphic.h"

namespace Tavik::RunningBattle {

UnitTeam& team() { return *DungeonSceneManager::instance()->dungeonWorldController->characterTeam(); }

const CharacterCardInfo& leadCard() {
    return *CharacterCardInfo::manager().get(team().leadCharacter.record.cardId);
}

Stage& stage() { return *DungeonSceneManager::instance()->stage; }

void portray(SkeletonGraphicElement& model, const UnitTeam::CharacterInstance& hero,
             const std::string& motion) {
    // Without a unit or a renderer the model keeps the figure it has, and only the motion is set.
    if (hero.unit)
        if (auto renderer = hero.unit->object().getInChildren<runtime::FigureRenderer>(true))
            model.setSkeletonDataAsset(renderer->actor.figure);
    model.setAnimation(motion);
}

}
