#pragma once
// The places for weapons, or those for supplies: a view of a part of the buffer that both share. What cannot
// be done is logged and changes nothing.
#include <span>

#include "battle/equipment/equipmentstate.h"

namespace Tavik {

class EquipmentSlots {
public:
    using State = Ptr<CharacterEquipmentState>;
    EquipmentSlots(EquipmentType type, std::span<State> srcBuffer, int srcOffset, int size);

    const EquipmentType type;
    const int size;
    const int sourceOffset_Start;

    int activeCount() const { return _activeCount; }
    int inActiveCount() const { return size - _activeCount; }
    bool isFull() const { return _activeCount >= size; }
    // Empty for a free slot; throws outside of the view.
    const State& operator[](int index) const;
    static bool isOccupied(const State& slot) { return slot && slot->isValid(); }

    // Both answer the slot, or -1. The one that was emptied last is filled first.
    int add(State state);
    int upsert(State state, int index);
    // What was there, or none.
    State removeAt(int index);
    // `idx` is -1 when it is not there.
    bool contains(const std::string& id, int& idx) const;
    bool isTypeMatched(const CharacterEquipmentState& state, bool log) const;
    // Counts as empty again; with `setDefault` the slots are wiped, too.
    void reset(bool setDefault);

    // What the first `activeCount` slots hold.
    List<State> states() const;

private:
    bool isInside(int index) const { return index >= 0 && index < size; }
    void setNextAvailableSlot();

    std::span<State> _slots;
    int _activeCount = 0;
    int _availableSlot = 0;  // -1: none
};

}
