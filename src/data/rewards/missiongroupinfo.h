#pragma once
// Missions: reach a number, get a reward. They come in groups: those of a day, those of a week, the
// achievements, a newcomer's first days. A group may count points, which are a currency, and reward these
// too.
#include "data/rewards/rewardinfo.h"

namespace Tavik {

NAMED_ENUM(MissionGroupType, std::int32_t, Forever, Daily, Weekly, Newbee, Season, Custom);

NAMED_ENUM(MissionCategory, std::int32_t, Achievement, Dungeon, Shop);

NAMED_ENUM(MissionType, std::int32_t, Normal, CountAfterUnlock, Highest,
           Loop,     // again and again
           AccLoop,  // the same, and shows the sum of all rounds
);

struct MissionInfo {
    std::string id;
    std::int32_t order = 0;       // not read
    MissionCategory category{};   // not read
    LocalizationKey description;  // {0} stands for the requirement
    bool hidden = false;          // not read
    NullableString unlockId;      // a mission of the same group that must be done before
    std::string objectiveKey;     // the counter that advances it
    std::uint32_t requirement = 0;
    Rewards rewards;
    MissionType type{};
    std::string groupId;  // set when the table has loaded

    bool loops() const { return type == MissionType::Loop || type == MissionType::AccLoop; }

    void fields(FieldList& f) {
        f("id", id)("order", order)("category", category)("description", description)("hidden", hidden);
        f("unlockId", unlockId)("objectiveKey", objectiveKey)("requirement", requirement);
        f("rewards", rewards)("type", type);
    }
};

// What the points of a group pay.
struct PointMission {
    std::string id;  // no mission of the group has it
    std::uint32_t requirement = 0;
    Rewards rewards;
    std::string pointKey;  // that of the group

    void fields(FieldList& f) {
        f("id", id)("requirement", requirement)("rewards", rewards)("pointKey", pointKey);
    }
};

struct MissionGroupInfo : ConfigInfo<std::string, MissionGroupInfo> {
    static constexpr std::string_view DATA_PREFIX = "Mission/MissionGroupInfo";
    class Manager;
    std::string id;
    bool hidden = false;  // not read, like the next but one and the one after it
    MissionGroupType type{};
    std::optional<DateTime> unlockTime;
    std::int32_t duration = 0;
    std::string pointKey;  // the currency of its points, by name
    List<MissionInfo> missions;
    List<PointMission> pointMissions;

    // These throw for a position that does not exist, but a group without point missions has no rewards.
    const Rewards& getRewards(int index) const { return missions[index].rewards; }
    const Rewards& getPointRewards(int index) const;

    const std::string& _key() const { return id; }
    void fields(FieldList& f) {
        f("id", id)("hidden", hidden)("type", type)("unlockTime", unlockTime)("duration", duration);
        f("pointKey", pointKey)("missions", missions)("pointMissions", pointMissions);
    }
};

class MissionGroupInfo::Manager : public ConfigInfoManager<std::string, MissionGroupInfo> {
public:
    // All groups of the table; false when there is none. Throws when one has a type that does not exist.
    bool getAllActiveMissionGroupRecord(List<Info<MissionGroupInfo>>& groupInfoList) const;

protected:
    void onLoadComplete() override;
};

}
