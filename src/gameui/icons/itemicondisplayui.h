/*
 * Declares an icon made of named child elements that its setters write to directly. The element's
 * own state tells the kind of content, while frame, rarity, gear type, lock and blocking each have
 * a state of their own and can change apart from it. The setters for a whole item or record
 * combine the small ones, which can also be called alone.
 */
#pragma once
// An icon of an item or a piece of gear that needs no binder of its own: each of its parts is an element. The
// view is UI/Parts/ItemIconDisplay. An id that is in no table is logged, and shows no picture.
#include "data/records/gearrecord.h"
#include "data/roster/gearinfo.h"
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

struct ItemInfo;

// Stands outside the class because the base class takes it as a template argument. The setters
// here choose item or gear; currency has to be set through setCurrentState().
NAMED_ENUM(ItemIconState, std::int32_t, item, gear, currency);

class ItemIconDisplayUI : public StateControlElement<ItemIconState> {
public:
    using IconState = ItemIconState;
    MEMBER_ENUM(IconBlockingState, std::int32_t, none, active, selected);

    ItemIconDisplayUI(Parent parent = {}, std::string_view path = {}, int index = -1);
    explicit ItemIconDisplayUI(int index) : ItemIconDisplayUI({}, {}, index) {}
    // Kept for the user of the icon; no method here reads it, and it is -1 when none was given.
    int index;

    void resetView();
    void setItem(const std::string& itemId);
    void setItemInfo(const Info<ItemInfo>& itemInfo);
    void setGearRecord(const GearRecord& gearRecord);
    // For callers that already have the row. It may be empty: the icon then has no picture, but
    // still gets the record's level, grade and lock.
    void setGearRecord(const GearRecord& gearRecord, const Info<GearInfo>& gearInfo);
    void setGearInfo(const Info<GearInfo>& gearInfo);

    void setIcon(const std::string& spriteName);
    // Pads to two digits, so 7 becomes "07". Level 0 is written as "00" and not hidden.
    void setGearLevel(int level) { setProperty("gearLevel", formatText("{0:00}", level)); }
    void setGearRare(GearRarity rarity) { gearRareTag.setCurrentState(int(rarity)); }
    void setGearType(GearType gearType) { gearTypeIconImage.setCurrentState(gearType); }
    void setGrade(int grade);
    // Shows or hides the lock; how it looks comes from setGrade(), which sets its state even while
    // it is hidden.
    void setLock(bool isLocked) { lockTag.setEnabled(isLocked); }

    ButtonElement selectButton{*this, "selectButton"};
    SpriteElement itemIcon{*this, "itemIcon"};
    UIElement bannerTag{*this, "bannerTag"}, upgradeTag{*this, "upgradeTag"}, typePart{*this, "typePart"};
    // An element that takes another as its parent must be declared after it, since members are
    // built in this order. The same holds for gearTypeIconImage and gearRareTag.
    SpriteElement typeColorImage{typePart, "typeColorImage"};
    StateControlElement<IconBlockingState> blocking{*this, "blocking"};
    StateControlElement<std::string> gearFrame{*this, "gearFrame"};
    SpriteElement gearTypeIcon{*this, "gearTypeIcon"};
    StateControlElement<GearType> gearTypeIconImage{gearTypeIcon, "gearTypeIconImage"};
    StateControlElement<std::string> gearRareBg{*this, "gearRareBg"};
    StateControlElement<int> gearRareTag{gearRareBg, "gearRareTag"};
    StateControlElement<std::string> lockTag{*this, "lockTag"};
    UIElement gearGradeLevel{*this, "gearGradeLevel"};
};

}
