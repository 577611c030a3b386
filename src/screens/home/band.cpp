/*
 * Puts the leader and up to two supporters in their places, clearing each place before it is
 * filled.
 */
#include "screens/home/band.h"

#include "data/roster/characters/charactercardinfo.h"

namespace Tavik {

static void show(ChibiCardElement& place, const CharacterRecord& hero) {
    place.resetView();
    if (Info<CharacterCardInfo> card; CharacterCardInfo::manager().tryGetValue(hero.cardId, card))
        place.setSkeletonByInfo(*card);
}

void BandElement::setLeader(const CharacterRecord& leader) { show(_leader, leader); }

void BandElement::setSupports(const List<CharacterRecord>& supports) {
    auto present = supports;
    std::erase_if(present, [](auto& hero) { return !hero.isValid(); });
    // Cuts a longer list and pads a shorter one with empty records, so both indexes below exist.
    present.resize(2);
    show(_left, present[0]);
    show(_right, present[1]);
}

}
