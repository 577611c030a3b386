/*
 * Finds a stage by its id, within one chapter or by way of the chapter's number.
 */
#include "data/battle/stages/chapterinfo.h"

namespace Tavik {

const ChapterStage* ChapterInfo::getStage(std::string_view stageId) const {
    // The result points into this chapter's own list.
    for (auto& stage : stages)
        if (stage.stageId == stageId) return &stage;
    return nullptr;
}

const ChapterStage* ChapterInfo::Manager::tryGetStageByChapterIdAndStageId(int chapterId,
                                                                           std::string_view stageId) {
    Info<ChapterInfo> chapter;
    // `chapter` is read only after the lookup has succeeded.
    return manager().tryGetValue(chapterId, chapter) ? chapter->getStage(stageId) : nullptr;
}

}
