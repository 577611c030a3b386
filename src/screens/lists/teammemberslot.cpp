/*
 * Reads and writes the card index of a team position, checking the range and growing the list
 * first in both cases.
 */
#include "screens/lists/teammemberslot.h"

namespace Tavik {

bool TeamMemberSlot::makeRoomFor(int teamSlot) {
    constexpr int LAST_SLOT = 50;
    if (teamSlot < 0 || teamSlot > LAST_SLOT) {
        LogUtil::logException(makeError(ArgumentOutOfRangeException("teamSlot")));
        return false;
    }
    // From 13 entries, position 15 grows the list to 16; the new ones hold -1, nobody.
    if (teamSlot >= std::ssize(_slotToIndices)) _slotToIndices.resize(teamSlot + 1, -1);
    return true;
}

void TeamMemberSlot::setElementIndexToSlot(int teamSlot, int cardElementIndex) {
    if (makeRoomFor(teamSlot)) _slotToIndices[teamSlot] = cardElementIndex;
}

int TeamMemberSlot::getIndex(int teamSlot) { return makeRoomFor(teamSlot) ? _slotToIndices[teamSlot] : -1; }

}
