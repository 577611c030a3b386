#pragma once
// The player's way through chapters and stages, what he chose last, and what his patrol has gathered.
// The only part that writes the save itself: every setter does so, unless it is told not to.
#include "data/battle/stages/chapterinfo.h"
#include "mainbase/adventure/playrecords.h"
#include "mainbase/save/parts/rows.h"

namespace Tavik {

class AdventureData {
public:
    AdventureData() = default;
    // Throws for a stage without an id, and for a stage or chapter that stands twice.
    explicit AdventureData(const SerializationInfo& info);
    void GetObjectData(SerializationWriter& w) const;
    std::string toText() const;

    // --- what is unlocked has a record

    bool tryGetStageRecord(const std::string& id, StagePlayRecord& rec) const;
    bool tryGetChapterRecord(int id, ChapterPlayRecord& rec) const;
    bool getGreatestChapterRecord(ChapterPlayRecord& rec) const;  // false without an id above 0
    // True for a new record, false for one that replaces another; none, and an error in the log, without an
    // id.
    std::optional<bool> setStageRecord(const StagePlayRecord& rec, bool autoSave = true);
    std::optional<bool> setChapterRecord(const ChapterPlayRecord& rec, bool autoSave = true);

    const std::optional<ChapterStagePair>& lastFirstClearedChapterStageInfo() const {
        return _lastFirstCleared;
    }
    void setLastFirstClearedChapterStageInfo(std::optional<ChapterStagePair> pair, bool autoSave = true);

    // --- the choice on the home page

    int selectedChapter() const { return _selectedChapter; }
    const std::optional<std::string>& selectedStage() const { return _selectedStage; }
    DifficultyMode getPrevDifficulty() const { return _selectedDifficulty; }
    MissionMode getPrevMissionMode() const { return _selectedMissionMode; }
    void setSelectedChapter(int chapterId, bool autoSave = true);
    void setSelectedStage(std::optional<std::string> stageId, bool autoSave = true);
    void setSelectedDifficulty(DifficultyMode difficulty, bool autoSave = true);
    void setSelectedMissionMode(MissionMode missionMode, bool autoSave = true);

    // --- the patrol. Times are Unix milliseconds, and unset up to 1; stacks are kept to two decimals.

    std::int64_t lastPatrolRedeemTime() const { return _lastPatrolRedeemTime; }
    std::int64_t lastPatrolStackUpdateTime() const { return _lastPatrolStackUpdateTime; }  // a whole hour
    double patrolBlueprintStack() const { return _patrolBlueprintStack; }
    double patrolGearStack() const { return _patrolGearStack; }
    void setPatrolRedeemTime(std::int64_t time, bool autoSave = true);
    void setPatrolStackUpdateTime(std::int64_t time, bool autoSave = true);
    void setPatrolBlueprintStack(double stack, bool autoSave = true);
    void setPatrolGearStack(double stack, bool autoSave = true);
    void initPatrolRewardTime();  // starts the patrol now and saves, unless it is under way

    static constexpr std::int64_t HOUR = 3'600'000;
    static std::int64_t startOfHour(std::int64_t time) { return time - time % HOUR; }

    bool isRatingShown() const { return _isRatingShown; }
    void setRatingPopupShow();  // saves

private:
    void readRecords(const SerializationInfo& info);

    List<StagePlayRecord> _stagePlayRecords;
    List<ChapterPlayRecord> _chapterPlayRecords;
    std::optional<std::string> _selectedStage;
    std::int32_t _selectedChapter = 0;
    DifficultyMode _selectedDifficulty = DifficultyMode::Normal;
    MissionMode _selectedMissionMode = MissionMode::Main;
    std::int64_t _lastPatrolRedeemTime = 0, _lastPatrolStackUpdateTime = 0;
    double _patrolBlueprintStack = 0, _patrolGearStack = 0;
    bool _isRatingShown = false;
    std::optional<ChapterStagePair> _lastFirstCleared;
};

}
