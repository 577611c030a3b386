/*
 * Loads a run in two steps, first the dungeon's assets and then the UI panels, and leaves for
 * combat once both are there. preload starts the first step, and its success starts the second. A
 * failure of either goes through fail to onFailed, where the subclass decides what follows. Each
 * step has its own FutureControl as a member, and onExit clears both. The tutorial differs only in
 * that it builds its own parameter.
 */
#include "run/flow/preloadstates.h"

#include "core/time/routineexecutor.h"
#include "data/battle/stages/dungeoninfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/roster/characters/tutorialcharacters.h"
#include "gameui/loading/loadingui.h"
#include "mainbase/services/mainbaseservices.h"
#include "platform/assets/assetmanager.h"
#include "platform/audio/audio.h"
#include "run/dungeonscenemanager.h"
#include "run/flow/dungeonflowstate.h"
#include "ui/text/fontchanger.h"
#include "ui/text/fontmanager.h"
#include "ui/text/languagemanager.h"
#include "ui/view/scope.h"

namespace Tavik {

// The routine is called again frame after frame, and next, kept inside the mutable lambda,
// remembers how far it has come. Three panels take three frames, and the fourth call resolves the
// future. An empty list resolves at the first call.
static Future<bool> bindOneAFrame(const List<LoadedPanel>& panels) {
    Promise<bool> allBound;
    RoutineExecutor::instance()->execute([=, next = std::size_t(0)]() mutable {
        if (next == panels.size()) {
            LogUtil::log("setAllMap : <color=yellow>completed</color>");
            allBound.resolve(true);
            return Wait::done();
        }
        const LoadedPanel& loaded = panels[next++];
        LogUtil::log(formatText("setAllMap : {0}", typeName(typeid(*loaded.panel))));
        if (loaded.scope) loaded.bind();  // a restart may have taken it away meanwhile
        return Wait::nextFrame();
    });
    return allBound.future();
}

Future<std::any> DungeonPreloadState::preloadAssets(const DungeonPrepareParam& param) {
    // stageId is copied out of param, because the callback may run after the caller's reference
    // has gone.
    return DungeonSceneManager::instance()->preloadDungeon(param).flatmap([stageId = param.stageId](auto&) {
        auto& dungeon = *DungeonInfo::manager().get(StageInfo::manager().get(stageId)->mapId);
        return futures::asAny(AssetManager::loadTemplateAsync(dungeon.terrainBackGround));
    });
}

Future<bool> DungeonPreloadState::preloadUIPanel() {
    return UIPanelElementManager::preloadUIPanelElementByGroup(BATTLE_PANELS).flatmap(bindOneAFrame);
}

// When the stage has no row, param is left as it was.
bool DungeonPreloadState::trySetInfoToParam(DungeonPrepareParam& param) {
    Info<StageInfo> stage;
    if (!StageInfo::manager().tryGetValue(param.stageId, stage)) return false;
    param.dungeonId = stage->mapId;
    return true;
}

void DungeonPreloadState::preload(Ptr<DungeonPrepareParam> param) {
    _param = std::move(param);
    ViewAudio::play("BGM", "dungeon");
    auto assets = preloadAssets(*_param);
    // Assets that are there already need no loading screen. The screen is handed the assets'
    // future only, since the panels are not yet being loaded here.
    if (!assets.isCompleted()) LoadingUI::instance().showWith("Loading_MainDungeon", assets);

    // Both steps share this handler, so a failure is logged and passed on in the same way wherever
    // it happens.
    auto onFailure = [this](const std::exception_ptr& failure) { fail(failure); };
    auto loadPanels = [=, this](const std::any&) {
        _panels.setFuture(
            preloadUIPanel(), [this](bool) { onAllLoaded(); }, onFailure);
    };
    _assets.setFuture(assets, loadPanels, onFailure);
}

void DungeonPreloadState::fail(const std::exception_ptr& failure) {
    LogUtil::logException(failure);
    onFailed();
}

void DungeonPreloadState::onAllLoaded() {
    FontManager::refreshAllFontAssetData();
    LocalizationFontChanger::instance().setLanguage(LanguageManager::currentLanguage());
    // The check also writes dungeonId into the parameter that startCombat passes on, so it has to
    // come before the change of state.
    trySetInfoToParam(*_param) ? startCombat() : goHome();
}

void DungeonPreloadState::startCombat() {
    MainBaseServices::unregisterServices();
    goToState(GameStateID::Dungeon_Combat, _param);
}

void DungeonPreloadState::goHome() {
    MainBaseServices::unregisterServices();
    tearDownRun();
    goToState(GameStateID::MainMenu);
}

void DungeonPreloadState::onExit(const GameStateID* next) {
    // Both waits are dropped before the teardown, so that a load that ends late cannot start
    // combat from a state that has been left.
    _assets.clear();
    _panels.clear();
    tearDownRunUnlessKeptFor(next);
}

void TutorialDungeonPreloadState::onEnter() {
    using namespace GameConfig::Tutorial;
    auto param = makePtr<DungeonPrepareParam>();
    param->stageId = STAGE_ID;
    param->mainCharacter = DungeonMainCharacterRec();
    param->supportCharacters = {DungeonSupCharacterRec_1(), DungeonSupCharacterRec_2()};
    param->dungeonLevelUpSkillRerollCount = 0;
    preload(param);
}

}
