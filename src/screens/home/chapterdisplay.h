#pragma once
// Chapters and stages as the home page and the chapter picker show them.
#include "mainbase/adventure/adventureservice.h"

namespace Tavik {

struct ChapterDisplayDesc {
    int id = 0;
    std::string coverName, name, desc;
    bool isUnlocked = false;
};

struct StageDisplayDesc {
    std::string id;
    bool isUnlocked = false;
};

struct ChapterGroupDisplayDesc {
    std::string chapterName, chapterCoverName, chapterRecordDesc = {}, chapterDesc = {};
    DifficultyMode difficulty{};
    List<StageDisplayDesc> stages;
};

// What the picker is asked.
struct ChapterSelectionDesc {
    MissionMode missionMode{};
    DifficultyMode difficulty{};
    List<ChapterDisplayDesc> allChapters;
    int currentChapterId = 0;
};

// What it answers. As it is at first, the player has cancelled.
struct ChapterSelectionResult {
    bool confirmed = false;
    int selectedChapterId = 0;
    DifficultyMode difficulty{};
    MissionMode missionMode{};
    bool forceRefresh = false;  // it is shown also where nothing has changed
    std::string stageId = {};   // empty for the first of the chapter

    bool isContentEqual(const ChapterSelectionResult& other) const {
        return selectedChapterId == other.selectedChapterId && difficulty == other.difficulty &&
               missionMode == other.missionMode;
    }
};

struct ChapterDisplayUtil {
    static List<StageDisplayDesc> toStageDisplay(const List<ChapterStage>& stages);
    static List<ChapterDisplayDesc> toChapterDisplay(
        const List<Info<ChapterInfo>>& infos);  // but those of developers
    static ChapterSelectionResult getLastSelectedChapter(const AdventureService::AdventureInfo& advInfo);
};

}
