// What happens to the monkey without his doing: to the clock, the outside services, the window and his runs.
#include "battle/drops/pickupsystem.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "flow/gamestatemachine.h"
#include "platform/services/outside/advertsdk.h"
#include "platform/services/outside/storesdk.h"
#include "players/battle/runner.h"
#include "players/monkey/monkey.h"
#include "run/stage/stage.h"
#include "run/states/dungeonstatemachine.h"
#include "runtime/device/device.h"
#include "runtime/draw/output/screen.h"
#include "runtime/store/files.h"
#include "runtime/time/clock.h"

namespace Tavik {

// Refusals, which the game means to log as errors.
void Monkey::allowWhatMishapsLog() {
    constexpr const char* LINES[] = {
        "Unable to unlock Chapter",  // after the last one
        "PurchaseResult: IAP_",
        "Still Purchasing.",  // while the store keeps the last one waiting
        "The advert could not be shown.",
        "Another advert was asked for.",       // one that is to end early covers nothing meanwhile
        "resolveSubscriptionPurchaseRewards",  // a card is renewed from its old end, however long ago
        "Failed to change character at pos",   // a hero for a place that is marked as closed to him
        "No space left on device",
    };
    constexpr const char* OF_THE_DEBUG_PAGE[] = {"that has been unlocked", "Debug Failed to"};
    for (auto* line : LINES) _game.log.allow(line);
    if (_game.settings.develop)
        for (auto* line : OF_THE_DEBUG_PAGE) _game.log.allow(line);
}

void Monkey::moveClock() {
    constexpr double DAY = 24, YEAR = 365 * DAY;  // in hours
    constexpr double HOURS[] = {0.1,        1,        5,  DAY, DAY,      3 * DAY,     8 * DAY,  32 * DAY,
                                1.1 * YEAR, 9 * YEAR, -1, -30, -8 * DAY, -1.1 * YEAR, -9 * YEAR};
    const DateTime EARLIEST(1970, 1, 1), LATEST(2100, 1, 1);  // a flat battery, and a slip at setting it
    DateTime now = runtime::DeviceClock::utcNow();
    DateTime justBeforeMidnight = now.date() + TimeSpan::fromDays(1) - TimeSpan::fromSeconds(1);
    DateTime then = _dice.oneIn(4) ? justBeforeMidnight : now + TimeSpan::fromHours(_dice.oneOf(HOURS));
    then = std::clamp(then, EARLIEST, LATEST);
    tell(formatText("the clock jumps by {0:F1} hours", (then - now).totalHours()));
    _game.setClock(then);
    _game.step();
}

// ---- outside services

void Monkey::upsetAdverts() {
    using enum AdvertSdk::Showing;
    static const std::pair<const char*, AdvertSdk::Behaviour> MOODS[] = {
        {"work", {}},
        {"work", {}},
        {"are closed early", {.showing = CLOSED_EARLY}},
        {"cannot be shown", {.showing = FAILS}},
        {"do not load for a while", {.failingLoads = 3}},
        {"are slow", {.loadSeconds = 20}},
    };
    auto& [name, behaviour] = _dice.oneOf(MOODS);
    tell(formatText("adverts {0}", name));
    AdvertSdk::instance().behaviour = behaviour;
}

void Monkey::upsetStore() {
    using enum StoreFailureReason;
    static const std::pair<const char*, StoreSdk::Behaviour> MOODS[] = {
        {"works", {}},
        {"works", {}},
        {"works", {}},
        {"declines the payment", {{}, PaymentDeclined}},
        {"fails without a reason", {{}, Unknown}},
        {"cannot start", {StoreStartFailure::PurchasingUnavailable, PurchasingUnavailable}},
        {"delivers at the next start", {{}, {}, true}},
        {"is slow", {{}, {}, false, 8}},
    };
    auto& [name, behaviour] = _dice.oneOf(MOODS);
    tell(formatText("the store {0}", name));
    StoreSdk::instance().behaviour = behaviour;
}

void Monkey::switchNetwork() {
    bool isGone = _dice.oneIn(3);
    tell(isGone ? "the network is gone" : "the network is there");
    Device::facts().reachability = isGone ? runtime::Reachability::None : runtime::Reachability::Local;
}

void Monkey::fillDisk() {
    bool isFull = _dice.oneIn(3);
    tell(isFull ? "the disk is full" : "the disk has room");
    runtime::pretendFullDisk(isFull);
}

// ---- the program

void Monkey::resizeWindow() {
    constexpr std::pair<int, int> SIZES[] = {{720, 1280}, {387, 688}, {450, 1000}, {1280, 720}, {2400, 400}};
    auto [width, height] = _dice.oneOf(SIZES);
    tell(formatText("the window becomes {0} x {1}", width, height));
    runtime::Screen::openHidden(width, height);
    _game.step();
}

void Monkey::lookAway() {
    double seconds = _dice.below(30) * 0.1;
    tell(formatText("he looks at another window for {0:F1} s", seconds));
    _game.lookAway(seconds);
}

// As the dialog of a failed request offers it, in the menu and in a run.
void Monkey::restartSoftly() {
    if (!_game.isShown("NavigationBar") && !isFighting()) return tap();
    tell("the game restarts softly");
    GameStateMachine::instance().restartGame();
    _game.step();
}

// ---- a run

bool Monkey::isFighting() const {
    Runner run(_game);
    return _game.isIn(GameStateID::Dungeon_Combat) && run.machine().isInCombat() &&
           run.lead().statData()->isAlive();
}

// Unlike the Runner's short cuts it waits for nothing, so that one thing can come on top of another.
void Monkey::haveLuck() {
    using enum PickupItemType;
    Runner run(_game);
    auto find = [&run](PickupItemType type, int amount) {
        return [=, &run] { PickupSystem::applyPickupItem(type, amount, run.lead()); };
    };
    auto fall = [&] {
        run.lead().statData()->setHealth(0);
        run.lead().startDie(nullptr, true);
    };
    const std::pair<const char*, std::function<void()>> STROKES[] = {
        {"finds experience", find(Exp, 10 + _dice.below(100))},
        {"finds a chest", find(Treasure, _dice.oneIn(2) ? Runner::ITEMS : Runner::GOLD)},
        {"finds an anvil", find(Anvil, 1)},
        {"has his ultimate charged", [&] { run.chargeUltimate(); }},
        {"sees time fly", [&] { run.stage().update(20); }},
        {"falls", fall},
        {"wins", [&] { run.stage().stageClear(); }},
    };
    auto& [name, happen] = _dice.oneOf(STROKES);
    tell(formatText("he {0}", name));
    happen();
    if (!_dice.oneIn(3)) _game.step();
}

}
