/*
 * Shows gear from its static data at a given grade and at level 1, without a record from the
 * armoury. Either one piece is given directly, or a list fills a row of icons and a tap picks the
 * piece. Both ways end in the setInfo that takes gear data and a grade.
 */
#include "screens/gear/gearinfopreviewpopup.h"

#include "data/roster/grades.h"
#include "screens/router/popups.h"

namespace Tavik {

GearInfoPreviewPopup::GearInfoPreviewPopup() {
    for (auto* button : {&_blocking, &_closeButton}) button->setLeftClick([this] { onCloseClick(); });
}

GearInfoPreviewPopup& GearInfoPreviewPopup::showGearInfo(const Info<GearInfo>& gearInfo, int grade) {
    auto& popup = showMenuPopup<GearInfoPreviewPopup>();
    popup.show(gearInfo, grade);
    return popup;
}

void GearInfoPreviewPopup::onCloseClick() {
    hidePanel();
    _backButtonClicked.fire();
}

void GearInfoPreviewPopup::show(const Info<GearInfo>& gearInfo, int grade) {
    setInfo(gearInfo, grade);
    // The empty list removes a row left from an earlier call and hides it. It selects nothing, so
    // the piece set above stays.
    setGearSelectionList({});
}

void GearInfoPreviewPopup::show(const List<std::string>& gearIds) {
    List<Info<GearInfo>> gears;
    for (auto& id : gearIds)
        if (auto& info = GearInfo::manager().get(id)) gears.push_back(info);
    setGearSelectionList(gears);
}

void GearInfoPreviewPopup::setGearSelectionList(const List<Info<GearInfo>>& gears) {
    _choices.clearSequence();
    _choices.setEnabled(!gears.empty());
    for (auto& info : gears) addChoice(info);
    if (!gears.empty()) setInfo(_choices[0]);
}

void GearInfoPreviewPopup::addChoice(const Info<GearInfo>& gearInfo) {
    auto& icon = _choices.addElement(_choices.size());
    // The icon carries its gear data, so a tap can show it without looking up an index in the
    // list.
    icon.setProperty("Content", gearInfo);
    icon.setGrades(1, 0);
    icon.setIconOnly(toText(gearInfo->iconPath));
    regsUntilHide +=
        icon.onSelectClicked().register_([this](SquareUIIconElement& tapped) { setInfo(tapped); });
}

void GearInfoPreviewPopup::setInfo(SquareUIIconElement& icon) {
    // Icons are compared by address, so two icons for the same gear are not both marked.
    for (auto& choice : _choices) choice.setSelected(&choice == &icon);
    setInfo(icon.getProperty<Info<GearInfo>>("Content"), GradeRules::LOWEST);
}

void GearInfoPreviewPopup::setInfo(const Info<GearInfo>& gearInfo, int fullGrade) {
    if (!gearInfo) return;
    _icon.setGearInfo(gearInfo, fullGrade);
    _icon.setGearLevelText(1);
    setProperty("headingText", gearInfo->displayName.toText());
    setProperty("itemDescriptionText", gearInfo->description.toText());
    _skills.setGearSkill(gearInfo->gearId, fullGrade);
    // There is no record to ask for its stat, so it is looked up by type, grade and level.
    int stat = GearStatInfo::manager().getGearStatValue(int(gearInfo->type), fullGrade, /*gearLevel=*/1);
    setProperty("gearStatText", GearInfo::getGearStatTextSprite(gearInfo->type) + " " + toText(stat));
}

}
