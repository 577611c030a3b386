#pragma once
// The battle stands still while the player picks one of three cards, once for each level that he has gained.
#include "run/states/actioncache.h"
#include "run/states/statebase.h"

namespace Tavik {

class DungeonMainUI;
struct LevelUpSelectionSlotDesc;

class LevelUpRewardSelectState final : public StateBase {
public:
    using Param = LevelUpParam;
    static constexpr int MAX_SELECT_SLOT_COUNT = 3;
    static constexpr const DungeonStateID& Id = DungeonStateID::SkillSelecting;
    const DungeonStateID& state() const override { return Id; }

    static DungeonMainUI& panel();
    void showRewardSelectionPlane();  // of the next level
    void updateSelection();           // draws the cards
    void updateSkillRerollButton();
    void onRewardSelected(const LevelUpSelectionSlotDesc& slot);
    void rerollSelectionClicked();

protected:
    void _onEnter(const DungeonStateID* prevState, const std::any& param) override;
    void _onExit(const DungeonStateID* nextState) override;

private:
    Param _param;
    int _currentLevel = 0;  // whose choice is on offer
};

}
