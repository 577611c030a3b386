/*
 * Holds the rules that the other checks share for rewards, currencies, energies and boxes to draw
 * from. A reward is looked up by its type in one table, whose row names the check for its id and
 * the numbers that it needs; what only a few types need is asked afterwards. Faults go to the
 * place that the caller hands in, while gives only answers a question.
 */
#include "data/rewards/checks/rewardrules.h"

#include <algorithm>

#include "basics/names.h"
#include "data/rewards/rewardboxinfo.h"
#include "data/rewards/shop/popupbundledisplayinfo.h"
#include "data/rewards/shop/subscriptioninfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/roster/iteminfo.h"

namespace Tavik::RewardChecks {

namespace {

using RewardType = ProductRewardCommandType;
using enum ProductRewardCommandType;

void isSource(const std::string& id, const Place& at) { at.require(!id.empty(), "a name is needed"); }
void isNothing(const std::string&, const Place&) {}

// What the id of a reward must be, and the numbers that it cannot do without.
struct RewardRule {
    RewardType type;
    void (*checkId)(const std::string& id, const Place& at);
    bool hasQuantity, hasDays = false;
};
// A type without a row here is refused by checkReward, so a new type needs one. A box to draw from
// needs weights and goes through requireDraws, while a box that gives all only has to exist.
constexpr RewardRule REWARD_RULES[] = {
    {GiveCurrency, isCurrency, true},
    {GiveCharacter, isRow<CharacterCardInfo>, true},
    {GiveGear, isRow<GearInfo>, true},
    {GiveRandomRewardBox, requireDraws, true},
    {GiveAllRewardBox, isRow<RewardBoxInfo>, false},
    {GiveRandomRewardGroup, isRow<RewardGroupInfo>, true},
    {GiveRandomBlueprint, isNothing, true},
    {GivePatrolGold, isNothing, true},
    {GiveSubscription, isRow<VoSubscriptionInfo>, false},
    {GiveItem, isRow<ItemInfo>, true},
    {GiveGachaTicket, isRow<ItemInfo>, true},
    {GiveAccountExp, isNothing, true},
    {GiveEnergy, isEnergy, true},
    {QueueBundlePopUp, isRow<VoPopUpBundleDisplayInfo>, false},
    {GiveExtraPatrolEarningForDays, isSource, false, true},
    {GiveExtraQuickPatrolCountForDays, isSource, true, true},
    {GiveExtraMaxStaminaForDays, isSource, true, true},
    {GiveAdsFreeForDays, isSource, false, true},
    {GiveLifetimePrivilege, isNothing, false},
};

void checkReward(const Info<RewardInfo>& reward, const Place& at) {
    // An empty entry becomes Unknown, which has no rule, so it ends in the fault below before
    // anything is read from it.
    auto type = reward ? reward->rewardType : Unknown;
    auto* rule = std::ranges::find(REWARD_RULES, type, &RewardRule::type);
    if (rule == std::end(REWARD_RULES)) return at.require(false, "it gives nothing");
    rule->checkId(reward->getItemId(), at);
    at.require(!rule->hasQuantity || reward->getQuantity() > 0, "a quantity above 0 is needed");
    at.require(!rule->hasDays || reward->paramBlockInt.get(ProductRewardParamType::DaysInt) > 0,
               "days above 0 are needed");
    // The grade counts for characters and gear alone: 10 passes, 9 does not.
    at.require((type != GiveCharacter && type != GiveGear) || reward->getGrade() >= 10,
               "a grade from 10 on is needed");
    at.require(type != GiveExtraPatrolEarningForDays ||
                   reward->paramBlockInt.get(ProductRewardParamType::PercentageBase10000Int) > 0,
               "a percentage above 0 is needed");
}

}

void isCurrency(const std::string& name, const Place& at) {
    // A key of 0 is taken to mean that the name is not known.
    at.require(GameConfig::CurrencyKey::convertCurrencyNameToCurrencyKey(name) != 0,
               "\"" + name + "\" is no currency");
}
void isEnergy(const std::string& name, const Place& at) {
    // A number is refused even where the parser would take it for a value of the enum, so only
    // names pass.
    bool isName = enumParse<GameConfig::Energy::EnergyType>(name, true) && !parseNumber<int>(name);
    at.require(isName, "\"" + name + "\" is no energy");
}

void requireDraws(const std::string& boxId, const Place& at) {
    at.requireRow<RewardBoxInfo>(boxId);
    Info<RewardBoxInfo> box;
    // Without the row there are no rewards or weights to read.
    if (!RewardBoxInfo::manager().tryGetValue(boxId, box)) return;
    at.require(!box->rewardInfos.empty(), "\"" + boxId + "\" is empty");
    // An empty list would pass this, which is why it is asked for separately above. A single
    // weight of 0 is enough for a fault.
    at.require(
        std::ranges::all_of(box->rewardInfos, [](auto& reward) { return reward && reward->getWeight() > 0; }),
        "a reward in \"" + boxId + "\" has no weight");
}

// An empty list passes here; requireRewards is for places that must give something.
void checkRewards(const Rewards& rewards, const Place& at) { at.each(rewards, checkReward); }
void requireRewards(const Rewards& rewards, const Place& at) {
    at.require(!rewards.empty(), "a reward is needed");
    checkRewards(rewards, at);
}

bool gives(const Rewards& rewards, RewardType type, std::string_view id) {
    return std::ranges::any_of(rewards, [&](auto& reward) {
        // An empty id stands for any item of that type, and empty entries never match.
        return reward && reward->rewardType == type && (id.empty() || reward->getItemId() == id);
    });
}

}
