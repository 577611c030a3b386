/*
 * Compares the tables with each other to find goals, talents, heroes, gear and products that a
 * player could not get or use. Limits are worked out first, such as the highest level or the
 * points that all missions pay, and the rows are then held against them. Several checks stand back
 * while a table that they need is empty. Nothing is done when the report already holds a fault, so
 * the other checks have to write into it before.
 */
#include "data/rewards/checks/reachchecks.h"

#include <algorithm>
#include <map>

#include "data/battle/stages/chapterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/shopslotinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/playerprogressinfo.h"
#include "data/roster/talentinfo.h"

namespace Tavik {

namespace {

// --- missions

// If every wave sends at its usual pace until the last event, and all are driven off.
int monstersOf(const StageInfo& stage) {
    constexpr double COUNTLESS = 1e9;
    double count = 0;
    float end = 0;
    for (auto& event : stage.eventInfos) {
        // The end is taken from all events, also those that send no prey. With an end of 40, a
        // wave from 0 to 60 with an interval of 2 is cut short and adds 20.
        end = std::max(end, event.startTime);
        // A repeat of 0 still counts as one time: a spawn of 10 adds 10 with a repeat of 0 or 1,
        // and 30 with a repeat of 3.
        if (spawnsPrey(event.eventType)) count += double(event.totalSpawn) * std::max(event.repeat, 1);
    }
    for (auto& wave : stage.waveInfos)
        if (float seconds = std::min(wave.endTime, end) - wave.startTime; seconds > 0 && wave.interval > 0)
            count += seconds / wave.interval;
    // The limit keeps the sum within what an int can hold; converting a double beyond that is
    // undefined.
    return int(std::clamp(count, 0.0, COUNTLESS));
}

template <class TRow> int highest(auto valueOf) {
    int top = 0;
    // The value can be named by a pointer to a member or by a function. With no rows, or only
    // values below 0, the result is 0, which the missions take as no limit.
    for (auto& row : TRow::manager().values()) top = std::max(top, int(std::invoke(valueOf, *row)));
    return top;
}

// How far the counters can get that have an end. 0 where the table that tells it is still empty.
std::map<std::string, int> topsOfCounters() {
    // The highest id serves as the number of chapters, which fits as long as they are numbered
    // from 1 without gaps.
    int stages = 0, chapters = highest<ChapterInfo>(&ChapterInfo::chapterId);
    for (auto& chapter : ChapterInfo::manager().values())
        if (chapter->isValid()) stages += int(chapter->stages.size());
    auto topGrade = [](auto& ladder) {
        // The last entry is taken for the highest, so this relies on the table standing in rising
        // order.
        return ladder.upgradeTable.empty() ? 0 : ladder.upgradeTable.back().grade;
    };
    return {{"mainStageFirstClearCount", stages},
            {"chapterClearCount", chapters},
            {"chapterUnlockCount", chapters},
            {"accLevel", highest<PlayerProgressInfo>(&PlayerProgressInfo::level)},
            {"talentTreeCount", TalentInfo::manager().totalRowCount()},
            {"characterGrade", highest<CharacterGradeConfigInfo>(topGrade)},
            {"gearGrade", highest<GearGradeInfo>(&GearGradeInfo::grade)},
            {"highestDungeonKillCount", highest<StageInfo>(monstersOf)}};
}

void checkMissionsCanEnd(TableReport& report) {
    auto tops = topsOfCounters();
    eachRow<MissionGroupInfo>(report, [&](const MissionGroupInfo& group, const Place& at) {
        std::set<std::string> before;
        at("missions").each(group.missions, [&](const MissionInfo& mission, const Place& at) {
            // A counter without an end has no entry, and the map then makes one of 0, which counts
            // as no limit. With a top of 24, a requirement of 24 passes and 25 does not.
            int top = tops[mission.objectiveKey];
            at("requirement")
                .require(top == 0 || mission.requirement <= unsigned(top),
                         formatText("the tables hold only {0}", top));
            at("unlockId")
                .require(mission.unlockId.isNullOrEmpty() || before.contains(mission.unlockId.value()),
                         "it must stand before this one");
            // Added only after the test above, so a mission cannot wait for itself.
            before.insert(mission.id);
        });
    });
}

// A newcomer's groups pay into one purse, so the points of all groups are counted.
void checkChests(TableReport& report) {
    // All groups must be summed before the first chest is looked at. Two groups with the same key
    // that pay 100 and 150 allow chests up to 250. Rewards are matched by item id alone, and what
    // the chests give is not counted.
    std::map<std::string, std::int64_t> points;
    for (auto& group : MissionGroupInfo::manager().values())
        for (auto& mission : group->missions)
            for (auto& reward : mission.rewards)
                if (reward && reward->getItemId() == group->pointKey)
                    points[group->pointKey] += reward->getQuantity();
    eachRow<MissionGroupInfo>(report, [&](const MissionGroupInfo& group, const Place& at) {
        auto top = points[group.pointKey];
        at("pointMissions").each(group.pointMissions, [&](const PointMission& chest, const Place& at) {
            at("requirement").require(chest.requirement <= top, formatText("the missions pay only {0}", top));
        });
    });
}

// --- talents

void checkTalents(TableReport& report) {
    if (TalentInfo::manager().count() == 0 || PlayerProgressInfo::manager().count() == 0) return;
    eachRow<PlayerProgressInfo>(
        report, [](auto& row, const Place& at) { at("level").requireRow<TalentInfo>(row.level); });
    eachRow<TalentInfo>(report, [](const TalentInfo& row, const Place& at) {
        // Together with the check above, the levels must match both ways, save that talents of
        // level 0 need no level of the account.
        if (row.level > 0) at("level").requireRow<PlayerProgressInfo>(row.level);
        at("stat").each(row.stat, [](auto& node, const Place& at) {
            at.require(node.statValue > 0, "it gives nothing");
        });
    });
}

// --- heroes and gear: promotions take copies, and only banners give any number of these

std::set<std::string> allThatBannersGive() {
    std::set<std::string> ids;
    auto addBox = [&](const std::string& boxId) {
        // Only the rewards that stand in the box itself are noted; boxes inside it are not opened.
        if (Info<RewardBoxInfo> box; RewardBoxInfo::manager().tryGetValue(boxId, box))
            for (auto& reward : box->rewardInfos)
                if (reward) ids.insert(reward->getItemId());
    };
    for (auto& banner : VoGachaInfo::manager().values()) {
        Info<RewardGroupInfo> group;
        // This leaves out the tutorial banner, too, as its category has to be the name of its
        // page.
        if (banner->category != "character" && banner->category != "gear") continue;
        if (RewardGroupInfo::manager().tryGetValue(banner->rewardGroupId, group))
            for (auto& box : group->rewardBoxes) addBox(box.boxId);
    }
    return ids;
}

void checkRoster(TableReport& report) {
    if (VoGachaInfo::manager().count() == 0) return;
    auto isDrawn = [ids = allThatBannersGive()](auto& row, const Place& at) {
        at.require(ids.contains(row.key()), "no banner gives it");
    };
    eachRow<CharacterCardInfo>(report, isDrawn);
    eachRow<GearInfo>(report, isDrawn);
}

// --- products

void checkShelf(const VoProductInfo& product, const Place& at) {
    using enum VoProduct::Category;
    constexpr VoProduct::Category SHOWN[] = {HardCurrency, SoftCurrency,  ChapterChest, MonthCard,
                                             Bundle,       LimitedBundle, Account};
    // The count serves as a yes or no: a category outside the list gives 0 and is a fault.
    at("category").require(std::ranges::count(SHOWN, product.category), "no page shows it");
}

template <class TSlot> void checkPools(TableReport& report) {
    eachRow<TSlot>(report, [](const TSlot& slot, const Place& at) {
        at("productPool").each(slot.productPool, [](auto& product, const Place& at) {
            at("poolWeight").require(product->poolWeight != 0, "it is never drawn");
        });
    });
}

}

void checkAllIsInReach(TableReport& report) {
    if (!report.faults.empty()) return;  // it relies on sound rows, and would tell their faults again
    checkMissionsCanEnd(report);
    checkChests(report);
    checkTalents(report);
    checkRoster(report);
    eachRow<VoProductInfo>(report, checkShelf);
    checkPools<VoDailyShopSlotInfo>(report);
    checkPools<VoDailyDiscountSlotInfo>(report);
    checkPools<VoWeeklyDiscountSlotInfo>(report);
    checkPools<VoMonthlyDiscountSlotInfo>(report);
}

}
