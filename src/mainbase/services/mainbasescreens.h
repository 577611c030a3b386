#pragma once
// All that services ask of the screens, of which they know nothing else.
#include "mainbase/purchase/messagetype.h"
#include "mainbase/services/installed.h"

namespace Tavik {

struct DungeonPrepareParam;

// A calendar of login rewards, whose latest one has just been granted.
struct LoginCalendar {
    std::string rewardBoxId;
    std::uint32_t progress = 0;  // how many of its rewards are claimed
    int rewardCount = 0;
};

class MainBaseScreens : public Installed<MainBaseScreens> {
public:
    virtual void showSystemMessage(VoPurchase::MessageType message) = 0;  // in the main menu's strip
    virtual void showToast(const std::string& text, float seconds) = 0;   // the text as it is
    // Lets the player have it tried again, or go on. False when he cannot be asked now.
    virtual bool tellOfRefusedSave(Callback<> tryAgain) = 0;

    // Each calls `onHidden` once, when the player has closed it.
    virtual void showDailyLogin(const LoginCalendar& calendar, Callback<> onHidden) = 0;
    virtual void showNewbieLogin(const LoginCalendar& calendar, Callback<> onHidden) = 0;
    virtual void showNewbieMissionPopup(Callback<> onHidden) = 0;

    // Leaves the main menu for a battle, in a later frame.
    virtual void routeToDungeon(Ptr<DungeonPrepareParam> param) = 0;
};

}
