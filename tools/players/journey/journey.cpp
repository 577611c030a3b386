#include "players/journey/journey.h"

#include "mainbase/save/playersavedata.h"
#include "mainbase/save/savedocument.h"
#include "players/autoplayer.h"
#include "players/days/regular.h"
#include "players/journey/menuround.h"
#include "players/journey/sights.h"
#include "players/pupil.h"
#include "players/sitting.h"
#include "runtime/random.h"

namespace Tavik {

namespace {

void start(Game& game) {
    game.settings.develop = false;
    runtime::Random::seed(1);
    game.start(Game::LoginPopups::Keep);
}

// ---- runs

// At 15 frames a second, or three stages would take minutes under the sanitizers.
AutoPlayer joinTheFight(Game& game) {
    Runner(game).waitForFight();
    AutoPlayer player(game, AutoPlayer::Style::careful);
    player.framesAtOnce = 4;
    return player;
}

void fight(Game& game) { joinTheFight(game).playToTheEnd(); }

void followTheSpotlight(Game& game) {
    constexpr int MOST_MARKS = 50;
    game.waitForPage(GameStateID::UI_Main_Home_Tutorial);
    Pupil pupil(game);
    for (int marks = 0; pupil.waitForMark(); ++marks) {
        if (marks > MOST_MARKS) throw DriverError("The tutorial does not end.");
        pupil.pressMark();
    }
}

void setOut(Game& game) { game.tap("HomePage", "UIE_Button_Battle"); }

// Even a careful player may have bad luck. `playRun` is for a run that has begun, and ends on the home page.
void tryUntilItWorks(Game& game, std::string_view aim, const std::function<bool()>& playRun) {
    constexpr int MOST_TRIES = 5;
    for (int tries = 1; !playRun(); ++tries) {
        if (tries == MOST_TRIES) throw DriverError(formatText("He cannot {0}.", aim));
        game.skip(TimeSpan::fromHours(2));  // a rest, for the stamina
        escapeToTheHomePage(game);
        setOut(game);
    }
}

void winTheStage(Game& game) {
    int wonBefore = stagesWon();
    tryUntilItWorks(game, formatText("win stage {0}", wonBefore + 1), [&] {
        fight(game);
        escapeToTheHomePage(game);
        return stagesWon() > wonBefore;
    });
}

void giveUp(Game& game) {
    Runner(game).waitForFight();
    game.pressKey("d", 0.5);
    game.pressKey("escape");
    game.tap(Runner::PAUSE, "exitDungeonButton");
    game.tap("ConfirmPopupUI", "confirmButton");
    game.waitUntilShown(Runner::RESULT, "goHomeButton");
    game.tap(Runner::RESULT, "goHomeButton");
    escapeToTheHomePage(game);
}

void findAnAnvil(Game& game) {
    tryUntilItWorks(game, "find an anvil", [&] {
        AutoPlayer player = joinTheFight(game);
        bool isFound = player.playUntilShown(Runner::ANVIL);
        if (isFound) game.pass(0.5);  // he looks before he chooses
        player.playToTheEnd();
        escapeToTheHomePage(game);
        return isFound;
    });
}

// ---- what he has

// As it is in memory, so that what was never stored is missed afterwards.
std::string belongings(Game& game) {
    SaveDocument save;
    static_cast<PlayerSaveData&>(playerSave()).GetObjectData(save);
    std::string text = "top bar: " + game.text("TopBar", "coin") + " " + game.text("TopBar", "gem");
    for (auto* part :
         {"playerId", "progress", "selectedTeam", "achievement", "adventure", "armoury", "dormitory", "gacha",
          "inventory", "mission", "purchase", "wallet", "shop", "subscription"})
        text += formatText("\n{0}: {1}", part, save.text(part));
    // The stored form has no 0 for what a patrol has gathered: it reads as 1.
    constexpr std::string_view NOTHING = "Stack\":0,", ONE = "Stack\":1,";
    for (std::size_t at; (at = text.find(NOTHING)) != text.npos;) text.replace(at, NOTHING.size(), ONE);
    return text;
}

void compare(const std::string& before, const std::string& after) {
    auto was = splitText(before, '\n'), is = splitText(after, '\n');
    auto [lost, found] = std::ranges::mismatch(was, is);
    if (lost != was.end())
        throw DriverError(formatText("The new start has changed\n  {0}\ninto\n  {1}", *lost, *found));
}

// ---- the two sittings

std::string playFirstEvening(Game& game) {
    auto& sights = Sights::collect(game);
    start(game);
    fight(game);
    followTheSpotlight(game);
    winTheStage(game);  // the spotlight has sent him there
    makeMenuRound(game);
    // A rating is asked for after the third run, a bundle is offered after the second stage, and the first
    // anvil drops in the third.
    for (auto playRun : {giveUp, winTheStage, findAnAnvil}) {
        setOut(game);
        playRun(game);
    }
    sights.checkAgainstCatalogue();

    std::string had = belongings(game);
    quitGame(game);
    return had;
}

std::string comeBack(Game& game) {
    start(game);
    escapeToTheHomePage(game);
    return belongings(game);
}

}

void makeJourney(const std::filesystem::path& folder) {
    std::string before = playSitting(folder, playFirstEvening);
    compare(before, playSitting(folder, comeBack));
}

}
