#pragma once
// The whole long game without a screen, on the game's real tables and a clock that the test sets:
//
//   TEST_F(Economy, ...) {
//       enterMainMenu();
//       now = now + TimeSpan::fromHours(3);
//       restart();  // from what was stored
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "mainbase/services/mainbasescreens.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

// Writes down what the services ask of the screens.
struct ScreensOfTest : MainBaseScreens {
    List<VoPurchase::MessageType> messages;
    List<std::string> toasts;
    List<std::string> popups;  // "daily 3/30", "newbie 3/14", "missions"
    Ptr<DungeonPrepareParam> battle;
    Callback<> trySavingAgain;
    int refusedSaves = 0;

    void closePopups();  // one after the other, until no more opens

    void showSystemMessage(VoPurchase::MessageType message) override { messages.push_back(message); }
    void showToast(const std::string& text, float) override { toasts.push_back(text); }
    bool tellOfRefusedSave(Callback<> tryAgain) override;
    void showDailyLogin(const LoginCalendar& calendar, Callback<> onHidden) override;
    void showNewbieLogin(const LoginCalendar& calendar, Callback<> onHidden) override;
    void showNewbieMissionPopup(Callback<> onHidden) override { open("missions", onHidden); }
    void routeToDungeon(Ptr<DungeonPrepareParam> param) override { battle = param; }

private:
    void open(const std::string& popup, Callback<> onHidden);
    Callback<> _onHidden;
};

class Economy : public testing::Test {
public:
    Economy();  // nothing is stored yet, and nobody has asked for the save
    ~Economy() override;

    DateTime now{2026, 12, 15, 15, 0};  // a Tuesday
    runtime::LogCapture log;
    Ptr<ScreensOfTest> screens = makePtr<ScreensOfTest>();
    int writes = 0;  // of the player's entry

    void wait(double hours) { now = now + TimeSpan::fromHours(hours); }

    void enterMainMenu();  // loads or makes the save and registers the services; does not log in
    void restart();        // forgets all that was not stored, and enters the main menu again
    template <class Service> static Service& service() { return MainBaseServices::getService<Service>(); }

    // The player's entry as it is stored, and as it would be stored now.
    static std::string storedEntry();
    static void setStoredEntry(const std::string& text);
    static std::string currentEntry();

    // Shortcuts that neither count nor save.
    static std::int64_t amountOf(int currencyKey);
    static void setAmount(int currencyKey, std::int64_t amount);
    static int countOf(const std::string& itemId);
    static std::uint64_t counter(const std::string& key);
    static CharacterRecord addCharacter(const std::string& cardId, int grade = 10, int level = 1);
    static GearRecord addGear(const std::string& gearId, int grade = 10, int level = 1);

private:
    RegistrationGroup _handles;
};

}
