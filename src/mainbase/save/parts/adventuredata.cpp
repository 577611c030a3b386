/*
 * Keeps the player's progress, choices and patrol in memory and has them saved on change. The
 * constructor checks the records and turns most numbers that are 0 into 1. After that, storeRecord
 * and set do nearly all the writing: they change the field first and then call savePlayerDataIf,
 * so that the save holds the new value. Code that calls several setters in a row can pass autoSave
 * as false for all but the last.
 */
#include "mainbase/save/parts/adventuredata.h"

#include "core/datetimeutil.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/save/savedentries.h"

namespace Tavik {

using namespace SerializationInfoExtension;

namespace {

// A stored 0 becomes 1 unless canBeZero is set: chapter 0 is read as chapter 1. Number may also be
// an enum, hence the casts.
template <class Number>
void readOrOne(const SerializationInfo& info, std::string_view key, Number& number, bool canBeZero = false) {
    number = SavedEntries::readNumber(info, key, Number(1));
    if (number == Number(0) && !canBeZero) number = Number(1);
}

// Needed because storeRecord replaces only the first match, and a second record would stay behind
// with old values.
template <class Record, class Id> void requireUnique(const List<Record>& records, Id Record::*id) {
    // By reference, as rows are told apart by address: a row is refused when its id leads findRow
    // to another row. With copies, no address would match.
    for (auto& record : records)
        if (findRow(records, id, record.*id) != &record)
            throw SerializationException(formatText("The save has two records of {0}.", record.*id));
}

// True when the record is new.
template <class Record, class Id>
bool storeRecord(List<Record>& records, Id Record::*id, const Record& record, bool autoSave) {
    auto found = std::ranges::find(records, record.*id, id);
    // Settled before push_back, which moves the end and may move the rows.
    bool isNew = found == records.end();
    if (isNew)
        records.push_back(record);
    else
        *found = record;
    savePlayerDataIf(autoSave);
    return isNew;
}

template <class T> void set(T& field, T value, bool autoSave = true) {
    field = std::move(value);
    savePlayerDataIf(autoSave);
}

// 1.239 becomes 123.9, then 124, then 1.24; 0.125 becomes 12.5, then 12, then 0.12.
double toTwoDecimals(double value) { return std::nearbyint(value * 100) / 100; }  // halves to even

}

AdventureData::AdventureData(const SerializationInfo& info) {
    readRecords(info);
    _selectedStage = tryGet<std::optional<std::string>>(info, "selectedStage", "");
    readOrOne(info, "selectedChapter", _selectedChapter);
    readOrOne(info, "selectedDifficulty", _selectedDifficulty);
    readOrOne(info, "selectedMissionMode", _selectedMissionMode);
    // Has to be read before the stacks, as hasSetOut is taken from it. A 0 that becomes 1 here
    // still counts as unset.
    readOrOne(info, "lastPatrolRedeemTime", _lastPatrolRedeemTime);
    readOrOne(info, "lastPatrolStackUpdateTime", _lastPatrolStackUpdateTime);
    // A save that was read before the first patrol has one of each for it. Once it has set out, a 0 is what
    // was left by who took it all.
    bool hasSetOut = _lastPatrolRedeemTime > 1;
    readOrOne(info, "patrolBlueprintStack", _patrolBlueprintStack, hasSetOut);
    readOrOne(info, "patrolGearStack", _patrolGearStack, hasSetOut);
    _isRatingShown = tryGetBoolean(info, "isRatingShown", false);
    // If it is missing, that is only logged: the pair stays empty and the save is still read,
    // while bad records in readRecords throw.
    if (info.has("lastFirstClearedChapterStageInfo"))
        info.read("lastFirstClearedChapterStageInfo", _lastFirstCleared);
    else
        LogUtil::logError("AdventureData: SerializationException lastFirstClearedChapterStageInfo");
}

void AdventureData::readRecords(const SerializationInfo& info) {
    tryGetList(info, "stagePlayRecords", _stagePlayRecords);
    // Checked on its own, since a single empty id would pass requireUnique.
    if (findRow(_stagePlayRecords, &StagePlayRecord::stageId, ""))
        throw SerializationException("The save has a stage without an id.");
    requireUnique(_stagePlayRecords, &StagePlayRecord::stageId);
    tryGetList(info, "chapterPlayRecords", _chapterPlayRecords, "AdventureData");
    requireUnique(_chapterPlayRecords, &ChapterPlayRecord::chapterId);
}

void AdventureData::GetObjectData(SerializationWriter& w) const {
    w("stagePlayRecords", _stagePlayRecords)("chapterPlayRecords", _chapterPlayRecords);
    w("selectedStage", _selectedStage)("selectedChapter", _selectedChapter);
    w("selectedDifficulty", _selectedDifficulty)("selectedMissionMode", _selectedMissionMode);
    w("lastPatrolRedeemTime", _lastPatrolRedeemTime)("lastPatrolStackUpdateTime", _lastPatrolStackUpdateTime);
    w("patrolBlueprintStack", _patrolBlueprintStack)("patrolGearStack", _patrolGearStack);
    w("isRatingShown", _isRatingShown)("lastFirstClearedChapterStageInfo", _lastFirstCleared);
}

std::string AdventureData::toText() const {
    return formatText(
        "AdventureData {{ selectedStage = {0}, selectedChapter = {1}, lastPatrolRedeemTime = {2}, "
        "lastPatrolStackUpdateTime = {3}, patrolBlueprintStack = {4}, patrolGearStack = {5}, "
        "isRatingShown = {6}, lastFirstClearedChapterStageInfo = {7} }}",
        _selectedStage, _selectedChapter, _lastPatrolRedeemTime, _lastPatrolStackUpdateTime,
        _patrolBlueprintStack, _patrolGearStack, _isRatingShown, _lastFirstCleared);
}

// --- records

bool AdventureData::tryGetStageRecord(const std::string& id, StagePlayRecord& rec) const {
    return tryGetRow(_stagePlayRecords, &StagePlayRecord::stageId, id, rec);
}

bool AdventureData::tryGetChapterRecord(int id, ChapterPlayRecord& rec) const {
    return tryGetRow(_chapterPlayRecords, &ChapterPlayRecord::chapterId, id, rec);
}

bool AdventureData::getGreatestChapterRecord(ChapterPlayRecord& rec) const {
    // Whatever rec held before is gone, even when the result is false. The list is in no set
    // order, so all of it is searched: ids 2, 5 and 3 give the record of 5.
    rec = {};
    for (auto& chapter : _chapterPlayRecords)
        if (chapter.chapterId > rec.chapterId) rec = chapter;
    return rec.chapterId > 0;
}

std::optional<bool> AdventureData::setStageRecord(const StagePlayRecord& rec, bool autoSave) {
    // Trimmed for the check alone: an id of only spaces is refused, but a good one is stored as it
    // came. A refused record causes no save.
    if (!trimText(rec.stageId).empty())
        return storeRecord(_stagePlayRecords, &StagePlayRecord::stageId, rec, autoSave);
    LogUtil::logError("setStageRecord: stageId is null or empty");
    return std::nullopt;
}

std::optional<bool> AdventureData::setChapterRecord(const ChapterPlayRecord& rec, bool autoSave) {
    if (rec.chapterId != 0)
        return storeRecord(_chapterPlayRecords, &ChapterPlayRecord::chapterId, rec, autoSave);
    LogUtil::logError("setChapterRecord: Cannot Set ChapterId 0");
    return std::nullopt;
}

void AdventureData::setLastFirstClearedChapterStageInfo(std::optional<ChapterStagePair> pair, bool autoSave) {
    set(_lastFirstCleared, std::move(pair), autoSave);
}

// --- the choice

void AdventureData::setSelectedChapter(int chapterId, bool autoSave) {
    set(_selectedChapter, chapterId, autoSave);
}
void AdventureData::setSelectedStage(std::optional<std::string> stageId, bool autoSave) {
    set(_selectedStage, std::move(stageId), autoSave);
}
void AdventureData::setSelectedDifficulty(DifficultyMode difficulty, bool autoSave) {
    set(_selectedDifficulty, difficulty, autoSave);
}
void AdventureData::setSelectedMissionMode(MissionMode missionMode, bool autoSave) {
    set(_selectedMissionMode, missionMode, autoSave);
}

// --- the patrol

void AdventureData::setPatrolRedeemTime(std::int64_t time, bool autoSave) {
    set(_lastPatrolRedeemTime, time, autoSave);
}
void AdventureData::setPatrolStackUpdateTime(std::int64_t time, bool autoSave) {
    set(_lastPatrolStackUpdateTime, time, autoSave);
}
// The stack kept can differ a little from the one passed: 2.346 is kept as 2.35.
void AdventureData::setPatrolBlueprintStack(double stack, bool autoSave) {
    set(_patrolBlueprintStack, toTwoDecimals(stack), autoSave);
}
void AdventureData::setPatrolGearStack(double stack, bool autoSave) {
    set(_patrolGearStack, toTwoDecimals(stack), autoSave);
}

void AdventureData::initPatrolRewardTime() {
    // Both times must be set; if either is not, both start anew.
    if (_lastPatrolRedeemTime > 1 && _lastPatrolStackUpdateTime > 1) return;
    // Set directly, so that the setter below saves both times at once.
    _lastPatrolRedeemTime = DateTimeUtil::now();
    // Falls back to the whole hour: 10,000,000 less its rest of 2,800,000 gives 7,200,000.
    setPatrolStackUpdateTime(startOfHour(_lastPatrolRedeemTime));
}

void AdventureData::setRatingPopupShow() { set(_isRatingShown, true); }

}
