/*
 * Fills a carousel with one card per chapter and lets the player turn it, switch the difficulty
 * and confirm. setData rebuilds the cards for each question; turnTo moves the selection, and
 * describe brings name, text and lock in line with the card in focus. Modes are kept apart from
 * the cards, so they stay as they are while the player leafs. The popup ends in hideAndResolve,
 * with the choice or with an empty result.
 */
#include "screens/home/chapterpicker.h"

#include "screens/router/popups.h"

namespace Tavik {

ChapterSelectionFSPopUp::ChapterSelectionFSPopUp() {
    using enum DifficultyMode;
    // The empty result has confirmed false, which the asker reads as cancelled.
    for (auto* button : {&_blocking, &_back}) button->setLeftClick([this] { hideAndResolve({}); });
    _select.setLeftClick({this, &ChapterSelectionFSPopUp::confirmChapterSelection});
    _previous.setLeftClick([this] { turnTo(_cards.selectedIndex() - 1); });
    _next.setLeftClick([this] { turnTo(_cards.selectedIndex() + 1); });
    // Covers changes of focus that the carousel reports itself, without turnTo.
    _cards.setSelectionFocusedCallback([this](const Ptr<ChapterCardElement>& card) { describe(*card); });
    _difficultySwitch.setLeftClick([this] { setModes(_missionMode, _difficulty == Normal ? Hard : Normal); });
    _mainMode.setLeftClick([this] { setModes(MissionMode::Main, _difficulty); });
    _eventMode.setLeftClick([] { showMenuMessage(LocalizationKey{"ui_chapter_no_events"}.localized()); });
}

ChapterSelectionFSPopUp& ChapterSelectionFSPopUp::show(const std::string& groupName,
                                                       const GameStateID& stateId) {
    return UIPanelElementManager::showPopupPanel<ChapterSelectionFSPopUp>(groupName, stateId);
}

void ChapterSelectionFSPopUp::setData(const ChapterSelectionDesc& desc) {
    _cards.sequence->clear();
    for (auto& chapter : desc.allChapters) addCard(chapter);
    setModes(desc.missionMode, desc.difficulty);
    // With the ids 1, 2, 3 and a current 3 this gives index 2. A chapter missing from the list,
    // such as one of the developers, falls back to the first card.
    auto current = std::ranges::find(desc.allChapters, desc.currentChapterId, &ChapterDisplayDesc::id);
    turnTo(current == desc.allChapters.end() ? 0 : int(current - desc.allChapters.begin()));
}

void ChapterSelectionFSPopUp::addCard(const ChapterDisplayDesc& chapter) {
    // The count before adding is the new card's index, from 0.
    auto card = makePtr<ChapterCardElement>(_cards.Count());
    card->setChapterId(chapter.id);
    card->setChapterCover(chapter.coverName);
    card->setName(formatText("{0}.{1}", chapter.id, chapter.name));
    card->setDesc(chapter.desc);
    card->setUnlocked(chapter.isUnlocked);
    _cards.sequence->add(card);
}

void ChapterSelectionFSPopUp::turnTo(int index) {
    // Stops the arrows at both ends, and leaves an empty list without a selection.
    if (index < 0 || index >= _cards.Count()) return;
    _cards.setSelectionToIndex(index);
    describe(*_cards.selectedElement);
}

void ChapterSelectionFSPopUp::describe(const ChapterCardElement& card) {
    setProperty("CHAPTER_NAME", card.chapterName);
    auto chapter = ChapterInfo::manager().get(card.chapterId);
    // The chapter's own text goes first; the card's is used only if no chapter has this id.
    setProperty("CHAPTER_DESC", chapter ? chapter->descLocalizationKey.localized() : card.chapterDesc);
    _select.setEnabled(card.isUnlocked);
    _lockStatement.setEnabled(!card.isUnlocked);
    // Names the chapter before by its id, so a locked chapter 4 points to 3; this counts on ids
    // without gaps.
    _lockStatement.setText(
        formatText(LocalizationKey{"ui_chapter_lock_statement"}.localized(), card.chapterId - 1));
}

void ChapterSelectionFSPopUp::setModes(MissionMode mission, DifficultyMode difficulty) {
    _missionMode = mission;
    _difficulty = difficulty;
    for (auto* part : std::initializer_list<UIElement*>{this, &_difficultySwitch, &_select})
        part->setProperty("state", stateText(difficulty));

    bool isHard = difficulty == DifficultyMode::Hard;
    // The switch is labelled with the difficulty it leads to: on Hard it offers normal.
    LocalizationKey other{isHard ? "ui_stage_difficulty_toggle_normal" : "ui_stage_difficulty_toggle_hard"};
    _difficultySwitch.setProperty("TOGGLE_DIFFICULTY", other.localized());
    // Main on Hard gives "Hard-active" for the main button and "inactive" for the event button.
    auto* active = isHard ? "Hard-active" : "active";
    _mainMode.setProperty("state", mission == MissionMode::Main ? active : "inactive");
    _eventMode.setProperty("state", mission == MissionMode::Event ? active : "inactive");
}

void ChapterSelectionFSPopUp::confirmChapterSelection() {
    // stageId stays empty, which makes the home page take the chapter's first stage.
    hideAndResolve({.confirmed = true,
                    .selectedChapterId = _cards.selectedElement->chapterId,
                    .difficulty = _difficulty,
                    .missionMode = _missionMode});
}

}
