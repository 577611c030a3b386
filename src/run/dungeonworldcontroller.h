#pragma once
// The root of a battle's world: it owns the entities, the map and the team, and has the battle's states on
// its object. DungeonSceneManager takes one from the pool for each battle and calls it in the order in which
// things stand here. Late in each frame it moves the camera and lets the map follow the lead.
#include "battle/entities/unitworld.h"
#include "core/scenetools/recyclable.h"
#include "mainbase/adventure/dungeonprepareparam.h"
#include "run/dungeoncontext.h"
#include "run/states/dungeonstatemachine.h"

namespace Tavik {

class MonsterInstanceManager;

class DungeonWorldController final : public SimpleRecyclable, public IDungeonContext {
public:
    static constexpr auto FRAME_ROW = BattleRow::Camera;

    Ref<DungeonStateMachine> dungeonStateMachine;  // that of its object, unless the file names one
    void fields(FieldList& f);
    void onCreated() override;
    void onLateFrame() override;
    void onDestroyed() override;

    void initializeDungeon(Ptr<IStage> stage, const DungeonInfo& dungeonInfo);
    // The lead stands in the middle of the first chunk; the supports wait to be called in.
    void initializeCharacterTeam(const CharacterRecord& mcRec, const List<CharacterRecord>& supportRecs,
                                 const List<GearRecord>& gearRecs);
    static Ptr<UnitTeam> createUnitTeam(UnitWorld world, const CharacterRecord& mcRec,
                                        const List<CharacterRecord>& supportRecs,
                                        const List<GearRecord>& gearRecs);
    void setMainCamera();

    // These three also tell the bus.
    void startDungeon(const DungeonPrepareParam& dungeonPrepareParam);
    void pauseDungeon();
    void stopDungeon(const Ptr<DungeonResult>& dungeonResult);
    void setTimeScale(float timeScale);

    void clearCharacterTeam();
    void clear() override;

    UnitWorld unitWorld;
    Ref<MonsterInstanceManager> monsterManager;
    auto& beforeStateChangeFromTo() const { return dungeonStateMachine->onBeforeStateChangeFromTo(); }
    auto& afterStateChangeFromTo() const { return dungeonStateMachine->onAfterStateChangeFromTo(); }

    Ref<DungeonCameraController> mainCamera() const override { return _mainCamera; }
    Ptr<DungeonWorldInstance> worldInstance() const override { return _worldInstance; }
    Ptr<IStage> stage() const override { return _stage; }
    UnitEntity characterEntity() const override;
    Ref<CharacterUnit> characterUnit() const override;
    Ptr<UnitTeam> characterTeam() const override { return _characterTeam; }
    Vec2 viewCorner() const override;

private:
    Ref<DungeonCameraController> _mainCamera;
    Ptr<DungeonWorldInstance> _worldInstance;
    Ptr<IStage> _stage;
    Ptr<UnitTeam> _characterTeam;
};

}
