/*
 * Keeps the one controller of a battle from `create` to `destroy`. In between, the ultimate input
 * becomes a request on the dungeon event system, movement is read from the input manager, and the
 * hero's death is passed on to listeners. The hero is whatever unit it possesses, provided that
 * this is a CharacterUnit.
 */
#include "battle/input/dungeonplayercontroller.h"

#include "battle/events/dungeoneventsystem.h"
#include "battle/team/characterunit.h"
#include "flow/input/inputsystemmanager.h"

namespace Tavik::Gloamrun::Player {

static Ptr<DungeonPlayerController>& current() {
    static auto& controller = *new Ptr<DungeonPlayerController>;
    return controller;
}

Ptr<DungeonPlayerController> DungeonPlayerController::instance() { return current(); }

Ptr<DungeonPlayerController> DungeonPlayerController::create() {
    if (current()) return current();
    current() = makePtr<DungeonPlayerController>();
    current()->_ultimateInput = InputSystemManager::instance().onUltimateInput.register_([] {
        DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
            CharacterEntityEvent::Key::CastUltimateRequest);
    });
    return current();
}

void DungeonPlayerController::destroy() {
    // Cleared first, so that whoever is told of the unpossession already finds no instance.
    auto former = std::exchange(current(), nullptr);
    if (!former) return;
    // Somebody may still hold it when its hero leads the next battle.
    former->possessUnit({});
    // Otherwise a copy held elsewhere would go on sending requests beside the next controller's,
    // two for one press.
    former->_ultimateInput = {};
}

Ref<CharacterUnit> DungeonPlayerController::currentCharacter() const {
    return dynamic_cast<CharacterUnit*>(currentUnits().orNull());
}

Vec2 DungeonPlayerController::getMovementInput() const {
    return InputSystemManager::instance().getMovementInput();
}

void DungeonPlayerController::handlePlayerDeath(Ref<CharacterUnit> player, Ref<Unit> causer) {
    auto pinned = current();  // a listener may end the battle
    playerCharacterDeathEvent.fire(player, causer);
}

}
