#pragma once
// The middle of the home page: the chapter's name and cover, and its stages as nodes along a way.
#include "screens/home/chapterdisplay.h"
#include "ui/choice/selectiontoggler.h"
#include "ui/element/controls.h"
#include "ui/element/displays.h"
#include "ui/element/sequence.h"

namespace Tavik {

namespace StageSelectionUI {

NAMED_ENUM(ButtonTheme, std::uint8_t, Normal_Normal, Normal_Hard, Selected_Normal, Selected_Hard, Locked);

ButtonTheme getThemeState(DifficultyMode mode, bool isSelected, bool isUnlocked);

class StageNodeElement : public ButtonElement, public ISelectableElement {
public:
    explicit StageNodeElement(int index) : index(index) {}

    void setStageNumber(int number) { setProperty("STAGE_NUM", toText(number)); }
    void setStageId(const std::string& id) { stageId = id; }
    void enableProgressBar(bool enable) { _progressBar.setEnabled(enable); }  // the way from the stage before
    void setTheme(DifficultyMode mode, bool unlocked);
    void setIsSelected(bool selected) override;

    const int index;  // in its chapter
    std::string stageId;
    bool isUnlocked = false;

private:
    UIElement _progressBar{*this, "UIE_progress_bar"};
    DifficultyMode _difficultyMode{};
    bool _isSelected = false;
};

}

struct ChapterCardButtonElement final : ButtonElement {
    using ButtonElement::ButtonElement;
    void setSpriteName(const std::string& name) { setProperty("spriteName", name); }
};

class MenuChapterGroupElement : public UIElement {
public:
    using Node = StageSelectionUI::StageNodeElement;
    using UIElement::UIElement;

    void setChapterGroupDisplay(const ChapterGroupDisplayDesc& desc);
    void setChapterHeader(const std::string& chapterName) { _header.setText(chapterName); }
    void setChapterCover(const std::string& spriteName) { _cover.setSpriteName(spriteName); }
    void setStageRecordDesc(const std::string& clearDesc) { _record.setText(clearDesc); }
    void setStages(const List<StageDisplayDesc>& stages, DifficultyMode difficultyMode);

    void setStageSelectedState(Node& node);
    void setStageSelectedState(int eleOrderedIdx);             // from 0; ignored where there is no such stage
    Node* getStageNodeById(const std::string& stageId) const;  // may be none

    void setChapterButtonCallback(ElementCallback<> callback) { _cover.setLeftClick(std::move(callback)); }
    void setStageSelectedCallback(std::function<void(Node&)> callback) {
        _onStageSelected = std::move(callback);
    }
    void resetCallBack();

private:
    TextElement _header{*this, "UIE_Text_ChapterHeader"}, _record{*this, "UIE_Text_ChapterClearDesc"};
    ChapterCardButtonElement _cover{*this, "UIE_Button_Chapter"};
    // The last stage comes first, so that each node is drawn over the way that leads on from it.
    StaticUISequence<Node> _nodes{*this, "UIE_List_StageNodes"};
    Node* _selectedNode = nullptr;
    std::function<void(Node&)> _onStageSelected;
};

}
