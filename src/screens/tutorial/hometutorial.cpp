/*
 * Sets up the home page and steers the player by his recorded progress. A showing fills in the
 * team and the first chapter, then takes the first of three steps that is still undone, blocks the
 * pages that do not serve it and lights the button that does. checkTutorial holds while a step is
 * undone, so the order of the branches is the order of the lessons. The battle button ends the
 * tutorial through goToDungeon.
 */
#include "screens/tutorial/hometutorial.h"

#include "data/battle/stages/chapterinfo.h"
#include "data/roster/characters/tutorialcharacters.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/team/playerteamservice.h"
#include "screens/bars/navigationbar.h"

namespace Tavik {

constexpr int FIRST_CHAPTER = 1;

// As in the first run, until he has called his second friend and taken her into the team.
static List<CharacterRecord> companions() {
    if (MainBaseServices::playerProgress().checkTutorial(TutorialStep::T400_FirstMergeCharacter))
        return {GameConfig::Tutorial::DungeonSupCharacterRec_1()};
    return MainBaseServices::playerTeam().getSupportCharacters();
}

void MainMenuHomeUITutorialState::pageUIOnPanelShowing(MainMenuHomePageUI& page, const Ptr<StateParam>&) {
    onCharacterChanged(MainBaseServices::playerTeam().getMainCharacter());
    page.setSupportCharacters(companions());
    auto& bar = TutorialGuide::showBar(ID);
    setUpTutorChapterDisplay(page);
    page.waiveBattlePrice();

    auto& progress = MainBaseServices::playerProgress();
    auto *gacha = &GameStateID::UI_Main_Gacha_Tutorial, *team = &GameStateID::UI_Main_Team_Tutorial;
    if (progress.checkTutorial(TutorialStep::T200_FirstGacha)) {
        // Of the three tutorial pages only the draw is left open here; the next branch leaves only
        // the team open.
        blockStateIds = {&ID, team};
        _guide.pointAt([&bar] { return bar.gachaButton().rectHandle; });
    } else if (progress.checkTutorial(TutorialStep::T400_FirstMergeCharacter)) {
        blockStateIds = {&ID, gacha};
        _guide.pointAt([&bar] { return bar.teamButton().rectHandle; });
    } else if (progress.checkTutorial(TutorialStep::T500_SecondBattle)) {
        blockStateIds = {&ID, team, gacha};
        // The button gets its action when the spotlight lands on it, not before.
        _guide.pointAt([&page] { return page.battleStartButtonRect; },
                       [&page] { page.setBattleStartButtonCallback([] { goToDungeon(); }); });
    }
}

void MainMenuHomeUITutorialState::pageUIOnPanelHiding(MainMenuHomePageUI&) {
    _guide.stepAside();
    TutorialGuide::hideBar();
}

void MainMenuHomeUITutorialState::setUpTutorChapterDisplay(MainMenuHomePageUI& page) {
    Info<ChapterInfo> chapter;
    // Without the chapter's data the group is left as it was and the showing goes on.
    if (!ChapterInfo::manager().tryGetValue(FIRST_CHAPTER, chapter))
        return LogUtil::logError(formatText("TUTOR_ChapterInfo {0} not found", FIRST_CHAPTER));
    page.UIE_ChapterGroup.setChapterGroupDisplay(
        {.chapterName = chapter->nameLocalizationKey.localized(),
         .chapterCoverName = chapter->coverPath,
         .chapterDesc = chapter->descLocalizationKey.localized(),
         .difficulty = DifficultyMode::Normal,
         .stages = ChapterDisplayUtil::toStageDisplay(chapter->stages)});
    page.UIE_ChapterGroup.setStageSelectedState(0);
    page.UIE_ChapterGroup.setStageRecordDesc(LocalizationKey{"ui_stage_record_none"}.localized());
}

void MainMenuHomeUITutorialState::goToDungeon() {
    auto& progress = MainBaseServices::playerProgress();
    if (!progress.checkTutorial(TutorialStep::T500_SecondBattle)) return;  // a second tap
    // Recorded before the stage is entered: this is what makes the check above turn a second tap
    // away.
    progress.setTutorialStep(TutorialStep::T500_SecondBattle, /*force=*/false, /*sendAnalytics=*/true);
    // Chapter and difficulty match what setUpTutorChapterDisplay shows; change them together.
    DungeonService::goToDungeon(FIRST_CHAPTER, "stage_1", DifficultyMode::Normal, MissionMode::Main);
    progress.setTutorialStep(TutorialStep::T9999_End, /*force=*/false, /*sendAnalytics=*/true);
}

}
