#pragma once
// A weapon, supply or pick-up as the screens of a run show it: icon, name, what it does, and a dot for each
// level. itemdisplay.h tells what a choice looks like.
#include "ui/element/displays.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

struct IEquipmentLevelInfo;

NAMED_ENUM(DungeonItemUIType, std::int32_t, weapon, supplier, final, pickup, empty, support_left,
           support_right, mainCharacter, character);

class DungeonItemCardUIBase : public UIElement {
public:
    // The colour of a grade. Things that have none borrow one.
    enum class BackGroundState {
        G1 = 1,
        G2,
        G3,
        G4,
        G5,
        G6,
        G7,
        Dungeon_Supply = G2,
        Dungeon_Weapon = G3,
        Pickup = G4
    };

    struct DisplayDesc {
        std::string name = {}, desc = {}, iconPath = {};
        int level = 0;  // 0 for what has none
        DungeonItemUIType type{};
        bool nextLvDotFlashing = false;
        BackGroundState backGroundState{};
        std::string characterId = {};                    // of the hero whose weapon it is
        const IEquipmentLevelInfo* levelInfo = nullptr;  // what a tap on a card of an inventory chooses
    };

    struct LevelDot : StateControlElement<DungeonItemUIType> {
        AnimatorElement animator{*this, ""};
    };
    static constexpr int LEVEL_DOTS = 5;

    DungeonItemCardUIBase() { levelIndicator.initSequence(LEVEL_DOTS); }

    SpriteElement icon{*this, "icon"};
    StateControlElement<int> cardBackground{*this, "cardBackground"};
    StaticUISequence<LevelDot> levelIndicator{*this, "levelIndicator"};
    UIElement finalDot{*this, "finalDot"};  // in place of the dots, beyond the last of them

    virtual void setDisplay(const DisplayDesc& desc);
    virtual void setCardBackground(BackGroundState state) { cardBackground.setCurrentState(int(state)); }
    void setIcon(std::string_view spriteName) { icon.setSpriteName(spriteName); }
    void setName(std::string_view itemName) { setProperty("name", itemName); }
    void setDesc(std::string_view description) { setProperty("description", description); }
    void setLevelDots(int level, DungeonItemUIType type, bool flashing);
};

}
