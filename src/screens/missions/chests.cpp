/*
 * Works out the state of each reward chest from the saved mission records and the player's points,
 * and displays it. `PointRewardMissionListElement` decides how many chests to show, lets `Chests`
 * draw them and sets the slider; clicks travel back through `onRewardClick`.
 */
#include "screens/missions/chests.h"

#include "data/config/gameconfig.h"
#include "data/rewards/missiongroupinfo.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

// A saved claim wins over the points, so a chest stays claimed even if the points fall below its
// requirement. `index` must lie within `pointMissions`, as it is not checked.
MissionPointRewardState stateOfChest(const MissionGroupInfo& group, const MissionGroupRecord& record,
                                     int index, float points) {
    using enum MissionPointRewardState;
    const PointMission& chest = group.pointMissions[index];
    MissionRecord saved;
    if (record.tryGetMissionRecord(chest.id, saved) && saved.state == MissionRecordState::Claimed)
        return claimed;
    return points >= float(chest.requirement) ? claimable : normal;
}

float pointsOf(const MissionGroupInfo& group) {
    int currency = GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(group.pointKey);
    return float(MainBaseServices::wallet().getTotalCurrencyOf(currency, 0));
}

Chests::Chests(UIElement& parent, int count, Callback<int> onClick) : StaticUISequence(parent, "chest") {
    for (int index = 0; index < count; ++index)
        addElement().setLeftClick([onClick, index] { onClick(index); });
}

void Chests::show(const MissionGroupInfo& group, const MissionGroupRecord& record, int shown, float points) {
    for (int index = 0; index < size(); ++index) {
        auto& chest = (*this)[index];
        chest.setEnabled(index < shown);
        // Must come before `pointMissions` is read, since there may be more chests than missions.
        // `shown` must not exceed the number of missions.
        if (index >= shown) continue;
        chest.setProperty("text", toText(group.pointMissions[index].requirement));
        chest.setCurrentState(stateOfChest(group, record, index, points));
        chest.setInteractable(chest.currentState() == MissionPointRewardState::claimable);
    }
}

PointRewardMissionListElement::PointRewardMissionListElement(UIElement& parent, int chestCount)
    : UIElement(parent, ""), _chests(*this, chestCount, [this](int index) {
          if (onRewardClick) onRewardClick(index);
      }) {}

void PointRewardMissionListElement::setMissionPointRewards(const MissionGroupInfo& missionGroupInfo,
                                                           const MissionGroupRecord& missionGroupRecord,
                                                           float progress) {
    auto& missions = missionGroupInfo.pointMissions;
    // Six missions and four chests show 4; no missions give -1, which is raised to 0.
    int shown = std::clamp(int(missions.size()) - 1, 0, _chests.size());
    _chests.show(missionGroupInfo, missionGroupRecord, shown, progress);
    setProperty("curMissionPoint", toText(progress));
    auto isReached = [progress](const PointMission& chest) { return progress >= float(chest.requirement); };
    // The slider counts chests, not points: with requirements 20, 40 and 60, a progress of 45 sets
    // it to 2.
    _slider.setSliderValue(float(std::count_if(missions.begin(), missions.begin() + shown, isReached)));
}

}
