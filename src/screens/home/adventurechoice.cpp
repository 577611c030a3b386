/*
 * Keeps the chapter, difficulty and stage that the next run will use, and the home page in step
 * with them. Each choice of chapter goes through setChapterSelection, whether it comes from the
 * adventure service on showing or from the picker later; what passes its checks is stored and
 * drawn by showChapter, which also settles the stage. A tap on a stage leaves the chapter alone.
 * showOn has to come first, since the drawing steps use _page unchecked.
 */
#include "screens/home/adventurechoice.h"

#include "data/battle/stages/stageinfo.h"
#include "mainbase/adventure/dungeonservice.h"
#include "screens/home/chapterpicker.h"
#include "screens/router/popups.h"

namespace Tavik {

void AdventureChoice::showOn(MainMenuHomePageUI& page) {
    _page = &page;
    page.UIE_ChapterGroup.setChapterButtonCallback({this, &AdventureChoice::showChapterSelectionPopUp});
    page.UIE_ChapterGroup.setStageSelectedCallback([this](auto& node) { onStageNodeClicked(node); });
    setChapterSelection(
        ChapterDisplayUtil::getLastSelectedChapter(MainBaseServices::adventure().getRecentAdventureInfo()));
}

void AdventureChoice::goToDungeon() const {
    if (_stageId.empty()) LogUtil::logError("StageId is null");  // startRun tells the player
    DungeonService::startRun(_chapter.selectedChapterId, _stageId, _chapter.difficulty, _chapter.missionMode);
}

// ---- the chapter

void AdventureChoice::showChapterSelectionPopUp() {
    auto& picker = menuPopup<ChapterSelectionFSPopUp>();
    auto chapters = ChapterDisplayUtil::toChapterDisplay(ChapterInfo::manager().values());
    picker.inquire({_chapter.missionMode, _chapter.difficulty, chapters, _chapter.selectedChapterId})
        .onSuccess([this](const ChapterSelectionResult& result) { setChapterSelection(result); });
    _page->adjustCanvasForFullScreenPanel(&picker);
}

void AdventureChoice::setChapterSelection(const ChapterSelectionResult& result) {
    // A forced result skips both checks: on showing, the page must be filled even where the
    // chapter is the same as before.
    if (!result.forceRefresh) {
        if (!result.confirmed) return LogUtil::log("Chapter Result Not Changed : User Canceled");
        // The comparison leaves the stage out, so confirming the chapter already shown keeps the
        // stage that was tapped there.
        if (result.isContentEqual(_chapter))
            return LogUtil::log("Chapter Result Not Changed : Content Equal");
    }
    int id = result.selectedChapterId;
    Info<ChapterInfo> chapter;
    if (!ChapterInfo::manager().tryGetValue(id, chapter))
        return LogUtil::logError(formatText("ChapterInfo {0} not found", id));
    if (chapter->isDev())
        LogUtil::logWarning(formatText("ChapterId {0} is a DEV stage", id));
    else if (!chapter->isValid())
        LogUtil::logError(formatText("ChapterId {0} is not a Valid stage", id));

    // Lives until the function returns, so it spans the stage posted within showChapter as well as
    // the chapter saved last.
    OneWrite write;
    // Must be stored first, because showChapter takes the difficulty and the stage from _chapter.
    _chapter = result;
    showChapter(*chapter);
    playerSave().adventure->setSelectedChapter(id);
}

void AdventureChoice::showChapter(const ChapterInfo& chapter) {
    auto& group = _page->UIE_ChapterGroup;
    group.setChapterGroupDisplay({.chapterName = chapter.nameLocalizationKey.localized(),
                                  .chapterCoverName = chapter.coverPath,
                                  .difficulty = _chapter.difficulty,
                                  .stages = ChapterDisplayUtil::toStageDisplay(chapter.stages)});
    // Without stages the old id has to go, or goToDungeon would pass on a stage of the former
    // chapter.
    if (chapter.stages.empty()) {
        _stageId.clear();
        return group.setStageRecordDesc("");
    }
    std::string stageId = _chapter.stageId;
    // The debug page can leave a stage chosen that lies in another chapter.
    bool isElsewhere = StageInfo::manager().containsKey(stageId) && !chapter.getStage(stageId);
    // The picker leaves stageId empty, so a newly picked chapter opens at its first stage.
    if (trimText(stageId).empty() || isElsewhere) stageId = chapter.stages[0].stageId;
    auto* node = setStageSelection(stageId) ? group.getStageNodeById(stageId) : nullptr;
    group.setStageRecordDesc(getStageRecordDesc(stageId));
    group.setStageSelectedState(node ? node->index : 0);
}

// ---- the stage

void AdventureChoice::onStageNodeClicked(StageSelectionUI::StageNodeElement& node) {
    if (!node.isUnlocked) return showMenuMessage(VoPurchase::MessageType::StageLocked);
    if (!setStageSelection(node.stageId)) return;
    _page->UIE_ChapterGroup.setStageSelectedState(node);
    _page->UIE_ChapterGroup.setStageRecordDesc(getStageRecordDesc(node.stageId));
}

// An unknown id leaves _stageId as it was, and the false result keeps onStageNodeClicked from
// moving the highlight.
bool AdventureChoice::setStageSelection(const std::string& stageId) {
    if (!StageInfo::manager().containsKey(stageId)) {
        LogUtil::logError("StageInfo not found");
        return false;
    }
    _stageId = stageId;
    LogUtil::log("selected " + stageId);
    MainBaseServices::adventure().postSelectedStage(stageId);
    return true;
}

std::string AdventureChoice::getStageRecordDesc(const std::string& stageId) {
    if (trimText(stageId).empty()) return "ERR: MISSING STAGE INFO!";
    auto record = MainBaseServices::adventure().getStageRecord(stageId);
    // A record can exist without a run, since toStageDisplay takes its mere presence as unlocked;
    // hence the look at the play count.
    if (!record || record->totalPlayCount <= 0) return LocalizationKey{"ui_stage_record_none"}.localized();
    if (record->hasCleared()) return LocalizationKey{"ui_stage_record_clear"}.localized();
    // Fractions are cut off: 125.8 becomes 125 and is shown as 2 and 5.
    int seconds = int(record->bestResult.surviveTime);
    return formatText(LocalizationKey{"ui_stage_record_time_fmt"}.localized(), seconds / 60, seconds % 60);
}

}
