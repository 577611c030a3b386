#pragma once
// The player's way through the chapters. The first win on a stage opens the next one, and the last stage of a
// chapter the next chapter. His patrol walks the stage that he has won last, also while he is away.
#include "mainbase/adventure/dungeonresult.h"
#include "mainbase/adventure/patrolyield.h"
#include "mainbase/purchase/messagetype.h"
#include "mainbase/rewards/localrewarddispatcher.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class AdventureService : public IMainBaseService,
                         public IServiceEventOnAllServicesLoaded,
                         public IServiceEventOnDungeonResult,
                         public IServiceEventOnPlayerLoggedIn {
public:
    static AdventureData& getAdventureData() { return *playerSave().adventure; }

    // Opens a chapter that should be open, as after an update that has brought a new one.
    void onAllServicesLoaded() override;

    // --- battles

    void onDungeonResult(const DungeonResult& result) override { postFromDungeonResult(result); }
    void postFromDungeonResult(const DungeonResult& result, bool autoSave = true);
    // Since the game was started; it is not saved.
    const std::optional<DungeonResult>& lastDungeonResult() const { return _lastDungeonResult; }

    // --- the choice on the home page

    struct AdventureInfo {
        int chapterId = 0;
        std::string stageId;
        DifficultyMode difficulty{};
        MissionMode missionMode{};
    };
    AdventureInfo getRecentAdventureInfo();  // stores defaults for what was never chosen
    void postAdventureInfo(const AdventureInfo& info, bool autoSave = true);
    void postSelectedStage(const std::string& stageId, bool autoSave = true);

    // --- chapters and stages. What cannot be unlocked, or is open already, is logged and gives false.

    std::optional<ChapterPlayRecord> getChapterRecord(int chapterId) const;  // none while it is locked
    std::optional<StagePlayRecord> getStageRecord(const std::string& stageId) const;
    static bool checkIsChapterCompleted(int chapterId, const AdventureData& data);  // all its stages are won
    static std::optional<std::string> getNextStageToUnlock(int chapterId, const std::string& stageId);

    static bool unlockStage(const std::string& stageId, AdventureData& data, AchievementService& achievement,
                            bool autoSave = true);
    static bool unlockChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                              ChapterPlayRecord& record, bool unlockFirstStage, bool autoSave = true);
    // It becomes the choice, with its first stage.
    static bool unlockNextChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                                  bool autoSave = true);
    // Marks the chapter as cleared, whatever its stages say.
    static void clearChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                             bool autoSave = true);
    static void onChapterClear(ChapterPlayRecord record, AdventureData& data, AchievementService& achievement,
                               bool autoSave = true, bool autoUnlockNextChapter = true);

    // --- the request for a rating, made once after the third battle

    bool canShowRatingPopup() const;
    bool getRatingShown() const { return getAdventureData().isRatingShown(); }
    void setRatingPopupIsShown() { getAdventureData().setRatingPopupShow(); }

    // --- the patrol (patrol.cpp). It gathers for a day at most. `now` is in Unix milliseconds.

    bool isPatrolUnlocked() const;  // a stage is won
    // Each is none when the tables have no such stage.
    const ChapterStage* getLastClearedStageInfo() const;
    const ChapterStage* getDefaultPatrolChapterStageInfo() const;
    const ChapterStage* getLatestPatrolStage() const;  // the first of these two that there is

    // A clock that was ahead has left times that lie ahead as well: the patrol goes on from now.
    void onPlayerLoggedIn(const LoginRecord&, const LoginRecord&) override;
    // Blueprints and boxes of gear stack up at every full hour, with fractions.
    void refreshPatrolRewardStack(std::int64_t now, bool autoSave = true);
    struct PendingPatrol {
        TimeSpan time;
        int blueprints = 0, gearBoxes = 0;
    };
    PendingPatrol getPatrolRewardTimeAndRewardStack(std::int64_t now) const;
    // What a claim would grant now.
    List<RewardRecord> getPatrolRewardTimeAndRewardStackRewardRecord(std::int64_t now,
                                                                     bool scaleByExtraEarning) const;
    // Brings all of that home, and starts anew.
    LocalRewardDispatcher::Result collectPatrol();

    // Takes the whole blueprints and boxes.
    std::pair<int, int> consumePatrolRewardStack(bool autoSave = true);
    void updatePatrolRedeemTime(bool autoSave = true);

    // What it would gather in that time.
    List<RewardRecord> getPatrolRewardsByTime(double hours, bool scaleByExtraEarning) const;
    bool getPatrolGoldAmount(float hours, int& gold) const;

    // A quick patrol brings what some hours would, at once. It takes stamina and one of the day's few. One
    // that is not ready fails and takes nothing.
    bool isQuickPatrolReady(VoPurchase::MessageType& errMsg) const;
    LocalRewardDispatcher::Result sendQuickPatrol();

private:
    std::optional<DungeonResult> _lastDungeonResult;
};

}
