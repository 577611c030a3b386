#pragma once
// The battle's side of a pause: it fills the pause screen, and goes on or ends as the player says there.
// DungeonPauseState, which shows that screen, asks for it.
#include "run/states/statebase.h"

namespace Tavik {

class DungeonPauseUI;
class EquipmentSlots;

class PauseState : public StateBase {
public:
    static constexpr const DungeonStateID& Id = DungeonStateID::Paused;
    const DungeonStateID& state() const override { return Id; }

    static DungeonPauseUI& getPanel();
    static void updateWeaponSkillInventory(const UnitTeam& team, DungeonPauseUI& panel);
    static void updateSupplySkillInventory(const EquipmentSlots& supplySlots, DungeonPauseUI& panel);
    static void updateDataStat(const UnitTeam& team, DungeonPauseUI& panel);

    void resumeDungeon();
    void exitDungeon() { request(DungeonStateID::GameOver); }

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void _onExit(const DungeonStateID* nextState) override;
};

}
