/*
 * Manages one typed stretch of a buffer that is owned elsewhere, with a count of the taken slots
 * and a hint for the next free one. `add` puts a state at the hint through `upsert`, which then
 * searches for a new hint, while `removeAt` points it at the slot just emptied. Both adding
 * methods need a state that is not null, as they read its type at once.
 */
#include "battle/equipment/equipmentslots.h"

namespace Tavik {

EquipmentSlots::EquipmentSlots(EquipmentType type, std::span<State> srcBuffer, int srcOffset, int size)
    : type(type), size(size), sourceOffset_Start(srcOffset) {
    // Must come before `subspan`, which does not check its range. Of twelve places, offset 6 with
    // size 6 just fits; offset 7 would throw.
    if (srcOffset < 0 || size < 0 || srcOffset + size > std::ssize(srcBuffer))
        throw ArgumentOutOfRangeException("srcOffset");
    _slots = srcBuffer.subspan(srcOffset, size);
}

const EquipmentSlots::State& EquipmentSlots::operator[](int index) const {
    if (!isInside(index)) runtime::throwOutside(index, size);
    return _slots[index];
}

int EquipmentSlots::add(State state) {
    if (!isTypeMatched(*state, true)) return -1;
    if (!isFull() && isInside(_availableSlot)) return upsert(std::move(state), _availableSlot);

    // Reached when full, which is an ordinary refusal and only a warning, or when places are left
    // but the hint is not a slot, which is an error.
    auto refusal = formatText("Unable to add equipment {0} to slot {1} : ", state->id, type);
    if (isFull())
        LogUtil::logWarning(refusal + "Max equipment count reached");
    else
        LogUtil::logError(refusal + formatText("Available Slot {0} out of range", _availableSlot));
    return -1;
}

int EquipmentSlots::upsert(State state, int index) {
    if (!isTypeMatched(*state, true)) return -1;
    if (!isInside(index)) {
        LogUtil::logError(formatText("Unable to upsert equipment at index {0} : Out of range", index));
        return -1;
    }
    // Counted before the slot is overwritten: replacing an occupied one must leave the count as it
    // is.
    if (!isOccupied(_slots[index])) ++_activeCount;
    _slots[index] = std::move(state);
    setNextAvailableSlot();
    return index;
}

EquipmentSlots::State EquipmentSlots::removeAt(int index) {
    if (!isInside(index)) {
        LogUtil::logError(formatText("Unable to remove equipment at index {0} : Out of range", index));
        return nullptr;
    }
    if (!isOccupied(_slots[index])) return nullptr;
    --_activeCount;
    // Also restores the hint after the slots were full, when it stood at -1.
    _availableSlot = index;
    return std::exchange(_slots[index], nullptr);
}

// Starts at the old hint and wraps around: with six slots, hint 4, and 4 and 5 taken, the steps
// try 4, 5 and then 0. When full, the hint stays -1.
void EquipmentSlots::setNextAvailableSlot() {
    int from = std::exchange(_availableSlot, -1);
    if (!isInside(from) || isFull()) return;
    for (int step = 0; step < size; ++step) {
        int slot = (from + step) % size;
        if (isOccupied(_slots[slot])) continue;
        _availableSlot = slot;
        return;
    }
    // Only reached if the count says there is room but no slot is free, so the two disagree.
    LogUtil::logError(
        formatText("Unable to find available slot with Active Count[{0}] / Size[{1}]", _activeCount, size));
}

bool EquipmentSlots::contains(const std::string& id, int& idx) const {
    auto found = std::ranges::find_if(_slots, [&](auto& slot) { return isOccupied(slot) && slot->id == id; });
    // A blank id is answered with -1 even if a slot carries the same one.
    idx = found == _slots.end() || trimText(id).empty() ? -1 : int(found - _slots.begin());
    return idx >= 0;
}

bool EquipmentSlots::isTypeMatched(const CharacterEquipmentState& state, bool log) const {
    if (state.type != type && log)
        LogUtil::logError(formatText("Equipment type {0} mismatch to Slot Type {1}", state.type, type));
    return state.type == type;
}

void EquipmentSlots::reset(bool setDefault) {
    _activeCount = _availableSlot = 0;
    // Wipes this view's stretch only; the other type's part of the buffer is untouched.
    if (setDefault) std::ranges::fill(_slots, State());
}

List<EquipmentSlots::State> EquipmentSlots::states() const {
    List<State> held;
    std::ranges::copy_if(_slots.first(_activeCount), std::back_inserter(held), isOccupied);
    return held;
}

}
