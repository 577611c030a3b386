/*
 * Shows one of three sceneries by the current state, and places a hero's portrait in it once that
 * has loaded. The state must be set before setCharacterIcon is called, since it decides which icon
 * is filled; in the Gear and Common_Character states none is.
 */
#include "screens/gacha/background.h"

#include "data/roster/characters/charactercardinfo.h"
#include "flow/options.h"
#include "gameui/loading/miniloadingui.h"

namespace Tavik {

GachaBackground::GachaBackground(Parent parent, std::string_view path) : StateControlElement(parent, path) {
    // The base constructor can't reach this class's onChangeState, as a virtual call there stops
    // at the class being built, so the starting state is applied here.
    onChangeState(currentState());
}

void GachaBackground::onChangeState(GachaBackGroundState state) {
    gear.setEnabled(state == GachaBackGroundState::Gear);
    normal.setEnabled(state == GachaBackGroundState::Common_Character ||
                      state == GachaBackGroundState::CharacterPickUp_Two);
    pickup.setEnabled(state == GachaBackGroundState::CharacterPickUp_One);
    for (auto* scenery : {&gear, &normal, &pickup})
        scenery->setProperty("state", OptionsController::instance().quality());
}

void GachaBackground::setCharacterIcon(const List<std::string>& characterIds) {
    auto first = characterIds.empty() ? "" : characterIds[0];
    if (currentState() == GachaBackGroundState::CharacterPickUp_Two)
        setCharacterIcon(characterPickUp_Two_Icon_1, first);
    if (currentState() == GachaBackGroundState::CharacterPickUp_One)
        setCharacterIcon(characterPickUp_One_Icon, first);
}

void GachaBackground::setCharacterIcon(SpriteElement& iconElement, const std::string& characterId) {
    // Hidden until the new sprite is set, so that the last hero doesn't stand in for this one. An
    // unknown id or a failed load leaves it hidden.
    iconElement.setEnabled(false);
    _portrait.clear();
    Info<CharacterCardInfo> hero;
    if (!CharacterCardInfo::manager().tryGetValue(characterId, hero)) return;

    LogUtil::log("Before Set Gacha Background Character");
    auto portrait = hero->getCharacterFullBodyPortrait();
    MiniLoadingUI::instance().showWhileWaiting(portrait);
    _portrait.setFuture(
        portrait,
        [&iconElement](const Ptr<Sprite>& sprite) {
            LogUtil::log("Set Gacha Background Character icon: Success");
            iconElement.setSprite(sprite);
            iconElement.setEnabled(true);
        },
        [](const std::exception_ptr&) { LogUtil::log("Set Gacha Background Character : Fail"); });
}

}
