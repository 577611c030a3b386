/*
 * Holds the parts of one battle and carries them from building through running to clearing.
 * initializeDungeon makes the entity world and the map, and initializeCharacterTeam needs both, to
 * create the lead and to place him. startDungeon then switches on the state machine, and
 * onLateFrame passes the lead's position on to camera and map. clear takes the parts down again so
 * that the object can go back to its pool.
 */
#include "run/dungeonworldcontroller.h"

#include "battle/clock/dungeontime.h"
#include "battle/effects/areaindicator.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/projectiles/actioneventhandler.h"
#include "battle/space/fieldofview.h"
#include "battle/team/characterfactory.h"
#include "battle/team/characterunit.h"
#include "battle/team/membercharactersystem.h"
#include "run/dungeoncameracontroller.h"
#include "runtime/draw/camera.h"
#include "runtime/scene.h"

namespace Tavik {

// It must outlast this world: in the pool it would stand still, and with it the monsters of the next battle.
static Ref<MonsterInstanceManager> monsterManagerOfTheScene() {
    if (auto manager = MonsterInstanceManager::instance()) return manager;
    return runtime::createObject("Monsters").add<MonsterInstanceManager>();
}

void DungeonWorldController::fields(FieldList& f) {
    SimpleRecyclable::fields(f);
    f("dungeonStateMachine", dungeonStateMachine);
}

void DungeonWorldController::onCreated() {
    if (!dungeonStateMachine) dungeonStateMachine = object().get<DungeonStateMachine>();
    // The machine stays off from here until startDungeon, and again after clear, so a world that
    // waits in the pool runs no states.
    dungeonStateMachine->setEnabled(false);
    ActionEventHandler::setActiveHandler(makePtr<GloamrunActionEventHandler>());
    setMainCamera();
}

// With its scene, in the middle of a battle: what is no part of the scene must go as well.
void DungeonWorldController::onDestroyed() {
    // initializeDungeon sets `_stage` first and clear drops it last, so a world that was already
    // cleared is not cleared again.
    if (_stage) clear();
}

// ---- building

void DungeonWorldController::initializeDungeon(Ptr<IStage> stage, const DungeonInfo& dungeonInfo) {
    _stage = std::move(stage);
    monsterManager = monsterManagerOfTheScene();
    // A map left from an earlier build is emptied and used again; after clear there is none, and a
    // new one is made with this world as its context.
    if (_worldInstance)
        _worldInstance->clear();
    else
        _worldInstance = makePtr<DungeonWorldInstance>(*this);
    DungeonTime::beginBattle();
    // An entity world that is still valid goes first, so the entities of two battles do not mix.
    if (unitWorld.isValid()) unitWorld.destroy();
    unitWorld = UnitWorld::create();
    _worldInstance->initialize(dungeonInfo, object());
    dungeonStateMachine->initialize(*this);
}

void DungeonWorldController::initializeCharacterTeam(const CharacterRecord& mcRec,
                                                     const List<CharacterRecord>& supportRecs,
                                                     const List<GearRecord>& gearRecs) {
    clearCharacterTeam();
    _characterTeam = createUnitTeam(unitWorld, mcRec, supportRecs, gearRecs);
    // Half the grid size on each axis: with a size of 20 by 12 the lead starts at (10, 6).
    Vec2 start = _worldInstance->chunksGridQuadTree().gridSize() / 2;
    UnitTeam::CharacterInstance lead;
    CharacterFactory::createMainCharacter(mcRec, gearRecs, *_characterTeam, start, unitWorld, transform(),
                                          lead);
    // The lead comes back through the out parameter. If his record is not valid, the team gets
    // neither lead nor supports, and the states are sent towards GameOver.
    if (!lead.record.isValid()) return stopDungeon(nullptr);
    _characterTeam->setMainCharacter(lead);
    MemberCharacterSystem::Request::initMemberCharacters(unitWorld, supportRecs, *_characterTeam);
}

Ptr<UnitTeam> DungeonWorldController::createUnitTeam(UnitWorld world, const CharacterRecord& mcRec,
                                                     const List<CharacterRecord>& supportRecs,
                                                     const List<GearRecord>& gearRecs) {
    return CharacterFactory::createTeam(mcRec, supportRecs, gearRecs, world);
}

// Leaves `_mainCamera` as none when the scene has no main camera; onLateFrame and clear check for
// that.
void DungeonWorldController::setMainCamera() {
    auto camera = Camera::main();
    _mainCamera = camera ? camera->object().get<DungeonCameraController>() : nullptr;
}

// ---- running

void DungeonWorldController::startDungeon(const DungeonPrepareParam&) {
    // The lead is set up and made the monsters' target before the first state runs. Start is
    // dispatched last, so its listeners find the machine going.
    CharacterFactory::setupMainCharacter(_characterTeam->leadCharacter);
    monsterManager->setTarget(characterUnit());
    dungeonStateMachine->setEnabled(true);
    dungeonStateMachine->start();
    DungeonEventSystem::instance()->dispatchDungeonEvent(DungeonEvent::Key::Start, this);
}

void DungeonWorldController::pauseDungeon() {
    dungeonStateMachine->tryGoToState(DungeonStateID::Paused);
    DungeonEventSystem::instance()->dispatchDungeonEvent(DungeonEvent::Key::Pause, this);
}

// GameOver is asked for before the machine is paused, so that it comes to rest there. The result
// is not read here; it reaches its listeners through the manager's dungeonEnded.
void DungeonWorldController::stopDungeon(const Ptr<DungeonResult>&) {
    dungeonStateMachine->tryGoToState(DungeonStateID::GameOver);
    dungeonStateMachine->pause();
    DungeonEventSystem::instance()->dispatchDungeonEvent(DungeonEvent::Key::End, this);
}

void DungeonWorldController::setTimeScale(float timeScale) { DungeonTime::setTimeScale(timeScale); }

void DungeonWorldController::onLateFrame() {
    auto lead = characterUnit();
    // One of these is none while the world waits in the pool, before the team is there, or in a
    // scene without a camera.
    if (!lead || !_worldInstance || !_mainCamera) return;
    auto chunk =
        _worldInstance->chunksGridQuadTree().getChunkPositionFromWorldPosition(lead->position().xy());
    // The camera goes first, so the map is given the view size as it stands after this frame's
    // update. Both work from the same chunk position.
    _mainCamera->updateCamera(chunk);
    _worldInstance->updatePlayerEnterOtherChunk(chunk, _mainCamera->viewSize);
}

UnitEntity DungeonWorldController::characterEntity() const {
    return _characterTeam ? _characterTeam->leadCharacter.entity : UnitEntity();
}

Ref<CharacterUnit> DungeonWorldController::characterUnit() const {
    if (!_characterTeam) return {};
    // A unit that is gone gives a null pointer, which the cast passes through; a unit of another
    // type gives none as well.
    return dynamic_cast<CharacterUnit*>(_characterTeam->leadCharacter.unit.orNull());
}

// Needs a camera, unlike onLateFrame, which does without.
Vec2 DungeonWorldController::viewCorner() const { return seenField(*_mainCamera->cameraObject()).min(); }

// ---- ending

void DungeonWorldController::clearCharacterTeam() {
    // The team is emptied but not dropped; the next initializeCharacterTeam replaces it.
    if (_characterTeam) _characterTeam->clear();
}

void DungeonWorldController::clear() {
    if (_mainCamera && _stage) _mainCamera->unloadCamera();  // before the lead on whom it rides
    clearCharacterTeam();
    // The manager lives on in the scene, so its monsters and its knock-back are reset here, or the
    // next battle would inherit them. The exchange lets a second clear skip this part.
    if (auto monsters = std::exchange(monsterManager, nullptr)) {
        monsters->clearAll();
        monsters->setKnockBackAllEnemy(0);
        AreaIndicator::recycleAll();
    }
    if (dungeonStateMachine) {
        dungeonStateMachine->clear();
        dungeonStateMachine->setEnabled(false);
    }
    if (auto map = std::exchange(_worldInstance, nullptr)) map->clear();
    // After team, monsters, states and map, so that whatever they still do to their entities while
    // being cleared finds the entity world there.
    if (unitWorld.isValid()) unitWorld.destroy();
    _stage = nullptr;
}

}
