/*
 * Fills the pause screen on entry and turns its two buttons into requests for the next battle
 * state. The weapons, the supplies and the damage figures are read from the team at each pause, so
 * the screen shows what is held at that moment. The update methods are static and work only on the
 * team and panel they are given.
 */
#include "run/interruptions/pausestate.h"

#include "battle/equipment/equipmentcomponentdata.h"
#include "data/roster/grades.h"
#include "run/flow/dungeonpausestate.h"
#include "run/screens/cards/itemdisplay.h"

namespace Tavik {

using Cards = List<DungeonItemCardUIBase::DisplayDesc>;

DungeonPauseUI& PauseState::getPanel() { return battlePanel<DungeonPauseUI>(); }

void PauseState::_onEnter(const DungeonStateID*, const std::any&) {
    DungeonPauseUI& panel = getPanel();
    _registrationGroup += panel.pauseView.resumeGameClicked.register_([this] { resumeDungeon(); });
    _registrationGroup += panel.pauseView.exitDungeonClicked.register_([this] { exitDungeon(); });

    const UnitTeam& team = *context->characterTeam();
    updateWeaponSkillInventory(team, panel);
    updateSupplySkillInventory(team.teamEquipment->supplySlots, panel);
    updateDataStat(team, panel);
}

void PauseState::_onExit(const DungeonStateID* nextState) {
    // The view is switched off here only on the way to Respawn. Other exits leave the panel as it
    // is.
    if (sameState(nextState, &DungeonStateID::Respawn)) getPanel().pauseView.setEnabled(false);
}

void PauseState::resumeDungeon() {
    // A pause is held in two places, the battle's state and the game flow, so both have to be told
    // to go on.
    request(DungeonStateID::ResumeCombat);
    DungeonPauseState::instance().resumeGame();
}

void PauseState::updateWeaponSkillInventory(const UnitTeam& team, DungeonPauseUI& panel) {
    Cards cards;
    for (auto& hero : team.activeCharacters()) {
        auto* weapon = mainWeaponOf(hero);
        if (!weapon) continue;
        cards.push_back(DungeonItemCardImpl::asHeld(*weapon));
        // The card shows the weapon, but its background comes from the hero's grade and replaces
        // what asHeld has set.
        cards.back().backGroundState =
            DungeonItemCardUIBase::BackGroundState(GradeRules::getMainGrade_SingleDigit(hero.record.grade));
    }
    panel.pauseView.weaponInventory.setDisplay(cards);
    panel.pauseView.weaponInventory.resetScroll();
}

void PauseState::updateSupplySkillInventory(const EquipmentSlots& supplySlots, DungeonPauseUI& panel) {
    Cards cards;
    // A free slot or a state without level info gives no card, so gaps close up: filled, free,
    // filled gives two cards.
    for (auto& supply : supplySlots.states())
        if (auto* levelInfo = supply ? supply->getLevelInfo() : nullptr)
            cards.push_back(DungeonItemCardImpl::asHeld(*levelInfo));
    panel.pauseView.passiveInventory.setDisplay(cards);
}

void PauseState::updateDataStat(const UnitTeam& team, DungeonPauseUI& panel) {
    DungeonPlayerStatParam damage;
    damage.storeCharacterDamageStat(team.activeCharacters());
    panel.setPlayerDungeonAttackDamageStat(damage);
}

}
