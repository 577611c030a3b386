#pragma once
// Turns counters into the progress of missions, and pays for missions and for the points of their groups.
#include "mainbase/rewards/localrewarddispatcher.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class MissionService : public IMainBaseService {
public:
    using Result = LocalRewardDispatcher::Result;

    void register_(PlayerDataGateway&) override { updateMissionClaimable(); }
    void unregister() override;

    // --- badges. Their listeners end when a battle starts.

    IReadOnlyReactiveProperty<bool>& anyMissionClaimable() { return *_anyMissionClaimable; }
    IReadOnlyReactiveProperty<bool>& anyNewbieMissionClaimable() { return *_anyNewbieMissionClaimable; }
    void updateMissionClaimable();
    bool checkAnyMissionClaimable(const std::string& missionGroupId);

    // --- progress

    bool getOrCreateMissionGroupRecord(const std::string& groupId, Ptr<MissionGroupRecord>& record);
    // The counter `key` has come to `updatedValue` by a step of `inputValue`.
    void updateMissions(const std::string& key, std::uint64_t updatedValue, std::uint32_t inputValue);
    // "daily" and "weekly" only.
    void resetMissionProgress(const std::string& missionGroupId, bool autoSave = true);
    bool checkMissionComplete(const std::string& groupId, const std::string& missionId);  // and claimed
    // Progress and target, as a bar shows them.
    static std::pair<std::uint64_t, std::uint64_t> getMissionProgress(const MissionGroupInfo& groupInfo,
                                                                      const MissionInfo& info,
                                                                      const MissionRecord& missionRecord);

    // --- claims. `index` is the place among the group's missions, or among its point missions.

    // Does not ask whether the mission is done: offer it only then.
    Result claimMissionReward(const std::string& missionGroupId, int index, bool skipSavePlayerData = false);
    Result claimAllMissionRewardByMissionGroupId(const std::string& missionGroupId);
    Result claimMissionGroupPointReward(const std::string& missionGroupId, int index);
    // This one and those before it, back to the first that cannot be claimed.
    Result claimMissionGroupPointReward_All(const std::string& missionGroupId, int index);

private:
    bool updateNewbieMissionClaimable();

    using Badge = std::optional<ReactiveProperty<bool>>;  // always there; a cleared one has to be made anew
    Badge _anyMissionClaimable{false}, _anyNewbieMissionClaimable{false};
};

}
