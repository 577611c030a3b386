/*
 * Books a finished battle into the save, opens the stages and chapters that it earns, and keeps
 * the choice shown on the home page. The progress lives in AdventureData, which the static methods
 * get as an argument, while the service itself holds just the last result. A battle comes in
 * through postFromDungeonResult, where the stage is booked before the chapter, since a chapter
 * counts as completed by the stage records already stored. The unlock methods call each other from
 * chapter down to stage, and each holds a OneWrite, so that changes which belong together are
 * written together.
 */
#include "mainbase/adventure/adventureservice.h"

#include "data/battle/stages/stageinfo.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/missions/achievementservice.h"
#include "platform/services/analytics.h"

namespace Tavik {

namespace {

// Gives false, so that a caller can log and fail in a single return.
bool refuse(const std::string& why) {
    LogUtil::logError(why);
    return false;
}

// The row is empty when the tables have no such chapter, so callers test it before they use it.
Info<ChapterInfo> chapterRow(int chapterId) {
    Info<ChapterInfo> chapter;
    ChapterInfo::manager().tryGetValue(chapterId, chapter);
    return chapter;
}

// The choice moves only when the stage was really opened; one that is open already leaves it where
// it was.
void unlockAndSelect(const std::string& stageId, AdventureData& data, AchievementService& achievement) {
    if (AdventureService::unlockStage(stageId, data, achievement)) data.setSelectedStage(stageId);
}

void onFirstClear(const DungeonResult& result, AdventureData& data, AchievementService& achievement) {
    achievement.increment("mainStageFirstClearCount", 1);
    data.setLastFirstClearedChapterStageInfo(ChapterStagePair{result.chapterId, result.stageId});
    // In a chapter of three stages, a first win on the second opens the third. A win on the third
    // gives none here, and recordChapter then goes on to the next chapter.
    if (auto next = AdventureService::getNextStageToUnlock(result.chapterId, result.stageId))
        unlockAndSelect(*next, data, achievement);
    data.initPatrolRewardTime();
    ServiceEvent::onNewStageCleared(result.chapterId, result.stageId);
}

// Works on a copy of the record, which counts once setStageRecord has stored it at the end.
// recordChapter reads it back from there, so it has to run later.
void recordStage(const DungeonResult& result, AdventureData& data, AchievementService& achievement) {
    StagePlayRecord record;
    if (!data.tryGetStageRecord(result.stageId, record)) record = StagePlayRecord(result.stageId);
    // With an equal time the newer battle replaces the best one, along with its kills.
    if (result.survivedTime >= record.bestResult.surviveTime)
        record.bestResult = {result.survivedTime, result.killCounter, /*reviveCount=*/0};
    ++record.totalPlayCount;
    // The clear count goes up for a victory only, because a defeat ends the condition before the
    // increment. It reaches 1 just once, and that is the first clear.
    if (result.isVictory && ++record.totalClearCount == 1) onFirstClear(result, data, achievement);
    data.setStageRecord(record);
}

void recordChapter(int chapterId, AdventureData& data, AchievementService& achievement) {
    ChapterPlayRecord record, next;
    // A battle in a chapter without a record opens that chapter first. If this is refused, there
    // is nothing to book.
    if (!data.tryGetChapterRecord(chapterId, record) &&
        !AdventureService::unlockChapter(chapterId, data, achievement, record, /*unlockFirstStage=*/true))
        return;
    // Catches up when the chapter was cleared while its successor could not be opened: with
    // chapter 5 cleared and no record for 6, any further battle in 5 tries to open 6.
    if (record.hasCleared && !data.tryGetChapterRecord(chapterId + 1, next))
        AdventureService::unlockNextChapter(chapterId, data, achievement);
    // The record here is a copy that onChapterClear does not change, so a chapter cleared just now
    // does not also pass through the branch above. onChapterClear opens the next chapter itself.
    if (!record.hasCleared && AdventureService::checkIsChapterCompleted(chapterId, data))
        AdventureService::onChapterClear(record, data, achievement);
}

void countBattle(const DungeonResult& result, AchievementService& achievement) {
    achievement.increment("dungeonKillCount", result.killCounter);
    achievement.increment("bossKillCount", result.bossKillCounter);
    achievement.raiseTo("highestDungeonKillCount", result.killCounter);
    // The character starts at level 1, so ending at level 7 counts six level-ups. Without the
    // check, a result with the default level 0 would count -1.
    if (result.dungeonCharacterLevel > 1)
        achievement.increment("dungeonLevelUpCount", result.dungeonCharacterLevel - 1);
    if (result.isVictory) achievement.increment("dungeonWinCount", 1);
    if (result.gemSpendAmount > 0) achievement.increment("gemUsedAmountCount", result.gemSpendAmount);
}

// Both events take the same values, so only the function differs. When the result comes from
// DungeonService::payRun, the experience has been added before, and the level sent is the one
// after the battle.
void report(const DungeonResult& result) {
    auto& account = MainBaseServices::playerProgress();
    auto send = result.isVictory ? TavikAnalytics::sendStageClearEvent : TavikAnalytics::sendStageFailEvent;
    send(
        {account.getTotalDaysSinceAccountCreated(), account.playerLevel(), result.chapterId, result.stageId});
}

}

void AdventureService::onAllServicesLoaded() {
    auto& data = getAdventureData();
    auto& achievement = MainBaseServices::achievement();
    ChapterPlayRecord last;
    // Looks at the furthest chapter alone. A player without any has nothing to catch up on.
    if (!data.getGreatestChapterRecord(last)) return;
    if (!last.hasCleared && !checkIsChapterCompleted(last.chapterId, data)) return;

    OneWrite write;
    // Does nothing if the chapter is marked as cleared already. The next one is not opened in
    // here, as the call below does that and needs to know whether it worked; a second attempt
    // would be refused as already unlocked.
    onChapterClear(last, data, achievement, /*autoSave=*/true, /*autoUnlockNextChapter=*/false);
    if (unlockNextChapter(last.chapterId, data, achievement))
        LogUtil::log("tryUnlockMissingChapter: Auto unlocked Next Chapter: True");
    savePlayerData();
}

void AdventureService::postFromDungeonResult(const DungeonResult& result, bool autoSave) {
    OneWrite write(autoSave);
    auto& achievement = MainBaseServices::achievement();
    recordStage(result, getAdventureData(), achievement);
    recordChapter(result.chapterId, getAdventureData(), achievement);
    countBattle(result, achievement);
    _lastDungeonResult = result;
    report(result);
}

// --- the choice

AdventureService::AdventureInfo AdventureService::getRecentAdventureInfo() {
    OneWrite write;
    auto& data = getAdventureData();
    // The chapter has to be settled before the stage, whose default is the first stage of the
    // chosen chapter. A player who never chose anything gets chapter 1, its first stage, Main and
    // Normal.
    if (data.selectedChapter() == 0) {
        data.setSelectedChapter(1);
        LogUtil::logWarning("Default Selected Chapter has been set to 1");
    }
    if (!data.selectedStage()) {
        const std::string& first = ChapterInfo::manager().get(data.selectedChapter())->stages[0].stageId;
        data.setSelectedStage(first);
        LogUtil::logWarning(
            formatText("Default Selected Stage has been set to {0} - {1}", data.selectedChapter(), first));
    }
    if (data.getPrevMissionMode() == MissionMode::None) {
        data.setSelectedMissionMode(MissionMode::Main);
        LogUtil::logWarning("Default Selected MissionMode has been set to Normal");
    }
    // A stored number that the enum does not define is replaced as well, so callers get a
    // difficulty they can handle.
    if (auto mode = data.getPrevDifficulty(); mode == DifficultyMode::None || !enumDefined(mode)) {
        data.setSelectedDifficulty(DifficultyMode::Normal);
        LogUtil::logWarning("Default Selected Difficulty has been set to Normal");
    }
    return {data.selectedChapter(), *data.selectedStage(), data.getPrevDifficulty(),
            data.getPrevMissionMode()};
}

void AdventureService::postAdventureInfo(const AdventureInfo& info, bool autoSave) {
    OneWrite write(autoSave);
    auto& data = getAdventureData();
    data.setSelectedChapter(info.chapterId);
    data.setSelectedStage(info.stageId);
    data.setSelectedDifficulty(info.difficulty);
    data.setSelectedMissionMode(info.missionMode);
}

void AdventureService::postSelectedStage(const std::string& stageId, bool autoSave) {
    OneWrite write(autoSave);
    getAdventureData().setSelectedStage(stageId);
}

// --- chapters and stages

std::optional<ChapterPlayRecord> AdventureService::getChapterRecord(int chapterId) const {
    if (ChapterPlayRecord record; getAdventureData().tryGetChapterRecord(chapterId, record)) return record;
    return std::nullopt;
}

std::optional<StagePlayRecord> AdventureService::getStageRecord(const std::string& stageId) const {
    if (StagePlayRecord record; getAdventureData().tryGetStageRecord(stageId, record)) return record;
    return std::nullopt;
}

// Wants a won record for each stage in the table, so a stage added to a cleared chapter makes this
// false again. A stage that is still locked has no record and counts as not won.
bool AdventureService::checkIsChapterCompleted(int chapterId, const AdventureData& data) {
    auto chapter = chapterRow(chapterId);
    if (!chapter) return refuse(formatText("checkIsChapterCompleted: chapterInfo {0} not found", chapterId));
    return std::ranges::all_of(chapter->stages, [&](auto& stage) {
        if (stage.stageId.isNullOrEmpty()) return refuse("checkIsChapterCompleted: stageId is null or empty");
        StagePlayRecord record;
        return data.tryGetStageRecord(stage.stageId, record) && record.hasCleared();
    });
}

std::optional<std::string> AdventureService::getNextStageToUnlock(int chapterId, const std::string& stageId) {
    auto chapter = chapterRow(chapterId);
    if (!chapter) refuse(formatText("getNextStageToUnlock: chapterInfo {0} not found", chapterId));
    auto* stage = chapter ? chapter->getStage(stageId) : nullptr;
    // An unknown chapter, an unknown stage and the last stage all give none. The stage is tested
    // first because it is null whenever the chapter is, and the chapter must not be touched then.
    if (!stage || stage == &chapter->stages.back()) return std::nullopt;
    return std::next(stage)->stageId.value();
}

// All checks come before the write. An open stage is refused because a fresh record would replace
// its play counts and its best result.
bool AdventureService::unlockStage(const std::string& stageId, AdventureData& data, AchievementService&,
                                   bool autoSave) {
    if (trimText(stageId).empty()) return refuse("unlockStage: stageId is null or empty");
    if (StagePlayRecord record; data.tryGetStageRecord(stageId, record))
        return refuse("Trying to unlock Stage " + stageId + " that has been unlocked");
    if (!StageInfo::manager().containsKey(stageId)) return refuse("Unable to unlock Stage " + stageId);
    OneWrite write(autoSave);
    data.setStageRecord(StagePlayRecord(stageId));
    return true;
}

bool AdventureService::unlockChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                                     ChapterPlayRecord& record, bool unlockFirstStage, bool autoSave) {
    // Emptied first, so after a refusal the caller holds a blank record and must not store it.
    record = {};
    if (ChapterPlayRecord open; data.tryGetChapterRecord(chapterId, open))
        return refuse(formatText("Trying to unlock Chapter {0} that has been unlocked", chapterId));
    auto chapter = chapterRow(chapterId);
    if (!chapter) return refuse(formatText("Unable to unlock Chapter {0}", chapterId));

    OneWrite write(autoSave);  // a chapter that was stored without its first stage would stay shut
    record = ChapterPlayRecord::firstPlayThrough(chapterId);
    data.setChapterRecord(record);
    achievement.increment("chapterUnlockCount", 1);
    if (unlockFirstStage && !chapter->stages.empty())
        unlockAndSelect(chapter->stages[0].stageId, data, achievement);
    // Sent after the first stage has been opened, so that listeners find the chapter ready to
    // play.
    ServiceEvent::onChapterUnlocked(record);
    return true;
}

// Chapters are numbered without gaps: clearing 3 opens 4. After the last one the table has no row,
// and the refusal leaves the choice as it was.
bool AdventureService::unlockNextChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                                         bool autoSave) {
    OneWrite write(autoSave);
    ChapterPlayRecord next;
    if (!unlockChapter(chapterId + 1, data, achievement, next, /*unlockFirstStage=*/true)) return false;
    // unlockChapter has chosen the first stage already; the chapter has to follow, or the two
    // would not belong together.
    data.setSelectedChapter(next.chapterId);
    return true;
}

void AdventureService::clearChapter(int chapterId, AdventureData& data, AchievementService& achievement,
                                    bool autoSave) {
    OneWrite write(autoSave);
    ChapterPlayRecord record;
    // A stored record is taken as it is. A locked chapter is opened without its first stage, since
    // it is marked as cleared right away.
    if (data.tryGetChapterRecord(chapterId, record) ||
        unlockChapter(chapterId, data, achievement, record, /*unlockFirstStage=*/false))
        onChapterClear(record, data, achievement);
}

void AdventureService::onChapterClear(ChapterPlayRecord record, AdventureData& data,
                                      AchievementService& achievement, bool autoSave,
                                      bool autoUnlockNextChapter) {
    // Makes a repeated call harmless: the achievement and the event come once for each chapter.
    // The record is passed by value, so the caller's own copy still says that it is not cleared.
    if (record.hasCleared) return;
    OneWrite write(autoSave);
    record.hasCleared = true;
    achievement.increment("chapterClearCount", 1);
    data.setChapterRecord(record);
    ServiceEvent::onChapterCompleted(record);
    if (autoUnlockNextChapter) unlockNextChapter(record.chapterId, data, achievement);
}

bool AdventureService::canShowRatingPopup() const {
    // DungeonService::goToDungeon raises this counter at each entry, so two entries are too few
    // and the third is enough.
    return !getRatingShown() && MainBaseServices::achievement().getRecordProgress("mainStageEntryCount") > 2;
}

}
