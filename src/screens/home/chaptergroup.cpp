/*
 * Draws a chapter as a header, a cover and a row of stage nodes, and keeps at most one node
 * highlighted. setStages builds the nodes anew for each chapter; a tap on one only reaches the
 * stored callback, and it is the listener who decides whether the highlight moves. Each node works
 * out its look from difficulty, lock and selection together.
 */
#include "screens/home/chaptergroup.h"

namespace Tavik {

namespace StageSelectionUI {

ButtonTheme getThemeState(DifficultyMode mode, bool isSelected, bool isUnlocked) {
    using enum ButtonTheme;
    if (!isUnlocked) return Locked;
    switch (mode) {
        case DifficultyMode::None:
            return Locked;
        case DifficultyMode::Normal:
            return isSelected ? Selected_Normal : Normal_Normal;
        case DifficultyMode::Hard:
            return isSelected ? Selected_Hard : Normal_Hard;
    }
    // Locked stages have returned above, so an unknown mode throws only for an unlocked one.
    throw ArgumentOutOfRangeException("mode");
}

void StageNodeElement::setTheme(DifficultyMode mode, bool unlocked) {
    _difficultyMode = mode;
    isUnlocked = unlocked;
    // The theme's own name is the state of the view: unlocked, selected and Hard gives
    // "Selected_Hard".
    auto theme = enumName(getThemeState(mode, _isSelected, unlocked));
    setProperty("state", theme);
    _progressBar.setProperty("state", theme);
}

void StageNodeElement::setIsSelected(bool selected) {
    _isSelected = selected;
    setTheme(_difficultyMode, isUnlocked);
}

}

void MenuChapterGroupElement::setChapterGroupDisplay(const ChapterGroupDisplayDesc& desc) {
    setChapterHeader(desc.chapterName);
    setChapterCover(desc.chapterCoverName);
    setStages(desc.stages, desc.difficulty);
}

void MenuChapterGroupElement::setStages(const List<StageDisplayDesc>& stages, DifficultyMode difficultyMode) {
    // Has to be forgotten along with the nodes, or the next selection would call setIsSelected on
    // a node of the old list.
    _selectedNode = nullptr;
    _nodes.clearSequence();
    // Three stages are added with the indexes 2, 1, 0 and the numbers 3, 2, 1. A blank id is
    // skipped without renumbering the others.
    for (int index = int(stages.size()) - 1; index >= 0; --index) {
        if (trimText(stages[index].id).empty()) continue;
        Node& node = _nodes.addElement(index);
        node.setStageNumber(index + 1);
        node.setStageId(stages[index].id);
        // The first stage has none before it, so no way leads to it.
        node.enableProgressBar(index > 0);
        node.setTheme(difficultyMode, stages[index].isUnlocked);
        node.setLeftClick([this, &node] {
            // Looked up at the tap, so the callback may be set or dropped after the nodes are
            // built.
            if (_onStageSelected) _onStageSelected(node);
        });
    }
}

void MenuChapterGroupElement::setStageSelectedState(Node& node) {
    if (_selectedNode) _selectedNode->setIsSelected(false);
    _selectedNode = &node;
    node.setIsSelected(true);
}

void MenuChapterGroupElement::setStageSelectedState(int eleOrderedIdx) {
    for (Node& node : _nodes)
        if (node.index == eleOrderedIdx) setStageSelectedState(node);
}

// The pointer holds only until setStages builds the next list.
MenuChapterGroupElement::Node* MenuChapterGroupElement::getStageNodeById(const std::string& stageId) const {
    for (Node& node : _nodes)
        if (node.stageId == stageId) return &node;
    return nullptr;
}

void MenuChapterGroupElement::resetCallBack() {
    _cover.resetCallback();
    _onStageSelected = nullptr;
}

}
