/*
 * Drives the debug page as a player would, by typing, choosing and tapping, and then checks in the
 * game's services that heroes, gear, currencies and progress really changed. The fixture starts a
 * game and walks through the settings to the page, so each test begins there. Faulty input is
 * tried next to good input, to show that it changes nothing.
 */
#include <gmock/gmock.h>

#include "data/roster/characters/charactercardinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/game.h"
#include "screens/debug/debugstate.h"

namespace Tavik {

using testing::HasSubstr;

struct DebugPage : testing::Test {
    static constexpr auto PAGE = "DebugPage", MESSAGES = "CompactMessagePopup";
    Game game;

    DebugPage() {
        game.start();
        open();
    }
    // Needs the home page in front, since the way leads from its menu through the settings popup.
    // It can be walked again after going back home.
    void open() {
        game.tap("HomePage", "menuButton");
        game.tap("HomePage", "settingPopupButton");
        game.tap("SettingPopupUI", "UIE_Button_Debug/button");
        game.waitForPage(GameStateID::UI_Main_Debug);
    }
    // Both give the service's own list by reference, so a size read after a tap already counts
    // what the tap granted.
    static auto& heroes() { return MainBaseServices::dormitory().getAllDormmates(); }
    static auto& gear() { return MainBaseServices::armoury().getAllGears(); }
};

TEST_F(DebugPage, GrantsHeroesAtTheLevelThatTheirGradeAllows) {
    int before = heroes().size();
    // Moves the slider to its far end, which means level 10 for the grade that is set at first.
    game.slide(PAGE, "levelSlider", 1);
    EXPECT_EQ(game.text(PAGE, "characterLevel"), "Lv 10");
    // The line break ends the input. The slider stays at its end while the grade rises to 41, so
    // the heroes granted below arrive at level 50 instead of 10.
    game.type(PAGE, "characterGradeInput", "41\n");
    game.choose(PAGE, "characterDropdown/choice", "character_24");
    EXPECT_THAT(game.text(PAGE, "playerStatLabel"), HasSubstr("Ember"));
    game.type(PAGE, "characterAmountInput", "3\n");
    game.tap(PAGE, "characterDropdown/functionButton");

    // An assertion that stops the test, because the next lines index the new heroes: they stand at
    // the end of the list, from `before` to `before + 2`.
    ASSERT_EQ(heroes().size(), before + 3);
    EXPECT_THAT(heroes()[before + 2].toText(), HasSubstr("[G41] character_24 (lv.50)"));
    EXPECT_NEAR(heroes()[before].getTime, heroes()[0].getTime, 60);  // in one unit, or sorting by it is wrong

    game.tap(PAGE, "generateAllCharacterRecordButton");
    // The button grants ten heroes for each character card there is, on top of the three from
    // before.
    EXPECT_EQ(heroes().size(), before + 3 + 10 * CharacterCardInfo::manager().count());
}

TEST_F(DebugPage, GrantsGearAndCurrenciesAlsoAtASecondVisit) {
    // Leaves the page and comes back. If the first visit's listeners were still at work, one tap
    // would grant two pieces of gear and the size check below would fail.
    game.openPage("Home");
    open();
    int before = gear().size();
    game.tap(PAGE, "gearDropdown_4/functionButton");  // nothing is chosen
    game.choose(PAGE, "gearGradeDropdown", "30");
    game.choose(PAGE, "gearDropdown_4/choice",
                GearInfo::manager().gearIdByType.find(GearType::Shoes)->back());
    // The earlier tap without a choice granted nothing, so this one brings the list to exactly one
    // more than before.
    game.tap(PAGE, "gearDropdown_4/functionButton");
    ASSERT_EQ(gear().size(), before + 1);
    EXPECT_EQ(gear()[before].grade, 30);

    auto gems = MainBaseServices::wallet().getTotalDiamondCurrency();
    game.choose(PAGE, "currency/dropdown", "diamond");
    // Text that is not wholly a number is refused and not read as 5.
    game.type(PAGE, "currency/input", "5x\n");
    game.tap(PAGE, "currency/functionButton");
    EXPECT_THAT(game.text(MESSAGES), HasSubstr("Cannot parse 5x to int"));
    // The backspace removes the "x" and leaves the "5" that was typed before. The final balance, 5
    // higher, also shows that the refused try added nothing.
    game.type(PAGE, "currency/input", "\b\n");
    game.tap(PAGE, "currency/functionButton");
    EXPECT_THAT(game.text(MESSAGES), HasSubstr("Add Currency (diamond) x5 complete!"));
    EXPECT_EQ(MainBaseServices::wallet().getTotalDiamondCurrency(), gems + 5);
}

TEST_F(DebugPage, MovesProgressOn) {
    auto& adventure = MainBaseServices::adventure();
    game.tap(PAGE, "unlockChapterButton");  // without a number
    EXPECT_FALSE(adventure.getChapterRecord(2));
    game.type(PAGE, "clearChapterInput", "1\n");
    // Clearing chapter 1 opens chapter 2 as well, the one that the tap without a number left
    // closed.
    game.tap(PAGE, "clearChapterButton");
    EXPECT_TRUE(adventure.getChapterRecord(1).value().hasCleared);
    EXPECT_TRUE(adventure.getChapterRecord(2));
    game.tap(PAGE, "unlockAllStageButton");
    // The last stage of the last chapter stands for all of them.
    EXPECT_TRUE(adventure.getStageRecord(ChapterInfo::manager().values().back()->stages.back().stageId));
    EXPECT_TRUE(adventure.isPatrolUnlocked());

    int stamina = MainBaseServices::energy().getEnergy(EnergyService::STAMINA);
    game.tap(PAGE, "refillStaminaEnergyButton");
    // The button adds 30 to what is there; it does not stop at a maximum.
    EXPECT_EQ(MainBaseServices::energy().getEnergy(EnergyService::STAMINA), stamina + 30);

    auto& login = MainBaseServices::playerProgress().loginRecord();
    // A copy, because `login` refers to the live record that the button changes.
    LoginRecord before = login.value();
    game.tap(PAGE, "nextLoginDayButton");
    // 24 × 60 × 60 × 1000 is 86,400,000, so the last login moves back by a day in milliseconds and
    // one more. The count stays, as it is for the next login to raise it.
    EXPECT_EQ(login.value(), (LoginRecord{before.loginCount, before.lastLoginTime - 86'400'001}));
}

}
