/*
 * Runs a merge in two states told apart by _param. While it is empty, the list holds gear that has
 * a next grade, and a tap leads to select; once it is set, the list holds materials, and a tap
 * puts one into a slot. askToMerge opens the question, whose confirm button leads to mergeGear and
 * so to the upgrade service. After that, or on a step back, resetSelection returns to the first
 * state and builds the list again. Slots and merge button are drawn from _param by showMaterials,
 * which therefore has to follow a change to the materials.
 */
#include "screens/gear/gearmergepopup.h"

#include "core/time/routineexecutor.h"
#include "data/roster/gearrules.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/gear/gearmergeinfopopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using GameConfig::Gear;
using Icon = SquareUIIconElement;

namespace {

// Used both to mark the list and to guard select, so a piece shown as blocked cannot be chosen
// either.
bool hasEnoughMaterial(const GearRecord& gear) {
    return MainBaseServices::gearUpgrade().isGearGradeUpAvailable(gear) ==
           GearUpgradeService::GearMergeState::available;
}

// An empty record where there is no such item.
ItemRecord specialItemsFor(GearType type, const GearGradeInfo& step) {
    auto itemId = Gear::getSpecialMergeGearItemIdByGearType(type, step.costTier);
    Info<ItemInfo> item;
    return ItemInfo::manager().tryGetValue(itemId, item) ? MainBaseServices::inventory().getItemRecord(itemId)
                                                         : ItemRecord();
}

}

// ---- a slot

GearMergeFSPopup::GearMaterialIcon::GearMaterialIcon(int slotIndex) {
    _icon.setIndex(slotIndex);
    setEmpty();
}

void GearMergeFSPopup::GearMaterialIcon::fill(const GearMaterial& material, int fullGrade) {
    auto* gear = std::get_if<GearRecord>(&material);
    showMaterial(_icon, material, fullGrade);
    // An item or an empty slot gets an empty record, or the icon would still carry the gear that
    // lay here before.
    _icon.setProperty("gearRecord", gear ? *gear : GearRecord());
    _prompt.setEnabled(false);
}

void GearMergeFSPopup::GearMaterialIcon::setMaterialGearType(const Info<GearInfo>& gearInfo,
                                                             const GearGradeInfo& gradeInfo) {
    // Emptying also hides the prompt, which the branch for the same gear does not touch.
    setEmpty();
    if (gradeInfo.needSameKey) {
        _icon.setGearInfo(gearInfo, gradeInfo.costTier);
        _icon.setBlockingEnable(Icon::IconBlockingState::active);
        _icon.setEnabled(true);
    } else {
        _prompt.setCurrentState(Gear::getMainGrade_SingleDigit(gradeInfo.costTier));
        _prompt.setEnabled(true);
    }
}

// ---- coming and going

GearMergeFSPopup::GearMergeFSPopup() : _specialItemIcon(makePtr<Icon>()) {
    for (auto* button : {&_blocking, &_backButton}) button->setLeftClick({this, &GearMergeFSPopup::onBack});
    _sortButton.setLeftClick({this, &GearMergeFSPopup::onSort});
    _mergeButton.setLeftClick({this, &GearMergeFSPopup::askToMerge});
    _quickMergeButton.setLeftClick({this, &GearMergeFSPopup::quickMerge});

    // Both slots are made once, and showMaterials hides what a step does not need. The captured
    // number is also the index into materialRecords.
    for (int slot : {0, 1})
        _taps += _slots.addElement(slot).onSelectClicked().register_(
            [this, slot](Icon&) { removeMaterial(slot); });
    _taps += _gearList.onGearSelectClicked().register_([this](int, Icon& icon) { onListIconClicked(icon); });
    _taps += _selectedIcon.onSelectClicked().register_([this](Icon&) { resetSelection(); });
    _taps += _upgradedIcon.onSelectClicked().register_([this](Icon&) {
        if (_param) GearInfoPreviewPopup::showGearInfo(selectedInfo(), _param->targetGradeInfo->grade);
    });
    _taps += _specialItemIcon->onSelectClicked().register_([this](Icon&) {
        if (_param && _param->addSpecialItem()) showMaterials();
    });
}

void GearMergeFSPopup::onPanelShown(const Ptr<StateParam>& stateParam, int prevState) {
    PopupPanelElement::onPanelShown(stateParam, prevState);
    // Each showing starts without a selection. This also builds the list, from the armoury given
    // to setArmouryData or, without one, from the player's save.
    resetSelection();
}

void GearMergeFSPopup::hidePanel() {
    // The list is filled by a routine whose marks read _param, so it has to stop before _param is
    // emptied.
    _building.stop();
    _replacements = {};
    _param.reset();
    PopupPanelElement::hidePanel();
}

void GearMergeFSPopup::onBack() {
    // Back takes two steps: with a piece chosen it only returns to the first list, and the next
    // press leaves the screen and tells the listeners.
    if (_param) return resetSelection();
    hidePanel();
    _backButtonClicked.fire();
}

// ---- the list

void GearMergeFSPopup::initGearList(Ptr<ArmouryData> armoury) {
    _armouryData = armoury ? std::move(armoury) : playerSave().armoury.value();
    // This runs again on each reset, and the assignment puts the new registration in place of the
    // old one, which may belong to another armoury.
    _replacements = _armouryData->gears.replaceEvent()->register_(
        [this](const auto& change) { _gearList.updateGearRecord(change); });

    List<GearRecord> candidates;
    // Gear of the highest grade has no next step and is left out.
    for (auto& gear : _armouryData->gears)
        if (Info<GearGradeInfo> step; Gear::tryGetNextGrade(gear.grade, step)) candidates.push_back(gear);
    buildList(std::move(candidates), [](const GearRecord& gear, Icon& icon) {
        bool isAvailable = hasEnoughMaterial(gear);
        icon.setAttentionTagEnable(isAvailable);
        icon.setBlockingEnable(!isAvailable);
    });
}

void GearMergeFSPopup::listMaterials() {
    List<GearRecord> candidates;
    for (auto& gear : _armouryData->gears)
        if (_param->accepts(gear)) candidates.push_back(gear);
    // The routine may mark an icon after this method has returned, so the tick asks _param at that
    // moment and not a copy made here.
    auto tick = [this](const GearRecord& gear, Icon& icon) { icon.setTickEnable(_param->holds(gear)); };
    auto& special = _param->specialMergeItemRecord;
    // With a special item the gear starts at index 1, because the first place goes to the item's
    // icon, inserted at the end of this method.
    buildList(std::move(candidates), tick, /*startIndex=*/special.isValid() ? 1 : 0);
    if (!special.isValid()) return;

    _specialItemIcon->setItem(special.itemId, special.count);
    _specialItemIcon->setCount(_param->specialItemsLeft(), /*showCountLessThanOne=*/true);
    _gearList.insertFirst(_specialItemIcon);
}

void GearMergeFSPopup::buildList(List<GearRecord> gears, NewGearListElement::SetIconCallback mark,
                                 int startIndex) {
    _sortButton.setProperty("sortingText", LocalizationKey{"ui_sorting_tag_" + stateText(_sortingType)});
    // The special item counts as an entry: with no gear but startIndex 1, the notice stays hidden.
    _emptyList.setEnabled(gears.empty() && startIndex == 0);
    auto sorted = NewGearListElement::sortGearTypeSortingType(std::move(gears), _sortingType).sorted();
    // An earlier build may still be running, and two routines must not fill the same list.
    _building.stop();
    _building = RoutineExecutor::instance()->execute(
        _gearList.setGearRecordList(std::move(sorted), startIndex, mark));
    _gearListScroll.scrollToTop();
}

void GearMergeFSPopup::onSort() {
    // The button walks through the enum in steps of one and wraps to grade. A sorting type added
    // after getTime_asc would not be reached unless this check changes with it.
    bool isLast = _sortingType == SortingType::getTime_asc;
    _sortingType = isLast ? SortingType::grade : SortingType(int(_sortingType) + 1);
    // Sorting keeps the selection: the materials are listed anew and ticked from _param.
    if (_param)
        listMaterials();
    else
        initGearList(playerSave().armoury.value());
}

// ---- choosing

void GearMergeFSPopup::onListIconClicked(Icon& icon) {
    auto gear = gearRecordOf(icon);
    if (!gear) return;
    if (!_param) return select(*gear);
    // A refused piece changes neither the slots nor its icon.
    if (!_param->addGear(*gear)) return;
    icon.setBlockingEnable(Icon::IconBlockingState::selected);
    showMaterials();
}

void GearMergeFSPopup::resetSelection() {
    _param.reset();
    _top.setCurrentState("unselected");
    for (auto* icon : {&_selectedIcon, &_upgradedIcon}) {
        icon->resetView();
        icon->setEnabled(false);
    }
    for (auto& slot : _slots) slot.setEmpty();
    _mergeButton.setInteractable(false);
    initGearList(_armouryData);
}

// Call this only while a piece is chosen, as it reads _param without a check.
const Info<GearInfo>& GearMergeFSPopup::selectedInfo() const {
    return GearInfo::manager().get(_param->selectedGearRecord.gearId);
}

void GearMergeFSPopup::select(const GearRecord& gear) {
    if (!hasEnoughMaterial(gear)) return;
    auto& info = GearInfo::manager().get(gear.gearId);
    if (!info) return LogUtil::logError("GearInfo not found");
    Info<GearGradeInfo> step;
    // The step is expected to exist, because initGearList lists only gear with a next grade.
    Gear::tryGetNextGrade(gear.grade, step);
    // Has to come before showMaterials and listMaterials, which both read it.
    _param.emplace(gear, step, specialItemsFor(info->type, *step));

    _selectedIcon.setGearRecord(gear, info);
    _selectedIcon.setEnabled(true);
    showUpgraded(_upgradedIcon, gear, step->grade);
    _gains.show(gear, *info, *step);
    _requiresText.setLabel(formatText(LocalizationKey{"ui_gear_merge_material_prompt"}.localized(),
                                      step->costCount,
                                      GameConfig::Item::getGradeLocalizedName(step->costTier)));
    _requiresGradeColor.setCurrentState(Gear::getMainGrade_SingleDigit(step->costTier));
    showMaterials();
    listMaterials();
    _top.setCurrentState("selected");
}

void GearMergeFSPopup::removeMaterial(int slot) {
    if (!_param || slot >= std::ssize(_param->materialRecords)) return;
    // The slot is emptied but not erased, so the others keep their places: taking out slot 0
    // leaves slot 1 where it is. A special item has no tick to remove; its count is put right by
    // showMaterials.
    auto removed = std::exchange(_param->materialRecords[slot], {});
    if (auto* gear = std::get_if<GearRecord>(&removed))
        _gearList.updateGearIcon(*gear, [](Icon& icon) { icon.setTickEnable(false); });
    showMaterials();
}

void GearMergeFSPopup::showMaterials() {
    auto& step = *_param->targetGradeInfo;
    for (int i = 0; i < _slots.size(); ++i) {
        // With a cost of 1, slot 0 is shown and slot 1 hidden, and the same comparison below keeps
        // materialRecords from being read at 1.
        _slots[i].setEnabled(i < step.costCount);
        if (i < step.costCount && !std::holds_alternative<std::monostate>(_param->materialRecords[i]))
            _slots[i].fill(_param->materialRecords[i], step.costTier);
        else
            _slots[i].setMaterialGearType(selectedInfo(), step);
    }
    _specialItemIcon->setCount(_param->specialItemsLeft());
    _specialItemIcon->setBlockingEnable(_param->specialItemsLeft() == 0);
    _mergeButton.setInteractable(_param->isReadyToMerge());
}

// ---- merging

void GearMergeFSPopup::askToMerge() {
    if (!_param || !_param->isReadyToMerge()) return;
    auto& gear = _param->selectedGearRecord;
    auto& info = selectedInfo();
    auto& question = showMenuPopup<GearMergeInfoPopup>();
    question.setInfo(gear, info);
    question.setUpgradeInfo(gear, *info, *_param->targetGradeInfo);
    question.setMaterialInfo(_param->materialRecords, _param->targetGradeInfo->costTier);
    question.setRefund(_param->materialRecords, info->type);
    // The assignment replaces the registration of an earlier question, so one press does not start
    // two merges.
    _confirmation = question.confirmButtonClickedEvent().register_([this, &question] {
        question.hidePanel();
        mergeGear();
    });
}

void GearMergeFSPopup::mergeGear() {
    // Asked again, since the selection may have changed while the question was open.
    if (!_param || !_param->isReadyToMerge()) return;
    auto gear = _param->selectedGearRecord;
    // Built now, with the target grade and the level kept, because resetSelection empties _param
    // before the result is shown.
    RewardRecord risen(gear.gearId, ProductRewardCommandType::GiveGear, /*count=*/1,
                       _param->targetGradeInfo->grade, gear.level);
    auto [gears, specialItemId, specialItems] = _param->getMaterials();
    auto [hasMerged, result] =
        MainBaseServices::gearUpgrade().gearGradeUp(gear, gears, specialItemId, specialItems);
    // The selection is given up even if the service refuses, so the player starts over from the
    // current armoury.
    resetSelection();
    if (!hasMerged) return;
    // The upgraded piece leads the rewards, before whatever the service gives back.
    result.insert(result.begin(), risen);
    _celebration.ofMerge(MainBaseUIRouter::currentState(), result);
}

void GearMergeFSPopup::quickMerge() {
    // While a result is on screen, another press does nothing.
    if (isResultShown()) return;
    auto [hasMerged, result] = MainBaseServices::gearUpgrade().quickMergeAllGear();
    // When nothing could be merged, the player gets a message and keeps his selection.
    if (!hasMerged) return showMenuMessage(LocalizationKey{"ui_gear_merge_quick_merge_warning"}.localized());
    resetSelection();
    _celebration.ofMerge(MainBaseUIRouter::currentState(), result);
}

}
