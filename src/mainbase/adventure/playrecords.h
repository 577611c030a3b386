/*
 * Holds plain values that know how to compare, print and list themselves. Each `fields` passes its
 * members to a FieldList under fixed names, so a new member has to be added there as well as in
 * `toText`; the defaulted comparison picks it up by itself.
 */
#pragma once
// What the save keeps of each stage and chapter that the player has reached.
#include "basics/names.h"

namespace Tavik {

struct StagePlayRecord {
    struct PlayResult {
        float surviveTime = 0;  // in seconds
        std::uint32_t killCount = 0, reviveCount = 0;

        // Compares the time exactly, without a tolerance for floats.
        bool operator==(const PlayResult&) const = default;
        std::string toText() const;
        void fields(FieldList& f) {
            f("surviveTime", surviveTime)("killCount", killCount)("reviveCount", reviveCount);
        }
    };

    std::string stageId;
    std::int32_t totalPlayCount = 0, totalClearCount = 0;
    float completeRate = 0;
    PlayResult bestResult;  // the longest run

    StagePlayRecord() = default;
    explicit StagePlayRecord(std::string stageId) : stageId(std::move(stageId)) {}

    // Derived from the count, so there is no second flag to keep in step.
    bool hasCleared() const { return totalClearCount > 0; }

    bool operator==(const StagePlayRecord&) const = default;
    std::string toText() const;
    void fields(FieldList& f) {
        f("totalPlayCount", totalPlayCount)("totalClearCount", totalClearCount);
        f("completeRate", completeRate)("bestResult", bestResult)("stageId", stageId);
    }
};

struct ChapterPlayRecord {
    std::int32_t chapterId = 0;
    bool hasCleared = false;

    // The members left out keep their defaults, so the chapter starts as not cleared.
    static ChapterPlayRecord firstPlayThrough(int chapterId) { return {chapterId}; }

    bool operator==(const ChapterPlayRecord&) const = default;
    std::string toText() const;
    void fields(FieldList& f) { f("hasCleared", hasCleared)("chapterId", chapterId); }
};

struct ChapterStagePair {
    std::int32_t chapterId = 0;
    std::string stageId;

    // A default pair is invalid: its chapter is 0 and its stage empty.
    bool isValid() const { return chapterId >= 1 && !stageId.empty(); }

    bool operator==(const ChapterStagePair&) const = default;
    std::string toText() const;
    void fields(FieldList& f) { f("chapterId", chapterId)("stageId", stageId); }
};

}
