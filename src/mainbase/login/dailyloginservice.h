#pragma once
// Welcomes the player at every entry into the main menu. At the first one of a day, a week or a month it
// starts their missions anew, grants the rewards of the login calendars and has them shown, one by one.
// Days are those of DateTimeUtil::now(), in UTC.
#include <deque>

#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class DailyLoginService : public IMainBaseService {
public:
    struct LoginPopUpStatus {
        std::uint32_t loginCount = 0;  // days with a login
        bool dailyLoginReward = false, newbieDailyLoginReward = false, newbieMissionActive = false;
    };

    void doPlayerLogin();
    // For who stays in the menu over midnight: the same, but only if he was last welcomed on another day.
    void welcomeOnNewDay();
    // Asks the world's clock, without waiting for it. The player is told when there is no answer.
    static void syncServerTime();

    // Starts the missions of a day and a week anew that have ended since the last login. It is a part of the
    // login, and of the payment of a run before that, or the run would count for nothing.
    void renewMissions();
    void resetDailyMission(bool autoSave = true);  // with their points
    void resetWeeklyMission(bool = true);          // the same, but it always saves

    // --- rewards

    LoginPopUpStatus getLoginPopUpStatus() const;
    // In the first twelve days, counted from the moment in which the account was made.
    bool checkNewbieMissionAvailable() const;
    DateTime newbieMissionEnd() const;
    void claimLoginReward(const LoginPopUpStatus& status);
    void getDailyLoginReward();  // the next one of the calendar, which starts again after its last
    void getNewbieLoginReward(std::uint32_t loginCount);

    // --- popups. Each opens the next one when it is closed.

    void queueLoginPopup(const LoginPopUpStatus& status);
    void queuePopup(Callback<> openPopupAction) { _queuedPopupAction.push_back(std::move(openPopupAction)); }
    void openNextPopup();
    void showDailyLogin();
    void showNewbieLogin(std::uint32_t loginCount);
    void showNewbieMissionPopup();

private:
    LoginRecord startDay(const LoginRecord& last);

    std::deque<Callback<>> _queuedPopupAction;
    bool _missionsAreRenewed = false;  // for the login that follows
};

}
