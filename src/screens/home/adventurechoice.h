#pragma once
// The chapter and stage that the player has chosen on the home page, and the way from there into a run.
#include "screens/home/homepage.h"

namespace Tavik {

class AdventureChoice {
public:
    // Shows what was chosen last, and lets the player change it until the page hides.
    void showOn(MainMenuHomePageUI& page);
    // Pays the stamina and leaves the main menu, or tells the player that he has too little.
    void goToDungeon() const;

    static std::string getStageRecordDesc(const std::string& stageId);  // how far he has come there

private:
    void showChapterSelectionPopUp();
    void setChapterSelection(const ChapterSelectionResult& result);
    void showChapter(const ChapterInfo& chapter);
    void onStageNodeClicked(StageSelectionUI::StageNodeElement& node);
    bool setStageSelection(const std::string& stageId);

    MainMenuHomePageUI* _page = nullptr;
    ChapterSelectionResult _chapter;
    std::string _stageId;
};

}
