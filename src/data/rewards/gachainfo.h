#pragma once
// Gacha banners: what can be drawn, for what, when, and after how many draws something good is certain.
#include "data/conditions/clockconditions.h"
#include "data/records/gacharecord.h"
#include "data/rewards/rewardinfo.h"
#include "data/rewards/shop/productcost.h"

namespace Tavik {

struct CharacterCardInfo;
struct GearInfo;

// One way to draw: so many rewards for one of the costs.
struct GachaCostInfo {
    std::string id;
    std::int32_t dropCount = 0;
    List<std::string> costs;  // as ProductCost reads them; the first that the player can pay is offered

    GachaCostInfo() = default;
    GachaCostInfo(std::string id, int dropCount, List<std::string> costs)
        : id(std::move(id)), dropCount(dropCount), costs(std::move(costs)) {}

    // Read at the first call, which throws for a cost of no type.
    const List<ProductCost>& gachaProductCostInfos() const;

    void fields(FieldList& f) {
        f("id", id)("dropCount", dropCount)("costs", costs);
        f.outdated<List<ProductCost>>();
    }

private:
    mutable std::optional<List<ProductCost>> _gachaProductCostInfos;
};

NAMED_ENUM(GachaGuaranteeType, std::int32_t, rare, grade);

// Makes every so many draws one from a better box. `index` is the pool's place in its banner, under which the
// record counts.
struct GachaGuaranteePool {
    std::string rewardBoxId;
    std::string guaranteeType;        // a GachaGuaranteeType: what conditionValue is compared with
    std::int32_t conditionValue = 0;  // a reward of at least this is as good as the guarantee
    std::int32_t triggerDrawCount = 0;
    // Whether to count anew after the guarantee or as good a reward; else it counts all draws ever made.
    bool resetOnConditionFulfill = false;
    LocalizationKey promptMessage;  // {0} stands for the draws that are left

    // Whether the draw that was just counted is the guaranteed one.
    bool checkGuaranteeTrigger(const GachaRecord& gachaRecord, int index) const;
    int getGuaranteeTriggerStep(const GachaRecord& gachaRecord, int index) const;  // draws until then
    // Whether the reward of another draw is as good, so that the count must start anew.
    bool checkGachaRewardMatchCondition(int guaranteeIndex, const RewardInfo& rewardInfo) const;
    bool checkCondition_Character(const RewardInfo& rewardInfo, const Info<CharacterCardInfo>& card) const;
    bool checkCondition_Gear(const RewardInfo& rewardInfo, const Info<GearInfo>& gear) const;

    void fields(FieldList& f) {
        f("rewardBoxId", rewardBoxId)("guaranteeType", guaranteeType)("conditionValue", conditionValue);
        f("triggerDrawCount", triggerDrawCount)("resetOnConditionFulfill", resetOnConditionFulfill);
        f("promptMessage", promptMessage);
    }

private:
    int countedDraws(const GachaRecord& gachaRecord, int index) const;
    bool isReached(int grade, int rarity) const;
};

struct VoGachaInfo : ConfigInfo<std::string, VoGachaInfo> {
    static constexpr std::string_view DATA_PREFIX = "VoGachaInfo";
    class Manager;
    NullableString gachaId;
    std::string category;         // "character" or "gear"; others are on no page of their own
    NullableString displayGroup;  // the banners of one page
    NullableString displayGroupTabImage, displayImage, banner, poster;
    NullableString rewardGroupId;                   // from which it draws
    ZephEngine::InlineList<std::string> pickupsId;  // what the page shows
    std::string conditions;                         // joined by ';'; empty: always there
    std::int32_t purchaseLimit = 0;                 // not read
    List<GachaGuaranteePool> guaranteePools;        // the first that is due counts
    List<GachaCostInfo> gachaCostInfos;

    // Both throw for conditions that cannot be read.
    bool isAvailable() const;
    // The condition that tells when the banner ends; false when it has none.
    bool tryGetDateTimeCondition(std::unique_ptr<ZephGameEngine::DateTimeCondition>& dateTimeCondition) const;

    const std::string& _key() const { return gachaId; }
    void fields(FieldList& f) {
        f("gachaId", gachaId)("category", category)("displayGroup", displayGroup);
        f("displayGroupTabImage", displayGroupTabImage)("displayImage", displayImage)("banner", banner);
        f("poster", poster)("rewardGroupId", rewardGroupId)("pickupsId", pickupsId);
        f("conditions", conditions)("purchaseLimit", purchaseLimit)("guaranteePools", guaranteePools);
        f("gachaCostInfos", gachaCostInfos);
    }
};

class VoGachaInfo::Manager : public ConfigInfoManager<std::string, VoGachaInfo> {
public:
    using Banners = List<Info<VoGachaInfo>>;

    // The banners of one page, in the order of the table.
    const Banners& getGachaListByDisplayGroup(const std::string& displayGroup) const;
    // The banners of a category, a list for each page.
    const List<Banners>& getCharacterGachaList() const { return character_gacha_List; }
    const List<Banners>& getGearGachaList() const { return gear_gacha_Dict; }

protected:
    void onLoadComplete() override;

private:
    OrderedMap<std::string, Banners> shop_gacha_Dict;
    List<Banners> character_gacha_List, gear_gacha_Dict;
};

}
