/*
 * Switches a team place between its filled, empty and locked looks and passes clicks on with the
 * place's index. The mergeState element doubles as the block flag: onClick reads it through
 * blocked(), so changing that state also decides whether clicks get through.
 */
#include "gameui/roster/teammembercard.h"

#include "core/text/numberextension.h"
#include "runtime/transform.h"

namespace Tavik {

TeamMemberCardUI::TeamMemberCardUI(Parent parent, std::string_view path, int index)
    : UIElement(parent, path), index(index) {
    selectButton.setLeftClick([this] { onClick(); });
    characterDisplay.setCallback<Rect>(
        "rectCallback", [this](const Sender& sender, Rect) { rectHandle = sender.as<RectTransform>(); });
}

void TeamMemberCardUI::onClick() {
    if (!blocked() && onSelectClicked) onSelectClicked(index);
}

void TeamMemberCardUI::setEmpty() {
    characterDisplay.resetView();
    setBlock(false);
    for (UIElement* mark :
         {static_cast<UIElement*>(&editState), &newTag, &upgradeTag, &noticeTag, &lockState, &selectedMark})
        mark->setEnabled(false);
    characterAttackText.setText("--");
}

void TeamMemberCardUI::setAsLocked() {
    setEmpty();
    // Must follow setEmpty, which turns the lock mark off along with the others.
    setLock(true);
}

void TeamMemberCardUI::setAtk(float attack) {
    characterAttackText.setText(NumberExtension::toDisplayString(attack));
}

void TeamMemberCardUI::clearIcon() {
    characterDisplay.clearIcon();
    setAlpha(0);
}

}
