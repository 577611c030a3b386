/*
 * Walks a player through the main menu by taps and Escape. makeMenuRound runs its stops in a fixed
 * order: looks at pages and popups come first, then buying, drawing and merging. Most looks go
 * through peek, which ends on the panel it started from, so that the next tap finds its button.
 * The merge stops go round shop, gacha page and bag until some cards fit together, and throw if
 * that takes too long.
 */
#include "players/journey/menuround.h"

#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace {

constexpr auto HOME = "HomePage", SHOP = "ShopPage", GACHA = "GachaPage", BAG = "DormmatePage",
               QUESTION = "ConfirmPopupUI", REWARDS = "RewardsConfirmPopup";

// Time enough for a popup to come or go.
void waitAMoment(Game& game) { game.pass(0.6, 0.1); }

// The pause lets the popup finish coming before the key is pressed. It returns only once the panel
// is gone, so the next tap meets what lay beneath.
void escapeFrom(Game& game, Game::Name panel) {
    game.waitUntilShown(panel);
    waitAMoment(game);
    game.pressKey("escape");
    game.waitUntilGone(panel);
}

void peek(Game& game, Game::Name panel, Game::Name button, Game::Name popup) {
    game.tap(panel, button);
    escapeFrom(game, popup);
}

void watchTheDraw(Game& game) {
    constexpr auto RESULT = "GachaCharacterResultPopup";
    game.waitUntilShown(RESULT);
    for (int taps = 0; game.isShown(RESULT) || game.isShown(REWARDS); ++taps) {
        if (taps > 100) throw DriverError("The draw does not end.");
        if (game.isShown(REWARDS))
            game.takeRewards();
        else if (game.canTap(RESULT, "button_close"))
            game.tap(RESULT, "button_close");
        else
            game.tapAt({360, 120});
        // The loop's condition is read only after this pause, so a panel that follows another has
        // time to appear before the draw counts as over.
        waitAMoment(game);
    }
}

// ---- looking around

void lookAroundAtHome(Game& game) {
    constexpr std::pair<const char*, const char*> DOORS[] = {
        {"UIE_Button_Chapter", "ChapterSelectionFSPopUp"},
        {"dailyMission", "MissionUI"},
        {"newbieMission", "NewbieMissionFSPopup"},
        {"UIE_Button_talentTree", "TalentTreeFSPopup"},
        {"UIE_Button_MonthCard", "MonthCardFSPopup"},
        {"UIE_Button_DiscountShop", "DiscountShopFSPopup"},
        {"UIE_Button_LifetimePrivilege", "LifetimePrivilegePopup"}};
    for (auto [button, popup] : DOORS) peek(game, HOME, button, popup);
    peek(game, "TopBar", "energy", "RechargePopupUI");

    game.tap(HOME, "loginBonus");
    escapeFrom(game, "DailyLoginPopupUI-14Days");
    escapeFrom(game, "DailyLoginPopupUI");

    game.tap(HOME, "UIE_Button_Patrol");
    peek(game, "PatrolPopupUI", "UI_button_quick_earnings", "QuickRewardPopupUI");
    escapeFrom(game, "PatrolPopupUI");

    game.tap(HOME, "menuButton");
    peek(game, HOME, "settingPopupButton", "SettingPopupUI");

    // Places count from 0, so this is the third stage.
    game.tap(HOME, "UIE_List_StageNodes/2");  // it is locked
    game.waitUntilShown("CompactMessagePopup");
}

void lookAtTheTeam(Game& game) {
    game.openPage("Team");
    peek(game, "UITeamPage", "editTeamMemberButton", "TeamCharacterFsPopup");
    game.openPage("Inventory");
    peek(game, BAG, "characterList/content/0", "CharacterCardInfoFSPopup");
}

void lookAtTheBanners(Game& game) {
    game.openPage("Gacha");
    peek(game, GACHA, "characterGachaItemList/infoButton", "GachaDetailPopUI");
    peek(game, GACHA, "characterGachaItemList/gachaItemInfoButton", "CharacterInfoPopup");
    game.tap(GACHA, "CommonUITabBar/gear");
    peek(game, GACHA, "gearGachaView/gachaItemInfoButton", "GearInfoPreviewPopup");
    game.tap(GACHA, "CommonUITabBar/character");
    game.tap(GACHA, "adButton");
    watchTheDraw(game);
}

// ---- buying

void lookAtABundle(Game& game) {
    game.openPage("Shop");
    peek(game, SHOP, "shelves/content/0/UIE_PriceTag", "ShopProductConfirmPopupUI");
}

void buyTheLargestPackOfGems(Game& game) {
    auto gems = [] { return MainBaseServices::wallet().getTotalDiamondCurrency(); };
    auto before = gems();
    game.openPage("Shop");
    // Shelves count from 0: of five, gold is 4 and the gems are 3, which is 5 - 2. The last pack
    // on that shelf is taken as the largest.
    int shelf = game.count(SHOP, "shelves/content") - 2;  // gold comes last
    auto packs = formatText("shelves/content/{0}/UIE_ListView_ItemToSale", shelf);
    auto price = formatText("{0}/{1}/UIE_PriceTag", packs, game.count(SHOP, packs) - 1);
    game.scrollTo(SHOP, price);
    game.tap(SHOP, price);
    game.tap(QUESTION, "confirmButton");
    game.takeRewards();
    if (gems() <= before) throw DriverError("His purchase has brought no gems.");
}

// ---- drawing and merging

// Heroes and gear take the same way through other popups.
struct Collection {
    // merge and question name panels, the rest are paths inside one. tab is tapped on the gacha
    // page as well as in the bag, so it must hold for both.
    const char *tab, *drawTen, *merge, *list, *core, *question;
};
constexpr Collection HEROES{"CommonUITabBar/0", "gachaPurchaseButton_1", "CharacterMergeFSPopup",
                            "characterList",    "selectedCharacterCard", "CharacterMergeConfirmPopup"};
constexpr Collection GEAR{"CommonUITabBar/1", "gachaPruchaseButtons/1", "GearMergeFSPopup",
                          "gearList",         "selectedGearIcon",       "GearMergeConfirmPopup"};

void drawTen(Game& game, const Collection& kind) {
    game.openPage("Gacha");
    game.tap(GACHA, kind.tab);
    game.tap(GACHA, kind.drawTen);
    game.tap(QUESTION, "confirmButton");
    watchTheDraw(game);
}

// Tries each card in view as the core. What fits it then stands at the front of the list.
bool chooseWhatToMerge(Game& game, const Collection& kind) {
    constexpr int MOST_MATERIALS = 3;
    auto tapCard = [&](int place) {
        auto card = formatText("{0}/{1}", kind.list, place);
        if (game.canTap(kind.merge, card)) game.tap(kind.merge, card);
    };
    // With core 4, it taps card 4, then cards 0, 1 and 2, and asks after each of these whether the
    // merge button can be tapped. The count is read anew each turn, as choosing can change the
    // list.
    for (int core = 0; core < game.count(kind.merge, kind.list); ++core) {
        tapCard(core);
        for (int material = 0; material < MOST_MATERIALS; ++material) {
            tapCard(material);
            if (game.canTap(kind.merge, "mergeButton")) return true;
        }
        // Takes the core off again, or the next card would join this choice instead of starting
        // its own.
        if (game.canTap(kind.merge, kind.core)) game.tap(kind.merge, kind.core);
    }
    return false;
}

// Ends on the merge screen, with everything chosen.
void drawUntilSomethingFits(Game& game, const Collection& kind) {
    constexpr int MOST_DRAWS = 10;
    for (int draws = 0; draws < MOST_DRAWS; ++draws) {
        // Buying before each draw keeps the turns from depending on the gems he had.
        buyTheLargestPackOfGems(game);
        drawTen(game, kind);
        game.openPage("Inventory");
        game.tap(BAG, kind.tab);
        game.tap(BAG, "mergeButton");
        // Choosing passes over cards that cannot be tapped at that moment, so the screen must have
        // settled first.
        waitAMoment(game);
        if (chooseWhatToMerge(game, kind)) return;
        escapeFrom(game, kind.merge);
    }
    throw DriverError("No draw brings anything to merge.");
}

void merge(Game& game, const Collection& kind) {
    game.tap(kind.merge, "mergeButton");
    game.tap(kind.question, "confirmButton");
    game.takeRewards();
    if (game.canTap(kind.merge, kind.core)) game.tap(kind.merge, kind.core);
    escapeFrom(game, kind.merge);
}

void mergeHeroes(Game& game) {
    drawUntilSomethingFits(game, HEROES);
    peek(game, HEROES.merge, "quickMergeButton", "CharacterQuickMergePopup");
    chooseWhatToMerge(game, HEROES);  // the look has undone his choice
    merge(game, HEROES);
}

void mergeGear(Game& game) {
    drawUntilSomethingFits(game, GEAR);
    merge(game, GEAR);
    game.tap(BAG, "gearList/content/0");  // the best piece, which can be taken apart again
    // Recycling is looked at but not confirmed, so the piece stays. The info popup is still open
    // afterwards and needs its own Escape.
    peek(game, "GearInfoPopup", "recycleButton", "GearRecyclePopup");
    escapeFrom(game, "GearInfoPopup");
}

}

void escapeToTheHomePage(Game& game) {
    game.waitForPage(GameStateID::UI_Main_Home);
    // The comma makes each check wait first, so that a popup which follows another is not missed.
    // Once the battle button can be tapped, nothing covers the page. After 21 Escapes in vain it
    // gives up.
    for (int popups = 0; waitAMoment(game), !game.canTap(HOME, "UIE_Button_Battle"); ++popups) {
        if (popups > 20) throw DriverError("Escape does not close " + game.shownPanels().back());
        game.pressKey("escape");
    }
}

void makeMenuRound(Game& game) {
    // Only the first stop expects to start on the home page, so it must stay in front; the others
    // open their own pages.
    for (auto stop :
         {lookAroundAtHome, lookAtTheTeam, lookAtTheBanners, lookAtABundle, mergeHeroes, mergeGear})
        stop(game);
    game.openPage("Home");
}

}
