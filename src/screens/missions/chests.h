#pragma once
// The chests that the points of a group of missions open.
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

struct MissionGroupInfo;
struct MissionGroupRecord;

NAMED_ENUM(MissionPointRewardState, int, normal, claimable, claimed);

MissionPointRewardState stateOfChest(const MissionGroupInfo& group, const MissionGroupRecord& record,
                                     int index, float points);
float pointsOf(const MissionGroupInfo& group);  // that the player has

class Chests : public StaticUISequence<StateButtonElement<MissionPointRewardState>> {
public:
    Chests(UIElement& parent, int count, Callback<int> onClick);
    // The first `shown` point missions; the other chests hide.
    void show(const MissionGroupInfo& group, const MissionGroupRecord& record, int shown, float points);
};

// A newcomer's strip: a chest for every point mission but the last, and a slider that reaches those he has
// earned.
class PointRewardMissionListElement : public UIElement {
public:
    PointRewardMissionListElement(UIElement& parent, int chestCount);

    Callback<int> onRewardClick;

    void setSliderMaxValue(float maxValue) { _slider.setMinMax(0, maxValue); }
    void setMissionPointRewards(const MissionGroupInfo& missionGroupInfo,
                                const MissionGroupRecord& missionGroupRecord, float progress);

private:
    Chests _chests;
    SliderElement _slider{*this, "missionPointRewardProgress"};
};

}
