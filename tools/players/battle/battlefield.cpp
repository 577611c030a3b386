/*
 * Builds a battle from records of heroes and gear, runs it frame by frame and takes it down again,
 * so that another can follow in the same process. The constructor loads what it needs, seeds the
 * luck, creates the world and the team, and enables the clock last. From then on FieldDriver
 * updates the unit systems in each engine frame, and frames() and pass() make those frames happen.
 * The managers, the clock and the stick are shared by the whole process, so the destructor has to
 * reset them.
 */
#include "players/battle/battlefield.h"

#include "battle/battlescoped.h"
#include "battle/effects/damagepopupevent.h"
#include "battle/effects/vfxmanager.h"
#include "battle/entities/unitentitymanager.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/projectiles/actioneventhandler.h"
#include "battle/systems/unitsystemmanager.h"
#include "battle/team/characterfactory.h"
#include "battle/team/membercharactersystem.h"
#include "client/packages.h"
#include "data/table/configdataloader.h"
#include "flow/input/inputsystemmanager.h"
#include "mainbase/save/playerdatagateway.h"
#include "platform/audio/engineaudiosystem.h"
#include "runtime/input/input.h"
#include "runtime/random.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

namespace Tavik {

namespace {

// What the battle's states and its controller do in the game.
struct FieldDriver : SceneComponent {
    static constexpr auto FRAME_ROW = BattleRow::StateMachine;
    Ref<Transform> camera, lead;

    // While the clock is disabled the systems stand still, even if the engine runs frames.
    void onFrame() override {
        if (DungeonTime::enabled()) UnitSystemManager::instance().update(DungeonTime::deltaTime());
    }
    // Done late in the frame, after onFrame has moved the units, so that the camera does not trail
    // the lead by a frame.
    void onLateFrame() override { camera->setAt(lead->at()); }
};

void loadTables() {
    OrderedMap<ConfigDataType, Ptr<IConfigInfoSource>> sources;
    sources.add(ConfigDataType::Byte,
                makePtr<ByteConfigInfoSource>(folderContent(ByteConfigDataHelper::defaultByteRoot()),
                                              makePtr<BinaryRecordSerializer>()));
    runtime::LogCapture quiet;  // it tells of each table that is meant to be empty
    ConfigDataLoader::instance().loadConfigInfo(sources).value();
}

// Runs engine frames of no length until the load is done, so it gets on while no time passes.
// value() then brings a failure to light.
template <class T> void await(const Future<T>& load) {
    while (!load.isCompleted()) runtime::Runtime::step(0);
    load.value();
}

}

// The first text is made from the card's id, as in "own character_24", so two heroes of one card
// get the same.
CharacterRecord Battlefield::hero(const std::string& cardId, int level, int grade) {
    return {"own " + cardId, cardId, 0, level, grade};
}

void Battlefield::loadGame() {
    static bool isLoaded = false;
    if (std::exchange(isLoaded, true)) return;
    registerGame();
    AssetManager::initialize();
    loadTables();
    PlayerDataGateway::getOrCreateInstance();
}

void Battlefield::loadSounds() {
    auto audio = EngineAudioSystem::createTemplateFuture("AudioSystem");
    await(audio);
    TavikAudio::initialize(audio.value(), {});
    ViewAudio::setAudioManager(audio.value());
}

Battlefield::Battlefield(const Setup& setup) {
    loadGame();
    await(CharacterFactory::preloadSupportTemplateBase());
    await(CharacterFactory::preloadCharacter(setup.lead.cardId));
    for (auto& support : setup.supports) {
        auto load = CharacterFactory::preloadCharacter(support.cardId);
        while (!load.isCompleted()) runtime::Runtime::step(0);  // one that fails is left out of the team
    }

    // Seeded after the loads, whose number of frames may vary, so that nothing drawn meanwhile
    // shifts the luck of the battle.
    Random::seed(setup.seed);
    DungeonTime::beginBattle();
    DamagePopUpEvent::instance().initialize();
    ActionEventHandler::setActiveHandler(makePtr<GloamrunActionEventHandler>());
    world = UnitWorld::create();
    UnitSystemManager::instance().initialize(world);
    UnitEntityManager::initialize();

    _root = runtime::createObject("battlefield");
    camera = runtime::createObject("camera").add<Camera>();
    camera->orthographicSize = CAMERA_SIZE;
    camera->backgroundColor = {0.17f, 0.29f, 0.2f, 1};
    // The team comes before the driver and the start of the systems, because lead() reads it.
    buildTeam(setup);
    auto& driver = _root->add<FieldDriver>();
    driver.camera = camera->transform();
    driver.lead = lead().transform();

    UnitSystemManager::instance().start();
    CharacterFactory::setupMainCharacter(team->leadCharacter);
    InputSystemManager::instance().setInputSystemState(InputSystemState::Dungeon);
    DungeonTime::enable();
}

void Battlefield::buildTeam(const Setup& setup) {
    team = CharacterFactory::createTeam(setup.lead, setup.supports, setup.gear, world);
    // The team has to exist first: createMainCharacter works on it and fills main, which
    // setMainCharacter then enters as the lead. Only after that can lead() be handed to the
    // controller.
    UnitTeam::CharacterInstance main;
    CharacterFactory::createMainCharacter(setup.lead, setup.gear, *team, {}, world, _root->transform(), main);
    team->setMainCharacter(main);
    MemberCharacterSystem::Request::initMemberCharacters(world, setup.supports, *team);
    DungeonPlayerController::create()->possessUnit(lead());
}

Battlefield::~Battlefield() {
    // The stick outlives the battle, and a push left on it would steer the next lead.
    steer({});
    InputSystemManager::instance().setInputSystemState(InputSystemState::None);
    // The systems and the clock stop before the team and the world go, so that nothing updates
    // units that are being taken away.
    UnitSystemManager::instance().stop();
    DungeonTime::disable();
    team->clear();
    world.destroy();
    DungeonPlayerController::destroy();
    DungeonEventSystem::instance()->release();
    UnitSystemManager::instance().clear();
    BattleScope::end();
    destroy(VFXmanager::instance().object());  // or its sparks drift into the next battle
    destroy(_root);
    destroy(camera->object());
    // One more frame, of no length, after the objects have been given up and before another battle
    // can begin.
    runtime::Runtime::step(0);
}

CharacterUnit& Battlefield::lead() const { return static_cast<CharacterUnit&>(*team->leadCharacter.unit); }

void Battlefield::steer(Vec2 direction) { runtime::Input::set("<Gamepad>/leftStick", direction); }

UnitTeam::CharacterInstance Battlefield::callInSupport() {
    // At least one support must be waiting. It is kept as a copy, since the calls below work on
    // the same team.
    UnitTeam::CharacterInstance support = team->pendingCharacter()[0];
    MemberCharacterSystem::Request::enqueueMemberCharacterToSetUp(world, *team, support);
    MemberCharacterSystem::Request::setUpQueuedMembers(world, *team);
    return support;
}

void Battlefield::setWeaponLevel(UnitEntity hero, int level) {
    auto& equipment = hero.getRef<CharacterEquipmentComponentData>();
    // Changes a clone and hands it over as a request, so the weapon in use is not altered under
    // the running battle. The hero must have his main weapon already, which takes the first frame.
    auto weapon = equipment.getMainWeapon()->Clone();
    level == EVO_LEVEL ? weapon->setToEvo(0) : weapon->setLevel(level);
    CharacterEquipmentImpl::requestUpdateEquipmentState(equipment, weapon);
}

void Battlefield::setSupplyLevel(const std::string& supplyId, int level) {
    auto supply = makePtr<CharacterEquipmentState>(EquipmentType::Supply, supplyId, level, -1);
    // Team and heroes each keep their own equipment, so both are told. Supports that still wait
    // are not among the active heroes.
    CharacterEquipmentImpl::requestUpdateEquipmentState(*team->teamEquipment, supply);
    for (auto& hero : team->activeCharacters())
        CharacterEquipmentImpl::requestUpdateEquipmentState(
            hero.entity.getRef<CharacterEquipmentComponentData>(), supply);
}

void Battlefield::frames(int count) { runtime::Runtime::steps(count, FRAME); }

void Battlefield::pass(float seconds) { frames(int(std::lround(seconds / FRAME))); }

void Battlefield::layGround() {
    // As a child of the camera the ground moves along with it and so stays in view wherever the
    // lead goes.
    runtime::instantiate(*Assets::get<SceneObject>("Templates/Dungeon/OrchardGround"))
        .setParent(&camera->object());
}

}
