/*
 * Answers when a banner's guaranteed draw is due, which rewards are as good as it, whether a
 * banner is open and which banners share a page. The guarantee methods only read the GachaRecord;
 * counting draws and starting anew is up to the caller. The page lists are built in onLoadComplete
 * and are empty before it.
 */
#include "data/rewards/gachainfo.h"

#include "basics/names.h"
#include "data/conditions/conditionfactory.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"

namespace Tavik {

using ZephGameEngine::ConditionFactory, ZephGameEngine::DateTimeCondition;

const List<ProductCost>& GachaCostInfo::gachaProductCostInfos() const {
    // The parsed costs are kept, so a later change to `costs` goes unseen. If a cost throws,
    // nothing is kept and the next call tries again.
    if (!_gachaProductCostInfos)
        _gachaProductCostInfos = ListExtension::map(costs, [](auto& cost) { return ProductCost(cost); });
    return *_gachaProductCostInfos;
}

// --- guarantees

int GachaGuaranteePool::countedDraws(const GachaRecord& gachaRecord, int index) const {
    return resetOnConditionFulfill ? gachaRecord.getGuaranteeRecord(index) : gachaRecord.totalDrawCount;
}

// Due at each full multiple: with triggerDrawCount 10, draws 10 and 20 are, 13 is not. The tests
// for 0 come before the remainder, since 0 % 10 would also count as due and a trigger of 0 would
// divide by zero.
bool GachaGuaranteePool::checkGuaranteeTrigger(const GachaRecord& gachaRecord, int index) const {
    int draws = countedDraws(gachaRecord, index);
    return gachaRecord.totalDrawCount != 0 && draws != 0 && triggerDrawCount != 0 &&
           draws % triggerDrawCount == 0;
}

int GachaGuaranteePool::getGuaranteeTriggerStep(const GachaRecord& gachaRecord, int index) const {
    if (gachaRecord.totalDrawCount == 0 || triggerDrawCount == 0) return triggerDrawCount;
    // After 13 draws of 10 this gives 7. After exactly 10 it gives 10, not 0, as that guarantee
    // has just been due.
    return triggerDrawCount - countedDraws(gachaRecord, index) % triggerDrawCount;
}

bool GachaGuaranteePool::checkGachaRewardMatchCondition(int, const RewardInfo& rewardInfo) const {
    // A pool that counts all draws has no count of its own to start anew, so nothing matches.
    if (!resetOnConditionFulfill) return false;
    auto& id = rewardInfo.getItemId();
    if (rewardInfo.rewardType == ProductRewardCommandType::GiveGear)
        return checkCondition_Gear(rewardInfo, GearInfo::manager().get(id));
    if (rewardInfo.rewardType == ProductRewardCommandType::GiveCharacter)
        return checkCondition_Character(rewardInfo, CharacterCardInfo::manager().get(id));
    return false;
}

bool GachaGuaranteePool::checkCondition_Character(const RewardInfo& rewardInfo,
                                                  const Info<CharacterCardInfo>& card) const {
    // An unknown card gets rarity -1, which stays below a conditionValue of 0 or more; its grade
    // can still match.
    return isReached(rewardInfo.getGrade(), card ? int(card->rarity) : -1);
}
bool GachaGuaranteePool::checkCondition_Gear(const RewardInfo& rewardInfo, const Info<GearInfo>& gear) const {
    return isReached(rewardInfo.getGrade(), gear ? int(gear->rarity) : -1);
}

bool GachaGuaranteePool::isReached(int grade, int rarity) const {
    auto type = enumParse<GachaGuaranteeType>(guaranteeType, true);
    if (type == GachaGuaranteeType::grade) return grade >= conditionValue;
    if (type == GachaGuaranteeType::rare) return rarity >= conditionValue;
    LogUtil::logError("error: no guarantee has the type " + guaranteeType);
    return false;
}

// --- banners

bool VoGachaInfo::isAvailable() const {
    if (conditions.empty()) return true;
    // All of them are read, so that a faulty one shows whatever the others say.
    bool isMet = true;
    for (auto& command : splitText(conditions, ';'))
        isMet &= ConditionFactory::makeCondition(command)->isCompleted();
    return isMet;
}

bool VoGachaInfo::tryGetDateTimeCondition(std::unique_ptr<DateTimeCondition>& dateTimeCondition) const {
    dateTimeCondition = nullptr;
    for (auto& command : splitText(conditions, ';')) {
        // Only the first command with this text is made into a condition. The search ends there
        // even if it turns out to be of another type.
        if (command.find("DateTime") == std::string::npos) continue;
        auto condition = ConditionFactory::makeCondition(command);
        if (auto* found = dynamic_cast<DateTimeCondition*>(condition.get())) {
            // Ownership moves to the caller's pointer. Without the release both pointers would
            // delete the same condition.
            condition.release();
            dateTimeCondition.reset(found);
        }
        break;
    }
    return dateTimeCondition != nullptr;
}

const VoGachaInfo::Manager::Banners& VoGachaInfo::Manager::getGachaListByDisplayGroup(
    const std::string& displayGroup) const {
    // Static, so that the returned reference stays valid for an unknown page too.
    static const Banners none;
    auto* found = shop_gacha_Dict.find(displayGroup);
    return found ? *found : none;
}

void VoGachaInfo::Manager::onLoadComplete() {
    OrderedMap<std::string, Banners> characters, gear;
    for (auto& banner : values()) {
        const std::string& group = banner->displayGroup;
        // Each banner is listed here whatever its category; the two local maps only group those of
        // characters and gear by page.
        shop_gacha_Dict.obtain(group).push_back(banner);
        if (equalsIgnoringCase(banner->category, "character")) characters.obtain(group).push_back(banner);
        if (equalsIgnoringCase(banner->category, "gear")) gear.obtain(group).push_back(banner);
    }
    character_gacha_List = characters.values();
    gear_gacha_Dict = gear.values();
}

}
