/*
 * Leads the player through three lessons with a staged cast: raise the hero a level, take a
 * companion into the team, merge two cards into the hero. A step shows its state and then names,
 * through ask or waitFor, the event that starts the next, so the methods form a chain from the
 * showing of the page down to sendHome. _characters, _teamSize and _materials hold the whole
 * pretence, and the page, the editor and the merge popup are drawn from them. A new showing starts
 * it over; only the recorded steps outlast it.
 */
#include "screens/tutorial/teamtutorial.h"

#include "data/roster/characters/tutorialcharacters.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "mainbase/account/playerprogressservice.h"
#include "screens/bars/navigationbar.h"
#include "screens/heroes/cardpopup.h"
#include "screens/heroes/mergeconfirmpopup.h"
#include "screens/heroes/mergepopup.h"
#include "screens/lists/characterlistinteractor.h"
#include "screens/router/popups.h"
#include "screens/team/teameditor.h"

namespace Tavik {

namespace {

using Card = CharacterListCardUI;

// These number _characters; 1 is the companion already in the team. NEW_COMPANION also serves as a
// place in the team, which fits because the places are filled in the order of _characters.
constexpr int HERO = 0, NEW_COMPANION = 2, FIRST_MATERIAL = 3;  // among the five

auto& heroCard() { return menuPopup<CharacterCardInfoFsPopup>(); }
auto& editor() { return menuPopup<TeamCharacterFsPopup>(); }
auto& merging() { return menuPopup<CharacterMergeFsPopup>(); }

void reach(TutorialStep step) {
    MainBaseServices::playerProgress().setTutorialStep(step, /*force=*/false, /*sendAnalytics=*/true);
}

// With cards of its own: only those of a tutorial know where they lie.
void fill(CharacterListElement& list, const List<CharacterRecord>& characters) {
    list.setCharacterListAsync(std::nullopt);
    list.setCharacterListAsync(characters, /*showLoading=*/false, /*isTutorialList=*/true);
}

}

// ---- coming and going

void MainMenuTeamUITutorialState::pageUIOnPanelShowing(MainBaseTeamPageUI& page, const Ptr<StateParam>&) {
    page.reset();
    blockStateIds = {&ID, &GameStateID::UI_Main_Home_Tutorial, &GameStateID::UI_Main_Gacha_Tutorial};
    TutorialGuide::showBar(ID);

    // This step is recorded in fillPlace, not at the level-up, so a player who leaves in between
    // starts again with a hero of level 1. Once it is recorded, the lesson opens at the edit
    // button with a hero of level 2.
    bool upgradeFirst =
        MainBaseServices::playerProgress().checkTutorial(TutorialStep::T300_FirstUpgradeCharacter);
    auto& cast = GameConfig::Tutorial::Characters();
    _characters.assign(cast.begin(), cast.end());
    _characters[HERO].level = upgradeFirst ? 1 : 2;
    _teamSize = 2;
    updatePageTeamSetup(page);
    page.setVisible(true);

    if (!upgradeFirst) return pointAtEditButton();
    ask([&page] { return page.teamCharacterView().getTeamSeq()[HERO].rectHandle; },
        page.teamMemberClickedEvent(), &MainMenuTeamUITutorialState::showHeroCard, /*isFlip=*/true);
}

Future<std::any> MainMenuTeamUITutorialState::beginHidePanelAsync(const GameStateID*) {
    // The wait is dropped first, so that no event fired while things are put away can start
    // another step.
    stepRegistration = {};
    _guide.stepAside();
    TutorialGuide::hideBar();
    merging().resetView();
    for (auto* list : {&editor().characterList, &merging().characterList})
        list->setCharacterListAsync(std::nullopt);
    return futures::success();
}

// ---- what the steps share

TaskCancelAction MainMenuTeamUITutorialState::delayShowInvertMaskPanel(TutorialGuide::Target rect,
                                                                       bool showArrow, bool isFlip,
                                                                       int frameCount) {
    using enum TutorialGuide::Arrow;
    auto side = isFlip ? Below : Above;
    return _guide.pointAt(std::move(rect), {}, showArrow ? side : None, frameCount);
}

template <class... A> void MainMenuTeamUITutorialState::waitFor(IVoEvent<A...>& event, Step step) {
    stepRegistration = event.register_([this, step](A...) {
        // Cleared before the step runs, because the step may set the next wait in this same field;
        // clearing it afterwards would throw that wait away.
        stepRegistration = {};
        (this->*step)();
    });
}

template <class... A> void MainMenuTeamUITutorialState::ask(TutorialGuide::Target target,
                                                            IVoEvent<A...>& event, Step step, bool isFlip) {
    // The event is listened for at once, though the light comes later; the cover keeps taps away
    // until then.
    delayShowInvertMaskPanel(std::move(target), /*showArrow=*/true, isFlip, /*frameCount=*/0);
    waitFor(event, step);
}

void MainMenuTeamUITutorialState::updatePageTeamSetup(ITeamSelectUI& ui) const {
    // The hero is number 0, so a _teamSize of 2 gives one support and 3 gives two. The resize pads
    // with a record without a card, which leaves that place empty.
    List<CharacterRecord> supports(_characters.begin() + 1, _characters.begin() + _teamSize);
    supports.resize(2);
    auto shared = TeamStatCalculator::getTeamSharedStat_Version4({});
    ui.setMainCharacter(_characters[HERO], shared);
    ui.setSupportCharacter(supports, shared);
    ui.teamCharacterView().setCharacterSelectionBlocks([](int) { return false; });
    auto [hp, attack] = TeamStatCalculator::getTeamCharacterBaseStat(_characters[HERO], supports);
    ui.setTotalHp(hp);
    ui.setTotalAttack(attack);
}

List<std::string> MainMenuTeamUITutorialState::getValidSupportPids(int supportStart, int supportEnd) const {
    List<std::string> persons;
    for (int i = supportStart; i < supportEnd; ++i)
        if (!_characters[i].cardId.empty()) persons.push_back(_characters[i].getPersonalId());
    return persons;
}

// ---- a level

void MainMenuTeamUITutorialState::showHeroCard() {
    using enum CharacterCardInfoFsPopup::LayoutOption;
    auto& card = CharacterCardInfoFsPopup::show(ShowCurrencies | ShowLevelUpArea, ID);
    panel().adjustCanvasForFullScreenPanel(&card);
    card.setInfo(_characters[HERO]);
    // Stage money: raiseHero shows what is left after 100 of each, 0 essence and 900 coins. Change
    // the two methods together.
    card.setEssence(100);
    card.setGoldCoin(1000);
    card.setLevelUpState("enabled");
    card.setLevelUpButtonState(100, true, 100, true);
    ask([&card] { return card.levelUpButtonRect(); }, card.levelUpToMaxEvent(),
        &MainMenuTeamUITutorialState::raiseHero);
}

void MainMenuTeamUITutorialState::raiseHero() {
    auto& card = heroCard();
    _characters[HERO].level = 2;
    card.setInfo(_characters[HERO]);
    card.setEssence(0);
    card.setGoldCoin(900);
    card.reactToCharacterLevelUp();
    // Waits for the card to be gone, not for its back button, so that any way of closing it leads
    // on.
    waitFor(card.panelHidEvent(), &MainMenuTeamUITutorialState::leaveHeroCard);
    _guide.letAdmire([this, &card] { _guide.pointAt([&card] { return card.backButtonRect(); }); });
}

void MainMenuTeamUITutorialState::leaveHeroCard() {
    // pointAt would keep the screen covered for as long as the button has no view. Where it is
    // missing, the step is logged and the editor opened directly.
    if (panel().editTeamMemberButtonRect) return pointAtEditButton();
    updatePageTeamSetup(panel());
    _guide.pause([this] {
        LogUtil::logException(
            std::make_exception_ptr(Exception("delayShowInvertMaskPanel: editTeamMemberButtonRect is null")));
        showTeamCharacterFsPopup();
    });
}

void MainMenuTeamUITutorialState::pointAtEditButton() {
    auto& page = panel();
    updatePageTeamSetup(page);
    ask([&page] { return page.editTeamMemberButtonRect; }, page.editTeamMemberClickEvent(),
        &MainMenuTeamUITutorialState::showTeamCharacterFsPopup, /*isFlip=*/true);
}

// ---- a companion

void MainMenuTeamUITutorialState::updateEditor(int teamPos) {
    using Rules = CharacterListViewInteractor;
    // teamPos is the place being filled, or -1 while none is chosen. Must follow a change of
    // _characters or _teamSize, or the editor shows the old team.
    updatePageTeamSetup(editor());
    editor().teamCharacterView().setSelectingPosIndex(teamPos);

    auto& list = editor().characterList;
    auto persons = getValidSupportPids(HERO, _teamSize);
    list.setInTeamCharIndices(_teamSize > NEW_COMPANION ? List<int>{0, 1, 2} : List<int>{0, 1});
    list.setCardState(
        [&](Card& card) { return Rules::cardStateSelect(card.index, teamPos, -1, HERO, true); });
    list.setSortedOrder([&](Card& card) {
        return Rules::orderSelector(card, _characters, persons, true, teamPos, -1, HERO,
                                    RosterSorter::SortType::Grade);
    });
}

void MainMenuTeamUITutorialState::showTeamCharacterFsPopup() {
    panel().setVisible(false);
    fill(editor().characterList, _characters);
    updateEditor(-1);
    showMenuPopup<TeamCharacterFsPopup>().setVisible(true);
    ask([] { return editor().teamCharacterView().getTeamSeq()[NEW_COMPANION].rectHandle; },
        editor().teamMemberClickedEvent(), &MainMenuTeamUITutorialState::choosePlace, /*isFlip=*/true);
}

void MainMenuTeamUITutorialState::choosePlace() {
    updateEditor(NEW_COMPANION);
    auto& list = editor().characterList;
    // Looked up by its number, since where it lies in the list depends on the sorting.
    ask([&list] { return list.findCard(NEW_COMPANION)->rectHandle; }, list.characterSelectedEvent(),
        &MainMenuTeamUITutorialState::fillPlace);
}

void MainMenuTeamUITutorialState::fillPlace() {
    // The larger size is what takes character 2 into the team; waitFor drops the event's own
    // arguments.
    _teamSize = 3;
    updateEditor(-1);
    reach(TutorialStep::T300_FirstUpgradeCharacter);
    ask([] { return editor().mergeButtonRect; }, editor().mergeButtonClickedEvent(),
        &MainMenuTeamUITutorialState::mergeCharacter);
}

// ---- a merge

void MainMenuTeamUITutorialState::pointAtMergeCard(int position, Step step) {
    ask([position] { return merging().characterList[position]->rectHandle; },
        merging().characterListCardSelectedEvent(), step);
}

void MainMenuTeamUITutorialState::mergeCharacter() {
    TutorialGuide::hideBar();
    // addMaterial tells its first run from its second by the size of this list, so it has to start
    // empty.
    _materials.clear();
    fill(merging().characterList, _characters);
    panel().adjustCanvasForFullScreenPanel(&merging());
    editor().adjustCanvasForFullScreenPanel(&merging());
    showMenuPopup<CharacterMergeFsPopup>();
    pointAtMergeCard(0, &MainMenuTeamUITutorialState::chooseCore);
}

void MainMenuTeamUITutorialState::chooseCore() {
    merging().setupMaterialSlot(_characters[HERO]);
    merging().applySelectedCharacter(_characters[HERO]);
    merging().characterList.setSortedOrder([this](Card& card) {
        // Of five characters the materials keep 3 and 4, while 0, 1 and 2 become 5, 6 and 7 and
        // are blocked. The materials thus lie at positions 0 and 1, where addMaterial expects
        // them.
        bool isMaterial = card.index >= FIRST_MATERIAL;
        card.disableTagIcon();
        card.setBlocker(!isMaterial);
        return isMaterial ? card.index : card.index + int(_characters.size());
    });
    pointAtMergeCard(0, &MainMenuTeamUITutorialState::addMaterial);
}

void MainMenuTeamUITutorialState::addMaterial() {
    // The first run has position 0, takes character 3 and points at the second card; the next has
    // position 1, takes character 4 and goes on to the merge button.
    int position = int(_materials.size());
    merging().characterList[position]->setSelected("material");
    _materials.push_back(_characters[FIRST_MATERIAL + position]);
    merging().applyMaterialCharacters(_characters[HERO], _materials);
    if (position == 0) return pointAtMergeCard(1, &MainMenuTeamUITutorialState::addMaterial);
    ask([] { return merging().mergeButtonRect; }, merging().mergeButtonClickedEvent(),
        &MainMenuTeamUITutorialState::askToMerge);
}

void MainMenuTeamUITutorialState::askToMerge() {
    auto& question = showMenuPopup<CharacterMergeConfirmPopup>();
    question.setInfo(_characters[HERO]);
    question.setMaterialInfo(_materials);
    waitFor(question.confirmButtonClickedEvent(), &MainMenuTeamUITutorialState::merge);
    _guide.letAdmire(
        [this, &question] { _guide.pointAt([&question] { return question.confirmButtonRect; }); });
}

void MainMenuTeamUITutorialState::merge() {
    auto& hero = _characters[HERO];
    hero.grade = 20;
    RewardRecord risen(hero.cardId, ProductRewardCommandType::GiveCharacter, 1, hero.grade, /*level=*/1);
    auto& result = RewardsConfirmPopup::showResult(MAIN_BASE, ID, List<RewardRecord>{risen});
    _guide.stepAside();
    menuPopup<CharacterMergeConfirmPopup>().hidePanel();
    // With this recorded, the home page shows the player's own supports and moves on to the
    // battle.
    reach(TutorialStep::T400_FirstMergeCharacter);

    // Cuts five characters to three, dropping the used materials. The hero and both companions
    // keep their numbers, so _teamSize still fits.
    _characters.resize(FIRST_MATERIAL);
    merging().resetView();
    fill(merging().characterList, _characters);
    waitFor(result.panelHidEvent(), &MainMenuTeamUITutorialState::pointAtWayBack);
}

// ---- the way home

void MainMenuTeamUITutorialState::pointAtWayBack() {
    ask([] { return merging().backButtonRect; }, merging().backButtonClickedEvent(),
        &MainMenuTeamUITutorialState::leaveMerging);
}

void MainMenuTeamUITutorialState::leaveMerging() {
    merging().hidePanel();
    // The editor was last filled before the merge, with the materials and the hero's old grade.
    fill(editor().characterList, _characters);
    updateEditor(-1);
    ask([] { return editor().backButtonRect; }, editor().panelHidEvent(),
        &MainMenuTeamUITutorialState::sendHome);
}

void MainMenuTeamUITutorialState::sendHome() {
    // The page has been hidden since the editor opened, and the bar since the merge began; both
    // come back here.
    panel().setVisible(true);
    updatePageTeamSetup(panel());
    auto& bar = TutorialGuide::showBar(ID);
    _guide.pointAt([&bar] { return bar.homeButton().rectHandle; },
                   [this] {
                       // The home page is let go only when its button is lit; until then it stays
                       // blocked with the others.
                       blockStateIds = {&ID, &GameStateID::UI_Main_Gacha_Tutorial};
                   });
}

}
