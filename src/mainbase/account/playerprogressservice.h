#pragma once
// The account: its level, its talents, the tutorial, its logins and its age.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

struct TalentInfo;

NAMED_ENUM(TutorialStep, std::int32_t, T1_FirstTimeLogin = 1, T100_FirstBattle = 100, T200_FirstGacha = 200,
           T300_FirstUpgradeCharacter = 300, T400_FirstMergeCharacter = 400, T500_SecondBattle = 500,
           T9999_End = 9999);

class PlayerProgressService : public IMainBaseService {
public:
    PlayerProgressService();  // from now on the account tells how far the device's clock is behind
    void register_(PlayerDataGateway&) override { updatedAnyTalentItemAvailable(); }

    // --- level

    std::pair<int, std::uint32_t> getPlayerLevelAndExp() const;
    int playerLevel() const { return getPlayerLevelAndExp().first; }
    // A level is left with more than its experience, and brings five points of stamina. Saves.
    void playerExpGain(std::uint32_t gain);

    // --- talents. They are bought one after the other, and counted from 1.

    // Whether the next one is open and can be paid, as of the last update.
    IReadOnlyReactiveProperty<bool>& anyTalentItemAvailable() { return _anyTalentItemAvailable; }
    void updatedAnyTalentItemAvailable();
    bool checkTalentAvailableToUnlock(const TalentInfo& talent, std::uint32_t talentProgress) const;
    // Both pay the gold and save. False when there is too little.
    bool activatePlayerTalent(std::uint32_t progress, int cost);
    bool activatePlayerTalentSkill(std::uint32_t progress, int cost);

    // --- tutorial

    bool checkTutorial(TutorialStep step) const;  // whether it still lies ahead
    // Never goes back, unless it is forced to.
    void setTutorialStep(TutorialStep step, bool force, bool sendAnalytics);

    // --- logins

    IReadOnlyReactiveProperty<LoginRecord>& loginRecord() { return playerSave().progress->loginRecord; }
    LoginRecord progressLoginRecord(bool updateAchievementLoginDay);  // counts one, now
    // The place in the login calendar. Changing it saves.
    std::uint32_t playerDailyLoginProgress() const { return playerSave().progress->dailyLoginProgress(); }
    void saveDailyLoginProgress(std::uint32_t day);
    void resetDailyLoginProgress() { saveDailyLoginProgress(0); }

    // --- age

    std::int64_t accountCreateDate() const;
    DateTime getAccountCreateDate() const { return DateTime::fromUnixMilliseconds(accountCreateDate()); }
    int getTotalDaysSinceAccountCreated() const;  // whole ones

private:
    ReactiveProperty<bool> _anyTalentItemAvailable;
};

}
