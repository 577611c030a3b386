/*
 * Writes the play records out as text, each with its name and its fields; the doubled braces are
 * there because single ones mark the places of the arguments.
 */
#include "mainbase/adventure/playrecords.h"

namespace Tavik {

std::string StagePlayRecord::PlayResult::toText() const {
    return formatText("PlayResult {{ surviveTime = {0}, killCount = {1}, reviveCount = {2} }}", surviveTime,
                      killCount, reviveCount);
}

std::string StagePlayRecord::toText() const {
    // The best result goes in as a whole, so this text has a PlayResult nested within it.
    return formatText(
        "StagePlayRecord {{ stageId = {0}, totalPlayCount = {1}, totalClearCount = {2}, completeRate = {3}, "
        "bestResult = {4} }}",
        stageId, totalPlayCount, totalClearCount, completeRate, bestResult);
}

std::string ChapterPlayRecord::toText() const {
    return formatText("ChapterPlayRecord {{ chapterId = {0}, hasCleared = {1} }}", chapterId, hasCleared);
}

std::string ChapterStagePair::toText() const {
    return formatText("ChapterStagePair {{ chapterId = {0}, stageId = {1} }}", chapterId, stageId);
}

}
