#pragma once
// One mission in a list: what it asks, how far it has come, what it pays, and the button that claims it.
#include "gameui/icons/squareuiiconelement.h"
#include "ui/element/sequence.h"

namespace Tavik {

struct MissionInfo;

// What all kinds of them share. Its state is "claimable" or "claimed".
class IMissionListItem : public StateControlElement<std::string> {
public:
    explicit IMissionListItem(int index);

    const int missionGroupInfoIndex;                  // the place of its mission in the group
    VoEvent<IMissionListItem&> onClaimRewardClicked;  // not before the mission is done

    // `requirement` is the number that the title tells.
    virtual void setMission(const MissionInfo& missionInfo, std::uint32_t requirement);
    void setProgress(std::uint64_t progress, std::uint64_t totalProgress);
    void setState(std::string nextState) { setCurrentState(std::move(nextState)); }
    void setBlock(bool enable) { _black.setEnabled(enable); }

protected:
    virtual void setRewards(const MissionInfo& missionInfo) = 0;

private:
    UIElement _black{*this, "black"};
    SpriteElement _progressBar{*this, "progressBar"};
    StateButtonElement<ActiveInactiveState> _claimRewardButton{*this, "claimRewardButton"};
};

// With an icon for each reward.
class MissionListItemElement : public IMissionListItem {
public:
    explicit MissionListItemElement(int index);

protected:
    void setRewards(const MissionInfo& missionInfo) override;
    void showIcons(const Rewards& rewards);

private:
    StaticUISequence<SquareUIIconElement> _itemList{*this, "itemList"};
};

// A newcomer's: its points stand apart from the icons.
class MissionWithPointListItemElement final : public MissionListItemElement {
public:
    using MissionListItemElement::MissionListItemElement;

private:
    void setRewards(const MissionInfo& missionInfo) override;
    TextElement _point{*this, "pt"};
};

// A daily or weekly one: it shows only its points, which are its first reward.
class MissionPointRewardListItem final : public IMissionListItem {
public:
    using IMissionListItem::IMissionListItem;

private:
    void setRewards(const MissionInfo& missionInfo) override;
};

}
