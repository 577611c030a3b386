/*
 * Plays a draw whose outcome is settled beforehand. The spotlight finds the draw button, a tap
 * there opens the confirm question, and a yes presents one fixed character as a successful result
 * in the result popup. Closing that popup records the step and points at the team button. The
 * stages are chained by callbacks, and hiding the page drops the registrations and the pending
 * spotlight step.
 */
#include "screens/tutorial/gachatutorial.h"

#include "data/roster/characters/tutorialcharacters.h"
#include "mainbase/account/playerprogressservice.h"
#include "screens/bars/navigationbar.h"
#include "screens/gacha/resultpopup.h"
#include "ui/dialogs/confirmpopup.h"

namespace Tavik {

void MainMenuGachaUITutorialState::pageUIOnPanelShowing(MainMenuGachaPageUI& page, const Ptr<StateParam>&) {
    for (auto [category, icon] : GameConfig::Tutorial::FirstGachaCharacterCategory)
        page.stagedCategories.emplace_back(category, icon);
    TutorialGuide::showBar(ID);
    blockStateIds = {&GameStateID::UI_Main_Home_Tutorial, &GameStateID::UI_Main_Team_Tutorial, &ID};
    pointAtDrawButton();
}

void MainMenuGachaUITutorialState::pageUIOnPanelHiding(MainMenuGachaPageUI&) {
    _drawButton = {};
    _popupRegistrationGroup.unregister();
    // The question is a shared instance: if the page hides before the spotlight reaches the
    // confirm button, the back event would otherwise stay blocked for the next user.
    ConfirmPopupPanelUI::instance().isBlockingBackEvent = false;
    _guide.stepAside();
    TutorialGuide::hideBar();
}

void MainMenuGachaUITutorialState::pointAtDrawButton() {
    auto& button = panel().characterGachaView.firstGachaPurchaseButton();
    _guide.pointAt([&button] { return button.rectHandle; },
                   [this, &button] {
                       // Taps are heard only after the spotlight has landed, and just once, so a
                       // refusal has to come back through pointAtDrawButton to register again.
                       _drawButton = button.onPurchaseClicked().registerOnce(
                           {this, &MainMenuGachaUITutorialState::onGachaPurchaseClicked});
                   });
}

void MainMenuGachaUITutorialState::onGachaPurchaseClicked(GachaPurchaseRequest request) {
    request.gachaInfoId = "gacha_character_tut";
    auto& question = ConfirmPopupPanelUI::instance();
    // Back stays blocked while the screen is covered; the callback below frees it when the confirm
    // button is lit.
    question.isBlockingBackEvent = true;
    _guide.pointAt([&question] { return question.confirmButton.rectTransform; },
                   [&question] { question.isBlockingBackEvent = false; }, TutorialGuide::Arrow::None);
    question.inquire().onComplete([this, request](const auto& answer) {
        // The answer may come after the player has left the page, and then nothing here may go on.
        if (!isCurrentGameState()) return;
        if (answer.exception() || !answer.value()) return pointAtDrawButton();
        _guide.stepAside();
        onGachaPurchase(request);
        panel().refreshContent();
    });
}

void MainMenuGachaUITutorialState::onGachaPurchase(const GachaPurchaseRequest& request) {
    auto hero = RewardInfo::fromText("GiveCharacter(character_24, quantity=1, grade=10)").value();
    onGachaPurchasedResult({GachaService::GachaResult::State::Success, {makePtr<const RewardInfo>(hero)}, {}},
                           request);
}

void MainMenuGachaUITutorialState::onGachaPurchasedResult(const GachaService::GachaResult& result,
                                                          const GachaPurchaseRequest& request) {
    TutorialGuide::hideBar();
    auto& popup = GachaCharacterResultPopup::show(MAIN_BASE, ID);
    popup.showResult(result, request);
    popup.gachaPurchaseButton.setEnabled(false);  // there is no second one
    _popupRegistrationGroup += popup.cutsceneFinishEvent().register_([this, &popup] {
        _guide.letAdmire(
            [this, &popup] { _guide.pointAt([&popup] { return popup.resultCloseBtnTransform(); }); });
    });
    _popupRegistrationGroup +=
        popup.panelHidEvent().register_({this, &MainMenuGachaUITutorialState::sendOnToTeam});
    panel().adjustCanvasForFullScreenPanel(&popup);
}

void MainMenuGachaUITutorialState::sendOnToTeam() {
    // Recorded before the player moves on, because the home page chooses its next pointer by this
    // step.
    MainBaseServices::playerProgress().setTutorialStep(TutorialStep::T200_FirstGacha, /*force=*/false,
                                                       /*sendAnalytics=*/true);
    auto& bar = TutorialGuide::showBar(ID);
    _guide.pointAt([&bar] { return bar.teamButton().rectHandle; },
                   [this] {
                       // Leaving the team page out of the list opens the way to it, but only once
                       // its button is marked.
                       blockStateIds = {&GameStateID::UI_Main_Home_Tutorial, &ID};
                   });
}

}
