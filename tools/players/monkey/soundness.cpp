/*
 * Checks what must hold after the monkey's events, and throws a DriverError for the first breach.
 * The amounts are read from the save in memory, or from a second one built out of the stored text,
 * with the same check for both. The way home is tested by playing: one tap or key at a time, with
 * a look at the page before each, until the battle button can be tapped or the steps run out.
 */
#include "players/monkey/soundness.h"

#include "mainbase/account/playerprogressservice.h"
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/playersavedata.h"
#include "players/battle/runner.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"
#include "runtime/store/preferences.h"

namespace Tavik {

// ---- the save

namespace {

void checkAmount(std::int64_t amount, const char* what, const auto& key) {
    if (amount < 0) throw DriverError(formatText("The {0} {1} is at {2}.", what, key, amount));
}

// Those without a sign would have wrapped around.
void checkAmountsOf(const IPlayerSaveData& save) {
    for (auto& currency : save.wallet->currencies) checkAmount(currency.amount(), "currency", currency.key);
    for (auto& item : save.inventory->items) checkAmount(item.count, "item", item.itemId);
    for (auto& energy : save.energy->energies) checkAmount(energy.amount, "energy", energy.key);
    for (auto& hero : save.dormitory->characters()) checkAmount(hero.level, "level of", hero.key);
    for (auto& piece : save.armoury->gears) checkAmount(piece.level, "level of", piece.key);
    // The cast turns the upper half of 32 bits negative: an experience that fell one below 0 to
    // 4294967295 comes out as -1.
    checkAmount(std::int32_t(save.progress->playerExp.value()), "account's", "experience");
    checkAmount(save.shop->accumulatedPrivilegeGem, "privilege's", "hoard");
    checkAmount(save.shop->discountShop.progressQuota, "discount shop's", "quota");
    // Hundredths are compared, as the stack is a fraction: -0.01 becomes -1 and fails, while a
    // rounding error of -0.001 becomes 0 and passes.
    checkAmount(std::llround(save.adventure->patrolBlueprintStack() * 100), "patrol's", "blueprints");
    checkAmount(std::llround(save.adventure->patrolGearStack() * 100), "patrol's", "gear");
}

// Decodes the stored text, builds an entry from it and lets that write itself into a second
// document. Content that the entry does not know is absent there, and so the loss shows.
template <class Entry> void loadStored(std::string_view key, const std::function<void(const Entry&)>& check) {
    runtime::Preferences& inMemory = runtime::Preferences::get();
    // A key that is not there passes, as nothing was stored under it.
    if (!inMemory.has(key)) return;
    SaveDocument stored = SaveDocument::decode(inMemory.text(key)), rewritten;
    Entry entry(stored);
    entry.GetObjectData(rewritten);
    if (stored.losesContentIn(rewritten)) throw DriverError(formatText("Not all of {0} can be read.", key));
    check(entry);
}

}

// Passes while there is no gateway, for then there is no save in memory to look at.
void Soundness::checkAmounts() {
    if (PlayerDataGateway::instance()) checkAmountsOf(playerSave());
}

void Soundness::checkStoredSave() {
    loadStored<PlayerSaveData>(LocalPlayerDataGateway::PLAYER_KEY, checkAmountsOf);
    loadStored<DungeonSaveData>(LocalPlayerDataGateway::DUNGEON_KEY, [](auto&) {});
}

// ---- the way home

namespace {

struct WayOut {
    const char *panel, *path;
};
// Where Escape does not lead on.
constexpr WayOut WAYS_OUT[] = {{Runner::PAUSE, "exitDungeonButton"},
                               {Runner::HUD, "UIE_ListView_LevelUpRewardCard/0"},
                               {Runner::RESULT, "respawnView/gameOverButton"},
                               {Runner::RESULT, "goHomeButton"},
                               {"NavigationBar", "UIE_Button_ToSpaceShip"}};

// False means that nothing was tapped, so the caller can try the next place in the same step.
bool tryToTap(Game& game, WayOut place) {
    if (!game.canTap(place.panel, place.path)) return false;
    game.tapAt(*pointToReach(game.at(place.panel, place.path), runtime::PointerHandler::CLICK));
    return true;
}

bool isInFirstRun(Game& game) {
    return game.isIn(GameStateID::Dungeon_Combat) && !game.settings.develop &&
           MainBaseServices::playerProgress().checkTutorial(TutorialStep::T100_FirstBattle);
}

// Does one thing and returns, as the panels may differ after it. The order counts: what lies on
// top is answered first, and Escape is the last resort.
void takeStepHome(Game& game) {
    constexpr auto SPOTLIGHT = "InvertMaskPanel";
    constexpr WayOut QUESTION_ABOVE_IT{"ConfirmPopupUI", "cancelButton"};
    if (Runner run(game); isInFirstRun(game) && run.machine().isInCombat()) return run.stage().stageClear();
    auto isShown = [shown = game.shownPanels()](const char* panel) {
        return std::ranges::count(shown, panel) > 0;
    };
    // A question above the spotlight is cancelled; if that cannot be tapped, the hole gets the tap
    // below.
    if (isShown(SPOTLIGHT) && isShown(QUESTION_ABOVE_IT.panel) && tryToTap(game, QUESTION_ABOVE_IT)) return;
    if (isShown(SPOTLIGHT)) return game.tapAt(game.rect(SPOTLIGHT, "hole").center());
    // Over the pause panel the question is confirmed, as this is the way out of the run. It comes
    // before WAYS_OUT, where the pause panel stands first with its exit button.
    if (isShown(Runner::PAUSE) && tryToTap(game, {"ConfirmPopupUI", "confirmButton"})) return;
    for (WayOut way : WAYS_OUT)
        if (isShown(way.panel) && tryToTap(game, way)) return;
    game.pressKey("escape");
}

}

void Soundness::checkWayHome(Game& game) {
    constexpr int MOST_STEPS = 300;  // the whole tutorial may lie ahead
    for (int steps = 0; steps < MOST_STEPS; ++steps) {
        // The state alone is not enough: the button must also be within reach.
        if (game.isIn(GameStateID::UI_Main_Home) && game.canTap("HomePage", "UIE_Button_Battle")) return;
        takeStepHome(game);
        game.step(2, 0.3);
    }
    throw DriverError("No way leads to the home page. Shown are: " + joinText(game.shownPanels(), ", "));
}

}
