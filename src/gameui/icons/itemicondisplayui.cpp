/*
 * Fills an icon from an item or from a piece of gear. Ids are looked up in their tables and rows
 * are taken as given; both ways end in the picture, the grade and a state that tells the view
 * which kind it shows. A missing gear row takes the path of a missing item. resetView() hides
 * parts that the setters turn on again, so it belongs before them.
 */
#include "gameui/icons/itemicondisplayui.h"

#include "data/config/gamestyle.h"
#include "data/roster/grades.h"
#include "data/roster/iteminfo.h"

namespace Tavik {

ItemIconDisplayUI::ItemIconDisplayUI(Parent parent, std::string_view path, int index)
    : StateControlElement(parent, path), index(index) {
    setProperty("skillId", "");
    setProperty("level", "");
}

void ItemIconDisplayUI::resetView() {
    // setIcon(), setLock() and setGrade() enable their own parts again; bannerTag, upgradeTag and
    // typePart are left to the user of the icon.
    for (UIElement* part : std::initializer_list<UIElement*>{&itemIcon, &bannerTag, &upgradeTag, &typePart,
                                                             &lockTag, &gearGradeLevel})
        part->setEnabled(false);
    blocking.setCurrentState(IconBlockingState::none);
    setProperty("count", "");
    setProperty("gearLevel", "");
}

void ItemIconDisplayUI::setIcon(const std::string& spriteName) {
    itemIcon.setSpriteName(spriteName);
    itemIcon.setEnabled(true);
}

void ItemIconDisplayUI::setItem(const std::string& itemId) { setItemInfo(ItemInfo::manager().get(itemId)); }

void ItemIconDisplayUI::setItemInfo(const Info<ItemInfo>& item) {
    setIcon(item ? item->iconPath : "");
    // A missing item counts as grade 1, which also hides the grade level.
    setGrade(item ? item->grade : 1);
    setCurrentState(IconState::item);
}

void ItemIconDisplayUI::setGearRecord(const GearRecord& record) {
    setGearRecord(record, GearInfo::manager().get(record.gearId));
}

void ItemIconDisplayUI::setGearRecord(const GearRecord& record, const Info<GearInfo>& gear) {
    setGearLevel(record.level);
    setGearInfo(gear);
    // Must follow setGearInfo(): for a missing row that call sets grade 1, and the record's own
    // grade has to win.
    setGrade(record.grade);
    setLock(record.isLocked());
}

void ItemIconDisplayUI::setGearInfo(const Info<GearInfo>& gear) {
    if (!gear) return setItemInfo(nullptr);
    setIcon(toText(gear->iconPath));
    setGearRare(gear->rarity);
    setGearType(gear->type);
    setCurrentState(IconState::gear);
}

void ItemIconDisplayUI::setGrade(int grade) {
    // Frame, lock and type colour follow the main grade, but the row below is looked up by the
    // full grade.
    int mainGrade = GradeRules::getMainGrade_SingleDigit(grade);
    gearFrame.setCurrentState(toText(mainGrade));
    lockTag.setCurrentState(toText(mainGrade));
    gearTypeIcon.setColor(GameStyle::GradeColor::getGearColor(mainGrade));

    if (grade == 1) return gearGradeLevel.setEnabled(false);
    // A grade level of 2 shows the tag with "2", and 0 hides it. A grade without a row leaves the
    // tag as it was.
    if (Info<GearGradeInfo> row; GearGradeInfo::manager().tryGetValue(grade, row)) {
        gearGradeLevel.setEnabled(row->gradeLevel() > 0);
        gearGradeLevel.setProperty("gearGradeLevel", toText(row->gradeLevel()));
    }
}

}
