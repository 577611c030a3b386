/*
 * Shows one gear record with its stat, skills and the price of its next level, and passes button
 * presses on to the upgrade and armoury services. showInfo starts following the record and draws
 * it; a replacement in the armoury then leads back to updateGearInfo, which draws it anew, so the
 * button handlers do not refresh the view themselves. The level, lock and recycle buttons act on
 * _gearRecord, so it has to hold the newest record. Hiding ends the following.
 */
#include "screens/gear/gearinfopopup.h"

#include "core/text/numberextension.h"
#include "data/roster/iteminfo.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/wallet/walletservice.h"
#include "screens/gear/following.h"
#include "screens/gear/gearrecyclepopup.h"
#include "screens/router/popups.h"

namespace Tavik {

GearInfoPopup::GearInfoPopup() {
    for (auto* button : {&_blocking, &_closeButton}) button->setLeftClick({this, &GearInfoPopup::close});
    _confirmButton.setLeftClick({this, &GearInfoPopup::onConfirmButtonClicked});
    _levelUpButton.setLeftClick({this, &GearInfoPopup::gearLevelUp});
    _quickLevelUpButton.setLeftClick({this, &GearInfoPopup::gearQuickLevelUp});
    _lockButton.setLeftClick({this, &GearInfoPopup::lockGear});
    _recycleButton.setLeftClick({this, &GearInfoPopup::recycleGear});
    setConfirmButtonMsg(LocalizationKey{"ui_common_confirm"});
}

void GearInfoPopup::hidePanel() {
    // Following ends before the fade, so a later change in the armoury neither redraws nor closes
    // a popup that is on its way out.
    _following = {};
    AnimatedPopupPanelElement::hidePanel();
}

// The confirm button comes back only now, or it would flash up while the popup fades.
void GearInfoPopup::onAnimFinish(const std::string& animationName) {
    if (animationName == "hidePanel") setConfirmButton(true);
    AnimatedPopupPanelElement::onAnimFinish(animationName);
}

// ---- what it shows

void GearInfoPopup::showInfo(const GearRecord& gearRecord) {
    _following =
        followGear(gearRecord, {this, &GearInfoPopup::updateGearInfo}, {this, &GearInfoPopup::close});
    updateGearInfo(gearRecord);
}

void GearInfoPopup::updateGearInfo(const GearRecord& record) {
    // Stored first, because setLevelUpInfo reads the current level from this field and not from a
    // parameter.
    _gearRecord = record;
    auto& info = GearInfo::manager().get(record.gearId);
    if (!info) return;
    _icon.setGearRecord(record, info);
    setProperty("gearNameText", info->displayName);
    setProperty("gearStatText",
                GearInfo::getGearStatTextSprite(info->type) + " " + toText(record.getGearStatValue()));
    _skills.setGearSkill(record.gearId, record.grade);
    _lockButton.setCurrentState(record.isLocked() ? 1 : 0);
    // With neither levels nor grades to undo, the recycle popup would have nothing to offer.
    _recycleButton.setInteractable(GearRecyclePopup::hasLevels(record) ||
                                   GearRecyclePopup::hasGrades(record));

    auto blueprintId = GearUpgradeService::getBlueprintItemIdByGearType(info->type);
    if (auto& blueprint = ItemInfo::manager().get(blueprintId))
        _blueprintIcon.setSpriteName(blueprint->iconPath);
    // A row holds the cost of reaching its level: gear at level 4 pays what row 5 says. Where
    // there is no such row, the gear is at the top.
    if (Info<GearLevelInfo> next; GearLevelInfo::manager().tryGetValue(record.level + 1, next))
        setLevelUpInfo(blueprintId, *next);
    else
        setLevelUpInfoMaxLevel();
}

void GearInfoPopup::setLevelUpInfo(const std::string& blueprintId, const GearLevelInfo& nextLevel) {
    // The share is not capped: 150 owned of 200 needed gives 0.75, and 300 of 200 gives 1.5.
    auto partOf = [](std::int64_t owned, int cost) { return cost == 0 ? 0.f : float(owned) / float(cost); };
    auto gold = MainBaseServices::wallet().getTotalGoldCurrency();
    int blueprints = MainBaseServices::inventory().getItemRecord(blueprintId).count;
    float goldPart = partOf(gold, nextLevel.costGold),
          blueprintPart = partOf(blueprints, nextLevel.costBlueprints);

    setProperty("curLevelText", formatText("{0:00}", _gearRecord.level));
    setProperty("nextLevelText", formatText("{0:00}", nextLevel.level));
    showCosts(formatText("{0}/{1}", NumberExtension::toDisplayString(gold), nextLevel.costGold), goldPart,
              formatText("{0}/{1}", blueprints, nextLevel.costBlueprints), blueprintPart);
    // Both shares must reach 1: gold at 1.5 does not make up for blueprints at 0.75.
    allowLevelUp(goldPart >= 1 && blueprintPart >= 1);
}

void GearInfoPopup::setLevelUpInfoMaxLevel() {
    setProperty("curLevelText", "MAX");
    setProperty("nextLevelText", "--");
    // At the top level the bars are full although nothing can be bought, and dashes stand in for
    // the amounts.
    showCosts("-/-", 1, "-/-", 1);
    allowLevelUp(false);
}

void GearInfoPopup::showCosts(const std::string& gold, float goldPart, const std::string& blueprints,
                              float blueprintPart) {
    setProperty("costGold", gold);
    _goldCostBar.setFill(goldPart);
    setProperty("costBlueprints", blueprints);
    _blueprintCostBar.setFill(blueprintPart);
}

// Both buttons share one condition, the price of a single level, so the quick one is offered as
// soon as one step can be paid.
void GearInfoPopup::allowLevelUp(bool isAllowed) {
    for (auto* button : {&_levelUpButton, &_quickLevelUpButton}) button->setInteractable(isAllowed);
}

// ---- its buttons. What the services change comes back through the armoury.

void GearInfoPopup::onConfirmButtonClicked() {
    _confirmButtonClicked.fire();
    hidePanel();
}

void GearInfoPopup::gearLevelUp() {
    if (MainBaseServices::gearUpgrade().gearLevelUp(_gearRecord)) _celebration.ofLevelUp();
}

void GearInfoPopup::gearQuickLevelUp() {
    if (MainBaseServices::gearUpgrade().gearQuickLevelUp(_gearRecord)) _celebration.ofLevelUp();
}

void GearInfoPopup::lockGear() { MainBaseServices::armoury().toggleGearLock(_gearRecord); }

void GearInfoPopup::recycleGear() {
    // This popup stays open below and goes on following the piece, so what is undone there shows
    // here too. The level tab comes first even if only grades can be undone; its button is then
    // off.
    showMenuPopup<GearRecyclePopup>().show(_gearRecord, GearRecyclePopup::RecycleMode::levelDown);
}

}
