#pragma once
// One step of the talent tree: its node, what it tells when it is tapped, and the mark of its level.
#include "data/roster/talentinfo.h"
#include "ui/element/states.h"

namespace Tavik {

NAMED_ENUM(TalentActiveState, int, on, off);
NAMED_ENUM(TalentTreeListItemType, int, main, level, big);

struct TalentRowInfo {
    Info<TalentInfo> talentInfo;
    TalentStat talentStat;
    std::uint32_t talentProgress = 0;  // its number in the whole tree, from 1
    int levelTalentIndex = 0;          // its place in its row
};

struct TalentNode : StateControlElement<TalentActiveState> {
    TalentNode(UIElement& item, std::string_view path);

    void setOn(bool isOn) { setCurrentState(isOn ? TalentActiveState::on : TalentActiveState::off); }
    void showInfo(const TalentStat& stat);
    // The button that buys it, only where that is `available`. The price is red while gold is short.
    void showInfoUnlock(int cost, bool available);

    ButtonElement button{*this, ""};
    UIElement info{*this, "info"}, canUpgradeTag{*this, "canUpgrade"};
    ButtonElement UI_common_popup_button{info, "UI_common_popup_button"};
};

struct TalentTreeListItem : StateControlElement<TalentTreeListItemType> {
    explicit TalentTreeListItem(TalentRowInfo row);

    // For an account of that level that has bought so many talents and skills.
    void show(int playerLevel, std::uint32_t unlocked, std::uint32_t skills);

    const TalentRowInfo row;
    VoEvent<TalentTreeListItem&> onMainTalentNodeClick, onMainTalentUnlockClick;
    VoEvent<TalentTreeListItem&> onBigTalentNodeClick, onBigTalentUnlockClick;

    TalentNode mainTalent{*this, "mainTalent"}, bigTalent{*this, "bigTalent"};  // the big one is never shown
    StateControlElement<TalentStatType> mainTalentIcon{mainTalent, "icon"};
    StateControlElement<int> bigTalentIcon{bigTalent, "icon"};
    StateControlElement<TalentActiveState> level{*this, "level"};
    UIElement levelLineObj{level, "line"};
};

}
