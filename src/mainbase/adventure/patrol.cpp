/*
 * Turns the hourly rates of one stage, that of the player's latest first clear or else the first
 * of chapter 1, into patrol rewards. Two clocks in AdventureData drive it: gold, essence and
 * experience follow the time since the last redeem, while blueprints and gear boxes pile up as
 * fractions in stacks that move on by whole hours. The const getters read both as they stand, so
 * refreshPatrolRewardStack has to run first for the stacks to be current. Quick patrols leave the
 * clocks out and reckon from a given number of hours.
 */
#include "core/datetimeutil.h"
#include "data/rewards/extrarewardstatus.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/rewards/rewardservice.h"

namespace Tavik {

namespace {

// Logs the reason and gives null, so that a lookup can fail in a single return statement.
const ChapterStage* noStage(const std::string& why) {
    LogUtil::logError(why);
    return nullptr;
}

// Towards zero. A damaged save can hold any number.
int whole(double value) { return int(std::clamp<double>(value, INT_MIN, INT_MAX)); }

// The cap is that of the stage passed in, also for what was stacked at another one. With 0.5 an
// hour, a stack of 0.25 is 1.75 after three hours; a stage that yields none brings the stack down
// to 0.
double stackedUp(double stack, float perHour, std::int64_t hours) {
    return std::min<double>(stack + perHour * float(hours), perHour * GameConfig::Patrol::LONGEST_HOURS);
}

// Only what there is any of. `isGraded` is for experience and blueprints, which can do without a grade.
List<RewardRecord> recordsOf(const PatrolYield& yield, bool isGraded) {
    using enum ProductRewardCommandType;
    using enum GameConfig::CurrencyKey::Type;
    // Without a grade the shorter constructor is used, so such a record carries no grade or level
    // of its own choosing.
    auto nameless = [&](ProductRewardCommandType type, int count) {
        return isGraded ? RewardRecord("", type, count, /*grade=*/10, /*level=*/1)
                        : RewardRecord(type, count);
    };
    List<RewardRecord> records{
        RewardRecord::createCurrencyRewardRecord(SoftCurrency, yield.gold),
        RewardRecord::createCurrencyRewardRecord(Essence, yield.essence),
        nameless(GiveAccountExp, yield.exp),
        nameless(GiveRandomBlueprint, yield.blueprints),
        {PatrolYield::GEAR_BOX, GiveRandomRewardBox, yield.gearBoxes, /*grade=*/10, /*level=*/1},
    };
    std::erase_if(records, [](auto& record) { return record.count() <= 0; });
    return records;
}

}

// The bonus is a share on top of 1: a current value of 0.2 gives 1.2. The sum is made in Decimal
// and becomes a double only at the end.
double PatrolYield::earningScale(bool scaleByExtraEarning) {
    if (!scaleByExtraEarning) return 1;
    return (Decimal(1) + GrExtraPlayerRewardStatusBridge::getExtraPatrolEarningStatus().currentValue())
        .toDouble();
}

// Reads no saved time or stack; all five amounts come from the hours given. The scale touches gold
// and experience alone.
PatrolYield PatrolYield::of(const ChapterStage& stage, double hours, bool scaleByExtraEarning) {
    // By way of a float, so that ten hours of 0.7 are 7 and not 6.9999999.
    auto roundDown = [](double amount) { return whole(std::floor(float(amount))); };
    double scale = earningScale(scaleByExtraEarning);
    return {.gold = roundDown(scale * (stage.patrolGold * hours)),
            .essence = roundDown(stage.patrolEssence * hours),
            .exp = roundDown(scale * (stage.patrolExp * hours)),
            .blueprints = roundDown(stage.blueprintStack * hours),
            .gearBoxes = roundDown(stage.gearStack * hours)};
}

// --- where it walks

bool AdventureService::isPatrolUnlocked() const {
    // Asks for the chapter but not for the stage within it. getLastClearedStageInfo relies on this
    // before it dereferences the chapter.
    auto& last = getAdventureData().lastFirstClearedChapterStageInfo();
    return last && last->isValid() && ChapterInfo::manager().containsKey(last->chapterId);
}

const ChapterStage* AdventureService::getLastClearedStageInfo() const {
    auto& last = getAdventureData().lastFirstClearedChapterStageInfo();
    // Nothing cleared yet is normal for a new player and is not logged, unlike the two cases
    // below.
    if (!last) return nullptr;
    if (!last->isValid()) return noStage("getLastClearedStageInfo: Invalid StageInfo");
    if (!isPatrolUnlocked())
        return noStage(formatText("getLastClearedStageInfo: chapterInfo {0} not found", last->chapterId));
    return ChapterInfo::manager().get(last->chapterId)->getStage(last->stageId);
}

const ChapterStage* AdventureService::getDefaultPatrolChapterStageInfo() const {
    Info<ChapterInfo> chapter;
    if (!ChapterInfo::manager().tryGetValue(1, chapter))
        return noStage("getDefaultPatrolChapterStageInfo: chapterInfo 1 not found");
    if (chapter->stages.empty())
        return noStage("getDefaultPatrolChapterStageInfo: chapterInfo 1 has no stages");
    return &chapter->stages[0];
}

// Null only when the default is missing too, so callers still have to check.
const ChapterStage* AdventureService::getLatestPatrolStage() const {
    auto* stage = getLastClearedStageInfo();
    return stage ? stage : getDefaultPatrolChapterStageInfo();
}

// --- what it has gathered

// Else a clock that was ahead would keep it waiting for that hour.
static void bringBackTo(std::int64_t now, AdventureData& data) {
    // The stacks are dated to the start of an hour, the redeem to the exact moment. If it is 14:20
    // and the save says 18:00 for both, the stacks go back to 14:00 and the redeem to 14:20.
    auto thisHour = AdventureData::startOfHour(now);
    if (data.lastPatrolRedeemTime() > now) data.setPatrolRedeemTime(now);
    if (data.lastPatrolStackUpdateTime() > thisHour) data.setPatrolStackUpdateTime(thisHour);
}

// The const getters do not correct the times themselves, and a redeem time in the future would
// give them a negative elapsed time.
void AdventureService::onPlayerLoggedIn(const LoginRecord&, const LoginRecord&) {
    bringBackTo(DateTimeUtil::now(), getAdventureData());
}

// Credits the hours that have begun since the last update, all at the rates of the present stage,
// even if it was cleared only a moment ago.
void AdventureService::refreshPatrolRewardStack(std::int64_t now, bool autoSave) {
    auto* stage = getLatestPatrolStage();
    if (!stage) return;
    OneWrite write(autoSave);
    auto& data = getAdventureData();
    // Both steps must come before the hours are counted, since they may change the times that the
    // count starts from.
    data.initPatrolRewardTime();
    bringBackTo(now, data);
    auto thisHour = AdventureData::startOfHour(now);
    // A division of integers. From 10:00 to 13:40 it counts three hours, and the update time
    // becomes 13:00, so that the 40 minutes are not lost but count towards the next hour.
    auto hours = (thisHour - data.lastPatrolStackUpdateTime()) / AdventureData::HOUR;
    if (hours < 1) return;
    data.setPatrolBlueprintStack(stackedUp(data.patrolBlueprintStack(), stage->blueprintStack, hours));
    data.setPatrolGearStack(stackedUp(data.patrolGearStack(), stage->gearStack, hours));
    data.setPatrolStackUpdateTime(thisHour);
}

// Changes nothing. The time stops growing at LONGEST_HOURS, and the stacks show their whole pieces
// only.
AdventureService::PendingPatrol AdventureService::getPatrolRewardTimeAndRewardStack(std::int64_t now) const {
    auto& data = getAdventureData();
    auto elapsed =
        std::min(now - data.lastPatrolRedeemTime(), GameConfig::Patrol::LONGEST_HOURS * AdventureData::HOUR);
    return {TimeSpan::fromMilliseconds(double(elapsed)), whole(data.patrolBlueprintStack()),
            whole(data.patrolGearStack())};
}

List<RewardRecord> AdventureService::getPatrolRewardTimeAndRewardStackRewardRecord(
    std::int64_t now, bool scaleByExtraEarning) const {
    auto* stage = getLatestPatrolStage();
    if (!stage) return {};
    auto pending = getPatrolRewardTimeAndRewardStack(now);
    double hours = pending.time.totalHours(), scale = PatrolYield::earningScale(scaleByExtraEarning);
    // Parts of an hour count here: 90 minutes at 60 gold an hour are 90 gold before the scale.
    // Blueprints and gear boxes come from the stacks instead, and are not scaled.
    PatrolYield yield{.gold = whole(scale * (hours * stage->patrolGold)),
                      .essence = whole(hours * stage->patrolEssence),
                      .exp = whole(scale * (hours * stage->patrolExp)),
                      .blueprints = pending.blueprints,
                      .gearBoxes = pending.gearBoxes};
    return recordsOf(yield, /*isGraded=*/true);
}

std::pair<int, int> AdventureService::consumePatrolRewardStack(bool autoSave) {
    OneWrite write(autoSave);
    auto& data = getAdventureData();
    int blueprints = whole(data.patrolBlueprintStack()), gearBoxes = whole(data.patrolGearStack());
    // Only what is handed out is taken off. A stack of 2.75 returns 2 and keeps 0.75 for the next
    // time.
    data.setPatrolBlueprintStack(data.patrolBlueprintStack() - blueprints);
    data.setPatrolGearStack(data.patrolGearStack() - gearBoxes);
    return {blueprints, gearBoxes};
}

// Restarts the time for gold, essence and experience. The stacks are untouched;
// consumePatrolRewardStack empties those.
void AdventureService::updatePatrolRedeemTime(bool autoSave) {
    OneWrite write(autoSave);
    getAdventureData().setPatrolRedeemTime(DateTimeUtil::now());
}

LocalRewardDispatcher::Result AdventureService::collectPatrol() {
    // Spans the reward and the achievement, so that both belong to one write. A failed redeem is
    // not counted.
    OneWrite write;
    auto found = MainBaseServices::reward().redeemPatrolReward();
    if (!found.hasError) MainBaseServices::achievement().increment("patrolCollectionCount", 1);
    return found;
}

// --- what it would gather

List<RewardRecord> AdventureService::getPatrolRewardsByTime(double hours, bool scaleByExtraEarning) const {
    if (auto* stage = getLatestPatrolStage())
        return recordsOf(PatrolYield::of(*stage, hours, scaleByExtraEarning), /*isGraded=*/false);
    LogUtil::logError("getPatrolRewardsByTime: stage is null");
    return {};
}

// Without the bonus, and cut to a whole number. `gold` is set in either case, to 0 when there is
// no stage, and the pointer returned becomes the bool.
bool AdventureService::getPatrolGoldAmount(float hours, int& gold) const {
    auto* stage = getLatestPatrolStage();
    if (!stage) LogUtil::logError("apply_GivePatrolGold: info is null");
    gold = stage ? whole(float(stage->patrolGold) * hours) : 0;
    return stage;
}

// --- quick ones

bool AdventureService::isQuickPatrolReady(VoPurchase::MessageType& errMsg) const {
    using enum VoPurchase::MessageType;
    auto& energy = MainBaseServices::energy();
    // Attempts are asked for before stamina, so a player who lacks both is told about the
    // attempts. `errMsg` is overwritten on success too.
    if (energy.getEnergy(EnergyService::Kind::Quick_Patrol_Times) < 1)
        errMsg = Patrol_Quick_InSufficient_Times;
    else if (energy.getEnergy(EnergyService::STAMINA) < GameConfig::Patrol::QUICK_STAMINA)
        errMsg = OutOfStamina;
    else
        errMsg = None;
    return errMsg == None;
}

LocalRewardDispatcher::Result AdventureService::sendQuickPatrol() {
    VoPurchase::MessageType why{};
    // Both costs are checked before either is paid; otherwise an attempt could be used up and the
    // stamina then be refused.
    if (!isQuickPatrolReady(why)) return LocalRewardDispatcher::Result::failure(toText(why));
    OneWrite write;
    auto& energy = MainBaseServices::energy();
    energy.useEnergy(EnergyService::Kind::Quick_Patrol_Times, 1);
    energy.useEnergy(EnergyService::STAMINA, GameConfig::Patrol::QUICK_STAMINA);
    auto found = MainBaseServices::reward().redeemPatrolRewardByHours(GameConfig::Patrol::QUICK_HOURS);
    if (!found.hasError) MainBaseServices::achievement().increment("quickPatrolCount", 1);
    return found;
}

}
