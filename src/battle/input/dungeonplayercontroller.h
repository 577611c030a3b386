#pragma once
// The player's hand in a battle: it steers the lead, and is where everybody looks for him.
//
//   Ref<CharacterUnit> hero = DungeonPlayerController::instance()->currentCharacter();
#include "battle/input/unitinputcontroller.h"
#include "core/events/smartevent.h"

namespace Tavik {

class CharacterUnit;
class Unit;

namespace Gloamrun::Player {

class DungeonPlayerController final : public UnitInputController {
public:
    // Empty outside of a battle.
    static Ptr<DungeonPlayerController> instance();
    // Makes it unless it is there. From then on the player's call for the ultimate reaches the bus.
    static Ptr<DungeonPlayerController> create();
    static void destroy();

    // None when it possesses nobody, or no hero.
    Ref<CharacterUnit> currentCharacter() const;
    Vec2 getMovementInput() const override;

    // The hero, and who has killed him.
    ZephEngine::SmartEvent<Ref<CharacterUnit>, Ref<Unit>> playerCharacterDeathEvent;
    void handlePlayerDeath(Ref<CharacterUnit> player, Ref<Unit> causer);

private:
    Registration _ultimateInput;
};

}

using Gloamrun::Player::DungeonPlayerController;

}
