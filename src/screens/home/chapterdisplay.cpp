/*
 * Turns chapter and stage data into the plain descriptions that the home page and the picker draw,
 * asking the adventure service what is unlocked.
 */
#include "screens/home/chapterdisplay.h"

namespace Tavik {

List<StageDisplayDesc> ChapterDisplayUtil::toStageDisplay(const List<ChapterStage>& stages) {
    List<StageDisplayDesc> shown;
    // The existence of a record is what unlocks a stage, whatever the record says; the order of
    // the stages is kept.
    for (auto& stage : stages)
        shown.push_back(
            {stage.stageId, MainBaseServices::adventure().getStageRecord(stage.stageId).has_value()});
    return shown;
}

List<ChapterDisplayDesc> ChapterDisplayUtil::toChapterDisplay(const List<Info<ChapterInfo>>& infos) {
    List<ChapterDisplayDesc> shown;
    for (auto& chapter : infos) {
        if (chapter->isDev()) continue;
        bool isUnlocked = MainBaseServices::adventure().getChapterRecord(chapter->chapterId).has_value();
        shown.push_back({chapter->chapterId, chapter->coverPath, chapter->nameLocalizationKey.localized(), "",
                         isUnlocked});
    }
    return shown;
}

ChapterSelectionResult ChapterDisplayUtil::getLastSelectedChapter(
    const AdventureService::AdventureInfo& advInfo) {
    // Forced, so that AdventureChoice shows it even if it equals the chapter it already holds.
    return {.confirmed = true,
            .selectedChapterId = advInfo.chapterId,
            .difficulty = advInfo.difficulty,
            .missionMode = advInfo.missionMode,
            .forceRefresh = true,
            .stageId = advInfo.stageId};
}

}
