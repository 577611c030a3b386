#pragma once
// The scrolling grid of the player's gear; its view is UI/MainBase/Lists/GearList. Each icon carries its
// record as the property "gearRecord". Icons are made by a routine, a few in each frame:
//
//   _building.stop();
//   _building = RoutineExecutor::instance()->execute(list.setGearRecordList(gears));
#include <functional>

#include "gameui/icons/squareuiiconelement.h"
#include "reactive/changes.h"
#include "runtime/time/routine.h"
#include "ui/element/livesequence.h"

namespace Tavik {

extern template class UISequence<SquareUIIconElement>;

// What an icon of a list or a slot stands for.
inline std::optional<GearRecord> gearRecordOf(const SquareUIIconElement& icon) {
    return icon.tryGetProperty<GearRecord>("gearRecord");
}

class NewGearListElement : public UISequence<SquareUIIconElement> {
public:
    using Icon = SquareUIIconElement;
    using SetIconCallback = Callback<GearRecord, Icon&>;
    static constexpr int ICONS_PER_FRAME = 40;

    NewGearListElement(Parent parent = {}, std::string_view path = {});
    IVoEvent<int, Icon&>& onGearSelectClicked() { return _onGearSelectClicked; }

    // ---- Order. Records that are equal in every key stay as they were.

    // The plain names put the highest first.
    MEMBER_ENUM(GearRecordSortingType, std::int32_t, grade, grade_asc, gearId, gearId_asc, level, level_asc,
                getTime, getTime_asc);
    // By `firstKey` if there is one, the lowest first; then by the type's key; then by grade, id, level and
    // time.
    static List<GearRecord> sortGearRecord(const List<GearRecord>& records, GearRecordSortingType type,
                                           const std::function<int(const GearRecord&)>& firstKey = {});
    // Records, and the keys by which they are to be ordered.
    struct Ordering {
        List<GearRecord> records;
        List<GearRecordSortingType> keys;
        List<GearRecord> sorted() const;
    };
    static Ordering sortGearTypeSortingType(List<GearRecord> records, GearRecordSortingType type);
    static Ordering sortGearTypeSortingType(Ordering ordered, GearRecordSortingType type);  // one more key

    // ---- Icons

    // Its first step drops all icons, unless they stand for the same gear in the same order: who has looked
    // at a piece keeps his place in a long list. Stop it before you start another.
    Routine setGearRecordList(List<GearRecord> records, int startIndex = 0, SetIconCallback onIconSet = {});
    void refreshAllGear(const Callback<Icon&>& action);
    // These two do nothing for gear that is not in the list. The first shows the new record in the old place.
    void updateGearRecord(const CollectionReplaceEvent<GearRecord>& change,
                          const Callback<Icon&>& action = {});
    void updateGearIcon(const GearRecord& record, const Callback<Icon&>& action);

    Icon& setGearRecordIcon(int index, const GearRecord& record);
    Icon& getGearDisplay(int index);  // beyond the last, a new one
    Icon& createGearDisplay(int index);
    // An icon of the owner's, for a build that has begun at index 1. The next build drops it.
    void insertFirst(Ptr<Icon> icon) { _gearSeq->insert(0, std::move(icon)); }
    void onIconClick(Icon& icon) { _onGearSelectClicked.fire(icon.index, icon); }
    void onIconPress(const Ref<SceneComponent>& view, bool isPressed, Icon& icon) {
        _onLongPressed.fire(view, isPressed, icon);
    }

private:
    bool isShowing(const List<GearRecord>& records) const;  // in this order
    int positionOf(const GearRecord& record) const;

    UIElement _emptyNote{*this, "emptyNote"};
    Ptr<VoSeq<Ptr<Icon>>> _gearSeq;
    VoEvent<int, Icon&> _onGearSelectClicked;
    VoEvent<Ref<SceneComponent>, bool, Icon&> _onLongPressed;
    RegistrationGroup _registrations;
};

}
