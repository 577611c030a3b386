/*
 * Provides the views that the result popup plays in turn: the chest, a single hero and the
 * summary. The chest takes its look from the rewards before any is shown. A hero's view waits for
 * his portrait, then calls back and appears; a tap hides it and reports the confirmation. The
 * summary has one large slot and a row of ten, and fills whichever suits the count.
 */
#include "screens/gacha/reveal.h"

#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"
#include "gameui/loading/miniloadingui.h"
#include "screens/parts/buttons.h"

namespace Tavik {

// The empty result doubles as the test for "not a hero"; a missing reward counts as such.
Info<CharacterCardInfo> heroOf(const Info<RewardInfo>& reward) {
    if (!reward || reward->rewardType != ProductRewardCommandType::GiveCharacter) return {};
    return CharacterCardInfo::manager().get(reward->getItemId());
}

// ---- the chest

static bool isRare(const Info<RewardInfo>& reward) {
    // The bar differs: a hero must be SuperRare, while gear needs only to be something other than
    // Normal.
    if (auto hero = heroOf(reward)) return hero->rarity == CharacterCardRarity::SuperRare;
    if (!reward || reward->rewardType != ProductRewardCommandType::GiveGear) return false;
    auto& gear = GearInfo::manager().get(reward->getItemId());
    return gear && gear->rarity != GearRarity::Normal;
}

void GachaChestElement::foretell(const Rewards& rewards) {
    // Starting at 1 gives an empty list the look of grade 1. Main grades of 2, 5 and 3 give 5.
    int best = 1;
    for (auto& reward : rewards)
        if (reward) best = std::max(best, GradeRules::getMainGrade_SingleDigit(reward->getGrade()));
    _grade.setCurrentState(best);
    _rareLight.setEnabled(std::ranges::any_of(rewards, isRare));
}

// ---- one hero

NewCharacterAnimUIElement::NewCharacterAnimUIElement(Parent parent, std::string_view path)
    : UIElement(parent, path) {
    hide();
    btnConfirm.setLeftClick([this] {
        if (!enabled()) return;
        // Hides before it fires, because the listener may at once load the next hero into this
        // same view, and a later hide() would undo that. A second tap finds the view disabled and
        // is ignored.
        hide();
        _confirmCallback.fire();
    });
}

void NewCharacterAnimUIElement::setDetails(const CharacterCardInfo& characterCardInfo, int grade,
                                           const Callback<>& completeCb) {
    setProperty("name", characterCardInfo.getLocalizedName());
    gradeState.setCurrentState(GradeRules::getMainGrade_SingleDigit(grade));

    // Serves success and failure alike. A portrait that fails leaves the picture off, but the view
    // still appears, so the player can confirm and the chain goes on. The callback runs first, to
    // clear away what stood there before.
    auto appear = [this, completeCb](const Ptr<Sprite>& sprite) {
        character.setSprite(sprite);
        character.setEnabled(bool(sprite));
        if (completeCb) completeCb();
        setEnabled(true);
    };
    auto portrait = characterCardInfo.getCharacterFullBodyPortrait();
    MiniLoadingUI::instance().showWhileWaiting(portrait);
    _portrait.setFuture(portrait, appear, [appear](const std::exception_ptr& error) {
        LogUtil::logException(error);
        appear(nullptr);
    });
}

void NewCharacterAnimUIElement::hide() {
    // Drops the wait for the portrait too, or one that came late could bring the hidden view back.
    _portrait.clear();
    setEnabled(false);
}

// ---- all of them

GachaCharacterResultElement::GachaCharacterResultElement(Parent parent, std::string_view path)
    : UIElement(parent, path) {
    // The ten slots are made once; setResult() only fills them and switches them on or off.
    characterDisplayUI_ten.initSequence(10);
    keepRectOf(button_close, closeButtonRectHandle);
}

void GachaCharacterResultElement::setResult(const Rewards& results) {
    // No results hide both displays, and one uses the large slot. Three fill slots 0 to 2 of the
    // row and turn off 3 to 9, which may still show an earlier draw.
    auto count = std::ssize(results);
    characterDisplayUI_one.setEnabled(count == 1);
    characterDisplayUI_ten.setEnabled(count > 1);
    if (count == 1) return setCharacterIcon(characterDisplayUI_one, *results[0]);
    for (int i = 0; i < characterDisplayUI_ten.size(); ++i) {
        characterDisplayUI_ten[i].setEnabled(i < count);
        if (i < count) setCharacterIcon(characterDisplayUI_ten[i], *results[i]);
    }
}

void GachaCharacterResultElement::setCharacterIcon(CharacterDisplayUIElement& element,
                                                   const RewardInfo& info) {
    // Needs a hero that the manager knows; showResult() sees to that by filtering with heroOf().
    element.setCharacterCardInfo(*CharacterCardInfo::manager().get(info.getItemId()));
    element.setLevel(1);
    element.setGrade(info.getGrade());
    element.setNew(false);
}

void GachaCharacterResultElement::clear() {
    closeButtonRectHandle = {};
    button_close.resetCallback();
}

}
