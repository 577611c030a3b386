/*
 * Sorts gear records and fills the grid with icons for them, one batch in each frame. Sorting
 * compares addresses under a list of keys and copies the records out at the end. A build either
 * drops the old icons or writes over them in place. Since each icon stores its record, a single
 * piece can be found and updated later without a rebuild.
 */
#include "screens/lists/gearlist.h"

#include <algorithm>

#include "data/roster/gearinfo.h"

namespace Tavik {

template class UISequence<SquareUIIconElement>;

using SortingType = NewGearListElement::GearRecordSortingType;

NewGearListElement::NewGearListElement(Parent parent, std::string_view path)
    : UISequence(parent, path), _gearSeq(makePtr<VoSeq<Ptr<Icon>>>()) {
    setSequence(_gearSeq);
}

// ---- order

// Less: `a` comes first.
static std::strong_ordering compareBy(SortingType type, const GearRecord& a, const GearRecord& b) {
    // The descending keys swap the operands: for grades 5 and 3, 3 <=> 5 is less, so the 5 comes
    // first. Plain `grade` falls to the default.
    switch (type) {
        case SortingType::grade_asc:
            return a.grade <=> b.grade;
        case SortingType::gearId:
            return b.gearId <=> a.gearId;
        case SortingType::gearId_asc:
            return a.gearId <=> b.gearId;
        case SortingType::level:
            return b.level <=> a.level;
        case SortingType::level_asc:
            return a.level <=> b.level;
        case SortingType::getTime:
            return b.getTime <=> a.getTime;
        case SortingType::getTime_asc:
            return a.getTime <=> b.getTime;
        default:
            return b.grade <=> a.grade;
    }
}

// Records are heavy to move, so it is their addresses that are sorted.
static List<GearRecord> sortedBy(const List<GearRecord>& records, const List<SortingType>& keys,
                                 const std::function<int(const GearRecord&)>& firstKey) {
    using Entry = std::pair<int, const GearRecord*>;
    std::vector<Entry> entries;
    for (auto& record : records) entries.emplace_back(firstKey ? firstKey(record) : 0, &record);
    // A key counts only when all before it tie. Records equal in all of them must give false, as a
    // strict order demands; the stable sort then keeps their incoming order.
    std::ranges::stable_sort(entries, [&](const Entry& a, const Entry& b) {
        if (a.first != b.first) return a.first < b.first;
        for (auto key : keys)
            if (auto order = compareBy(key, *a.second, *b.second); order != 0) return order < 0;
        return false;
    });
    return ListExtension::map(entries, [](const Entry& entry) { return *entry.second; });
}

// The tie-breakers stay descending even for an ascending type: under level_asc, two records of
// level 10 with grades 4 and 5 come out with the 5 first.
List<GearRecord> NewGearListElement::sortGearRecord(const List<GearRecord>& records, SortingType type,
                                                    const std::function<int(const GearRecord&)>& firstKey) {
    // The type's own key comes a second time, where it can decide nothing any more.
    using enum GearRecordSortingType;
    return sortedBy(records, {type, grade, gearId, level, getTime}, firstKey);
}

List<GearRecord> NewGearListElement::Ordering::sorted() const { return sortedBy(records, keys, {}); }

auto NewGearListElement::sortGearTypeSortingType(List<GearRecord> records, SortingType type) -> Ordering {
    return {std::move(records), {type}};
}

// A later key weighs less than those before it; nothing is sorted until `sorted()` runs.
auto NewGearListElement::sortGearTypeSortingType(Ordering ordered, SortingType type) -> Ordering {
    ordered.keys.push_back(type);
    return ordered;
}

// ---- icons

Routine NewGearListElement::setGearRecordList(List<GearRecord> records, int startIndex,
                                              SetIconCallback onIconSet) {
    // The closure owns the records and keeps `done` between calls, so each frame resumes where the
    // last one stopped. It also holds `this`, so the list must outlive the routine.
    return [this, records = std::move(records), startIndex, onIconSet, done = 0]() mutable {
        if (done == 0) {
            _emptyNote.setEnabled(records.empty());
            // With a start index above 0 the old icons always go. Otherwise matching icons stay,
            // but the loop still sets each again and calls `onIconSet`.
            if (startIndex > 0 || !isShowing(records)) {
                _registrations.unregister();
                _gearSeq->clear();
            }
        }
        while (done < std::ssize(records)) {
            Icon& icon = setGearRecordIcon(startIndex + done, records[done]);
            if (onIconSet) onIconSet(records[done], icon);
            // Counts by index, not by records done: 100 records from index 0 take batches of 40,
            // 40 and 20, while a start at 1 pauses after 39.
            if ((startIndex + ++done) % ICONS_PER_FRAME == 0) return Wait::nextFrame();
        }
        return Wait::done();
    };
}

SquareUIIconElement& NewGearListElement::setGearRecordIcon(int index, const GearRecord& record) {
    Icon& icon = getGearDisplay(index);
    icon.setIndex(index);
    icon.resetView();
    icon.setGearRecord(record);
    icon.setProperty("gearRecord", record);
    return icon;
}

SquareUIIconElement& NewGearListElement::getGearDisplay(int index) {
    return index < Count() ? *(*this)[index] : createGearDisplay(index);
}

// Adds at the end whatever `index` says. In a build from 1 the first icon lies at position 0 until
// `insertFirst` shifts it to match its index.
SquareUIIconElement& NewGearListElement::createGearDisplay(int index) {
    auto icon = makePtr<Icon>(index);
    _registrations += icon->onSelectClicked().register_([this, icon](Icon&) {
        onIconClick(*icon);  // held by this closure, since a listener may build the list anew
    });
    _registrations += icon->onLongPressed().register_({this, &NewGearListElement::onIconPress});
    _gearSeq->add(icon);
    if (_emptyNote.enabled()) _emptyNote.setEnabled(false);
    return *icon;
}

bool NewGearListElement::isShowing(const List<GearRecord>& records) const {
    int position = 0;
    // The counts are compared first, which keeps `position` within the list.
    return Count() == std::ssize(records) && std::ranges::all_of(records, [&](auto& record) {
               return gearRecordOf(*(*this)[position++]) == record;
           });
}

// An icon without a record yields an empty optional, which equals no record, so it is passed over.
int NewGearListElement::positionOf(const GearRecord& record) const {
    for (int position = 0; position < Count(); ++position)
        if (gearRecordOf(*(*this)[position]) == record) return position;
    return -1;
}

void NewGearListElement::refreshAllGear(const Callback<Icon&>& action) {
    for (auto& icon : *this) action(*icon);
}

// The icon keeps its place even if the new record would sort elsewhere.
void NewGearListElement::updateGearRecord(const CollectionReplaceEvent<GearRecord>& change,
                                          const Callback<Icon&>& action) {
    int position = positionOf(change.oldItem);
    if (position < 0) return;
    Icon& icon = setGearRecordIcon(position, change.newItem);
    if (action) action(icon);
}

void NewGearListElement::updateGearIcon(const GearRecord& record, const Callback<Icon&>& action) {
    if (int position = positionOf(record); position >= 0) action(*(*this)[position]);
}

}
