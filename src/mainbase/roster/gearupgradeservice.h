#pragma once
// Raises gear: a level for gold and blueprints of its kind, a grade by merging other pieces into it. Both can
// be undone, for all that they have cost. What is refused changes nothing.
//
// A record that is handed in only names a piece: what counts is the stored one.
#include "data/rewards/rewardrecord.h"
#include "data/roster/gearinfo.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class GearUpgradeService : public IMainBaseService {
public:
    MEMBER_ENUM(GearMergeState, std::uint8_t, notEnoughMaterial, available, maxGrade);
    using Gears = List<GearRecord>;
    using RewardList = List<RewardRecord>;
    struct Outcome {
        bool success = false;
        RewardList rewards;  // what the player gets to see
    };

    // --- levels (gearlevels.cpp). Only their table limits them; the screens keep to the cap of a grade.

    bool gearLevelUp(GearRecord& gear, bool autoSave = true);
    bool gearQuickLevelUp(GearRecord& gear);     // as far as gold and blueprints go
    RewardList levelDownGear(GearRecord& gear);  // back to 1; tells the refund

    static void toMaxAvailableLevelUp(int& level, std::int64_t& gold, int& blueprintCount);
    static std::string getBlueprintItemIdByGearType(GearType gearType);
    // What reaching the level costs from the one below.
    static RewardList getGearLevelUpCostOnLevel(int level, const std::string& blueprintItemId);
    // Both add what it costs from level 1.
    static void getTotalGearLevelUpCostOnLevel(int level, const std::string& blueprintItemId,
                                               RewardList& costs);
    static void getTotalGearLevelUpCostOnLevel(const GearRecord& gear, RewardList& costs);
    void recordGearReachLevel100Achievement();

    // --- merges (gearmerges.cpp). Materials must be neither worn nor locked; their levels are refunded.

    GearMergeState isGearGradeUpAvailable(const GearRecord& gear) const;
    static bool gradeUpMaterialCheck(const GearRecord& candidate, const GearRecord& target,
                                     const GearGradeInfo& step);

    // With what the player has picked, and so many stand-ins. The screen sees to it that they fit and
    // suffice.
    Outcome gearGradeUp(const GearRecord& gear, const Gears& materials,
                        const std::string& specialMaterialItemId, int specialMaterialUseCount);
    Outcome gearGradeUp(const GearRecord& gear, const Gears& materials, int targetGrade,
                        bool autoSave = true);
    // With the first pieces at level 1 that fit.
    bool quickMergeGear(const GearRecord& gear, int& grade);
    Outcome quickMergeAllGear();  // up to twenty merges of pieces below grade 40; tells what has come of them
    // Tells the piece at its former grade, then the materials or their stand-ins.
    Outcome gearGradeDown(GearRecord& gear);
    static RewardList getGradeDownResult(const GearRecord& gear);  // the same beforehand; empty: no way back

    RewardList refundGearLevelingItem(const Gears& materials);  // and removes them
    void refundGearLevelingItemFromCostPack(const RewardList& costs);

private:
    bool raiseLevel(GearRecord& gear, int levels, std::int64_t gold, int blueprints);
};

}
