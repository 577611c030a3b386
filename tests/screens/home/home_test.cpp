#include <gmock/gmock.h>

#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/missionservice.h"
#include "players/game.h"
#include "players/riches.h"
#include "screens/home/homestate.h"

namespace Tavik {

using testing::ElementsAre;

struct Home : testing::Test {
    static constexpr auto PAGE = "HomePage", PICKER = "ChapterSelectionFSPopUp",
                          MESSAGES = "CompactMessagePopup";
    Game game;
    Home() { game.start(); }

    void comeBack() {
        MainBaseUIRouter::route(GameStateID::UI_Main_Debug);
        game.waitForPage(GameStateID::UI_Main_Debug);
        game.openPage("Home");
    }
    static std::string chosenStage() {
        return MainBaseServices::adventure().getRecentAdventureInfo().stageId;
    }
};

TEST_F(Home, ShowsANewPlayerTheFirstStageAndRefusesTheOthers) {
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterHeader"), "The Old Orchard");
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Not tried yet");
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), "chapter_1");
    EXPECT_FALSE(game.isShown(PAGE, "UIE_Button_Patrol"));
    EXPECT_TRUE(MainMenuHomeUIState::instance().panel().battleStartButtonRect);

    game.tap(PAGE, "UIE_List_StageNodes/=2");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_StageLocked"}.localized());
    EXPECT_EQ(chosenStage(), "stage_1");
}

TEST_F(Home, TellsHowFarThePlayerHasComeOnAStage) {
    StagePlayRecord record("stage_1");
    record.totalPlayCount = 1;
    record.bestResult.surviveTime = 125.7f;
    playerSave().adventure->setStageRecord(record, true);
    comeBack();
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Best time 2:05");

    Riches::everything();
    playerSave().adventure->setSelectedChapter(1, true);
    playerSave().adventure->setSelectedStage("stage_1", true);
    comeBack();
    game.tap(PAGE, "UIE_List_StageNodes/=3");
    EXPECT_EQ(game.text(PAGE, "UIE_Text_ChapterClearDesc"), "Cleared");
    EXPECT_EQ(chosenStage(), "stage_3");
    EXPECT_TRUE(game.isShown(PAGE, "UIE_Button_Patrol"));
    EXPECT_TRUE(game.isShown(PAGE, "UIE_Button_talentTree/dotIconRed"));
}

TEST_F(Home, ALockedChapterCannotBePicked) {
    game.tap(PAGE, "UIE_Button_Chapter");
    EXPECT_FALSE(game.isShown(PAGE));
    game.tap(PICKER, "UIE_Button_NextChapter");
    game.tap(PICKER, "UIE_Button_NextChapter");  // there is no third
    EXPECT_EQ(game.text(PICKER, "UIE_Text_LockStatement"), "Clear chapter 1 first");
    EXPECT_FALSE(game.isShown(PICKER, "UIE_Button_SelectStage"));
    game.tap(PICKER, "UIE_Button_EventMissionMode");
    EXPECT_EQ(game.text(MESSAGES), "Event Mode is not available yet");

    game.pressKey("escape");
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), "chapter_1");
    EXPECT_TRUE(PopupPanelElement::popupUIStack().empty());
}

TEST_F(Home, APickedChapterBeginsAtItsFirstStageAndIsRemembered) {
    Cheats::unlockChapter(2);
    game.tap(PAGE, "UIE_Button_Chapter");
    game.swipe(PICKER, "UIE_ListView_ChapterCardList", {-200, 0});
    game.tap(PICKER, "UIE_Button_DifficultySwitch");
    EXPECT_EQ(game.text(PICKER, "UIE_Button_DifficultySwitch"), "Switch to Normal");
    game.tap(PICKER, "UIE_Button_SelectStage");
    EXPECT_TRUE(game.isShown(PAGE, "UIE_List_StageNodes/0/Selected_Hard"));
    EXPECT_EQ(chosenStage(), "stage_4");

    comeBack();
    EXPECT_EQ(game.sprite(PAGE, "UIE_Button_Chapter"), "chapter_2");
    game.tap(PAGE, "UIE_Button_Chapter");
    game.pass(0.5);
    EXPECT_NEAR(game.rect(PICKER, "UIE_ListView_ChapterCardList/content/1").center().x, 360, 2);
}

TEST_F(Home, ARunNeedsFiveStamina) {
    auto& energy = MainBaseServices::energy();
    energy.useEnergy(EnergyService::STAMINA, energy.getEnergy(EnergyService::STAMINA) - 4);
    game.tap(PAGE, "UIE_Button_Battle");
    EXPECT_EQ(game.text(MESSAGES), LocalizationKey{"msg_OutOfStamina"}.localized());
    EXPECT_EQ(energy.getEnergy(EnergyService::STAMINA), 4);
    EXPECT_TRUE(game.isShown(PAGE));
}

TEST_F(Home, TheFirstDaysEndWithTheTwelfth) {
    game.passDays(11);
    comeBack();
    EXPECT_TRUE(game.isShown(PAGE, "newbieMission"));
    game.passDays(1);
    comeBack();
    EXPECT_FALSE(game.isShown(PAGE, "newbieMission"));
}

}
