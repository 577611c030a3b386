#pragma once
// A chest has been picked up. Its prizes are drawn and given at once; the popup only shows them.
#include "run/interruptions/popupstate.h"
#include "run/upgrades/levelupselectionslotdesc.h"

namespace Tavik {

class OpenTreasureState : public PopupState {
public:
    using Slots = List<LevelUpSelectionSlotDesc>;
    static constexpr auto FIXED_PICKUP_ID = "bigCoinBag";
    static constexpr const DungeonStateID& Id = DungeonStateID::OpenTreasure;
    const DungeonStateID& state() const override { return Id; }

    void onTreasureGet();         // what a level-up offers, and some gold
    void onGetGoldTreasureGet();  // three or five heaps of coins

    static int computeTreasureTotalCount();
    static int getTreasureGoldByDropCount(int dropCount);
    static void addGold(int amount);
    void addCoinPickups(Slots& selections, int count);
    List<std::string> getDummyIconNames(bool hasEquipment, bool hasPickups) const;

protected:
    // The parameter is the kind of chest, as an int.
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;

private:
    void show(int gold, Slots prizes, List<std::string> dummyIconNames);
};

}
