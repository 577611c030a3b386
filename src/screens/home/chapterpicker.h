/*
 * Asks the player for a chapter and answers through a future. The asker hands over a
 * ChapterSelectionDesc, setData spreads it over cards and modes, and confirming or closing
 * resolves the answer. A cancelled question is answered too, so the asker has to look at
 * confirmed.
 */
#pragma once
// Where the player leafs through the chapters, and picks one and its difficulty.
//
//   menuPopup<ChapterSelectionFSPopUp>().inquire(desc).onSuccess(...);
#include "flow/gamestateid.h"
#include "screens/home/chapterdisplay.h"
#include "ui/choice/carousel.h"
#include "ui/panel/asyncpopup.h"

namespace Tavik {

// One chapter in the carousel. It keeps the values it was given beside the parts that draw them,
// because the popup reads them back when it describes or confirms the card.
class ChapterCardElement final : public UIElement {
public:
    explicit ChapterCardElement(int elementIndex) : elementIndex(elementIndex) {}

    void setChapterId(int id) { chapterId = id; }
    void setName(const std::string& name) { chapterName = name; }
    void setDesc(const std::string& desc) { chapterDesc = desc; }
    void setChapterCover(const std::string& chapterCover) { _cover.setSpriteName(coverName = chapterCover); }
    // Stores the flag and shows the lock for its opposite: true switches the lock off.
    void setUnlocked(bool unlocked) { _lock.setEnabled(!(isUnlocked = unlocked)); }

    // The place in the carousel from 0, not to be confused with chapterId.
    const int elementIndex;
    int chapterId = 0;
    std::string chapterName, chapterDesc, coverName;
    bool isUnlocked = false;

private:
    SpriteElement _cover{*this, "UIE_Image_ChapterCardCover"};
    UIElement _lock{*this, "UIE_Panel_Locked"};
};

class ChapterSelectionFSPopUp final
    : public AsyncPopupPanelElement<ChapterSelectionDesc, ChapterSelectionResult> {
public:
    ChapterSelectionFSPopUp();
    static ChapterSelectionFSPopUp& show(const std::string& groupName, const GameStateID& stateId);
    Future<ChapterSelectionResult> inquire(ChapterSelectionDesc desc) { return enquire(std::move(desc)); }
    PanelType panelType() const override { return PanelType::FullScreen; }

private:
    void setData(const ChapterSelectionDesc& desc) override;
    // Closing counts as cancelling, just like the back button.
    void onClickClose(const Sender&) override { hideAndResolve({}); }
    void addCard(const ChapterDisplayDesc& chapter);
    // Ignores an index outside the list, so callers may pass one step too far.
    void turnTo(int index);
    // Also decides whether the select button is enabled, so it must run whenever the focus
    // changes.
    void describe(const ChapterCardElement& card);
    void setModes(MissionMode mission, DifficultyMode difficulty);
    void confirmChapterSelection();

    ButtonElement _blocking{*this, "blocking"}, _back{*this, "backButton"};
    ButtonElement _mainMode{*this, "UIE_Button_MainMissionMode"},
        _eventMode{*this, "UIE_Button_EventMissionMode"};
    ButtonElement _difficultySwitch{*this, "UIE_Button_DifficultySwitch"},
        _select{*this, "UIE_Button_SelectStage"};
    ButtonElement _previous{*this, "UIE_Button_PrevChapter"}, _next{*this, "UIE_Button_NextChapter"};
    CarouselElement<ChapterCardElement> _cards{*this, "UIE_ListView_ChapterCardList", /*useDefaultSeq=*/true};
    TextElement _lockStatement{*this, "UIE_Text_LockStatement"};
    // The modes as set in the popup; they reach the asker only on confirming.
    MissionMode _missionMode{};
    DifficultyMode _difficulty{};
};

}
