#pragma once
// The one door to a battle. It stays in the scene "Dungeon" for the whole run.
//
//   preloadDungeon   behind the loading screen
//   initialize       builds the battle and starts it
//   stopDungeon      comes by itself with the result, and tells `dungeonEnded`; all stays to be looked at
//   destroyDungeon   on the way home, or at any other moment
#include <any>

#include "core/futures/future.h"
#include "core/names.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "reactive/event.h"
#include "runtime/component.h"

namespace Tavik {

namespace Gloamrun::Player {
class DungeonPlayerController;
}
class BossFightController;
class DungeonWorldController;
class Stage;
struct DungeonResult;

class DungeonSceneManager final : public SceneComponent {
public:
    // That of the scene, or none. A second one destroys its object.
    static Ref<DungeonSceneManager> instance();

    Ref<SceneObject> debugObject;  // is switched off; may be none
    void fields(FieldList& f);
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

    // The four steps below, one after the other. Fails with the reason when the tables don't have the stage,
    // its place or the lead, or when a template is missing.
    Future<std::any> preloadDungeon(const DungeonPrepareParam& param);
    using Pools = Future<List<std::any>>;
    Pools preloadDungeonAssets(const std::string& stageId);
    Pools preloadMonsterAssets(const std::string& stageId);
    Pools preloadCharactersAssets(const CharacterRecord& mainCharacter,
                                  const List<CharacterRecord>& supports);
    Pools preloadItemAssets();

    // False, with the reason in the log and nothing built, for a battle that cannot be.
    bool initialize(const DungeonPrepareParam& param);
    void startDungeon(const DungeonPrepareParam& param);
    void stopDungeon(const Ptr<DungeonResult>& result);
    // Leaves nothing of the battle, and lets the game's time run. A battle that still ran tells no result.
    void destroyDungeon();

    VoEvent<Ptr<DungeonResult>> dungeonEnded;

    // For who develops: on which second of its stage the next battle begins, and with which luck.
    struct Opening {
        float second = 0;
        std::optional<int> seed;
    } opening;

    // These are none outside of a battle; the last one throws there.
    Ptr<Stage> stage;
    Ref<DungeonWorldController> dungeonWorldController;
    Ptr<Gloamrun::Player::DungeonPlayerController> dungeonPlayerController;
    BossFightController& bossFightController() const;

private:
    void build(const DungeonPrepareParam& param);
};

}
