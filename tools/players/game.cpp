/*
 * Starts the real game in a made-up device and steers it by taps and waits. The constructor sets
 * the device facts and hooks itself into the state machine, launch creates the entry object, and
 * start runs until the game has left the main menu. The other methods build on waitFor, which asks
 * a condition again and again up to a limit, and on the current state of the machine.
 */
#include "players/game.h"

#include "client/clientmain.h"
#include "client/packages.h"
#include "mainbase/purchase/purchaseservice.h"
#include "runtime/device/device.h"
#include "ui/panel/panel.h"

namespace Tavik {

// Errors in the log that ordinary play brings.
constexpr const char* ORDINARY_LINES[] = {
    "No Internet Connection. Cannot get server time.",
    "RewardedAdLoadFailed, retry Attempt",  // without a network
    "InAppPurchaser is not ready.",         // a price in money, in the moment after the start
    "PurchaseResult: IAP_UserCancelled",
    "Unable to unlock Chapter",  // after the last one
};

Game::Game() {
    registerGame();
    Device::facts().applicationId = "gloamrun";
    Device::facts().version = "1.0";
    Device::facts().memoryMegabytes = 8000;
    Device::facts().reachability = runtime::Reachability::Local;
    // The device and the state machine now hold pointers into this object, so it must stay where
    // it is. The destructor takes both back before the members go.
    Device::record(&deviceRequests);
    settings.develop = true;
    for (auto* line : ORDINARY_LINES) log.allow(line);
    GameStateMachine::instance().onBeforeChangeStateFromTo().AddListener({this, &Game::noteChange});
}

Game::~Game() {
    GameStateMachine::instance().onBeforeChangeStateFromTo().RemoveListener({this, &Game::noteChange});
    Device::record(nullptr);
}

void Game::noteChange(const GameStateID*, const GameStateID* to) { _visited.push_back(to->toText()); }

void Game::launch() { runtime::createObject("ClientMain").add<ClientMain>(); }

void Game::start(LoginPopups popups) {
    launch();
    waitForState(GameStateID::MainMenu);
    // Waits for the menu to be left, not for the home page, because a run or a tutorial may come
    // instead. Popups are then closed only on the home page.
    waitFor([this] { return !isIn(GameStateID::MainMenu); }, 20, "the way out of the main menu's entry");
    step();
    if (popups == LoginPopups::Close && isIn(GameStateID::UI_Main_Home)) closePopups();
}

void Game::closePopups() {
    constexpr double TO_LEAVE = 0.25;  // seconds; the next one of a queue comes then
    waitFor(
        [this] {
            // An empty stack ends this at once, so whoever expects a popup must let some time pass
            // first. Otherwise the stack is cleared and looked at again after a quarter of a
            // second, in which the next in the queue can open.
            if (PopupPanelElement::popupUIStack().empty()) return true;
            PopupPanelElement::clearPopupStacks();
            pass(TO_LEAVE);
            return false;
        },
        1, "the last popup to close");
}

void Game::openPage(std::string_view name) {
    const struct {
        std::string_view name, button;
        const GameStateID& state;
    } pages[] = {{"Team", "UIE_Button_ToTeam", GameStateID::UI_Main_Team},
                 {"Inventory", "UIE_Button_ToInventory", GameStateID::UI_Main_Dormitory},
                 {"Home", "UIE_Button_ToSpaceShip", GameStateID::UI_Main_Home},
                 {"Gacha", "UIE_Button_ToGacha", GameStateID::UI_Main_Gacha},
                 {"Shop", "UIE_Button_ToShop", GameStateID::UI_Main_Shop}};
    for (auto& page : pages) {
        if (page.name != name) continue;
        tap("NavigationBar", page.button);
        return waitForPage(page.state);
    }
    throw ArgumentException(formatText("There is no page {0}.", name));
}

void Game::waitForPage(const GameStateID& page) {
    waitForState(page);
    // The state is entered before its loading screen has gone.
    waitUntilGone("MiniLoadingUI");
    step();
}

void Game::waitForStore() {
    VoPurchase::MessageType why{};
    waitFor([&] { return PersistentServices::purchaseService().isIAPReady(why); }, 5, "the store");
}

void Game::takeRewards() {
    constexpr auto REWARDS = "RewardsConfirmPopup";
    // Without this wait the loop would find nothing and end before the popup comes. It taps until
    // none is shown, in case one tap is not enough.
    waitUntilShown(REWARDS);
    while (isShown(REWARDS)) tap(REWARDS, "btnConfirm");
}

bool Game::isIn(const GameStateID& state) const {
    auto& machine = GameStateMachine::instance();
    // Asked in this order because waits may begin before the machine has started.
    return machine.hasStarted() && machine.currentState() == state;
}

void Game::waitForState(const GameStateID& state, double limit) {
    waitFor([&] { return isIn(state); }, limit, "the state " + state.toText());
}

}
