#pragma once
// For each position in the team, the index of the card of who holds it; -1 for nobody.
#include "basics/names.h"

namespace Tavik {

class TeamMemberSlot {
public:
    static constexpr int TEAM_SIZE = 13;  // the main character and twelve supports
    explicit TeamMemberSlot(int teamCardCount) : _slotToIndices(teamCardCount, -1) {}

    const List<int>& indices() const { return _slotToIndices; }
    int getLeaderSlotIndex() const { return _slotToIndices[0]; }
    // It grows as they need, up to position 50. Any other is logged, and holds nobody.
    void setElementIndexToSlot(int teamSlot, int cardElementIndex);
    int getIndex(int teamSlot);

    bool isReadyToSet = false;  // for its owner

private:
    bool makeRoomFor(int teamSlot);

    List<int> _slotToIndices;
};

}
