// A player who does anything, in any order, and often with records that are stale, gone or wrong. Whatever he
// does, he is worth no more than what he was given, and his team stays whole.
#include <limits>
#include <random>
#include <set>

#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/shop/productrules.h"
#include "data/roster/gearrules.h"
#include "mainbase/economy.h"
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

namespace {

// All that the player has, taken apart: levels as what they would refund, grades in pieces of grade 10.
struct Worth {
    // Merging and levelling move value between these fields or leave them alone, so their sums
    // stay comparable whatever the player does. Gems are not among them; buy() checks those
    // itself.
    std::int64_t gold = 0, essence = 0, blueprints = 0, gear = 0, characters = 0;
    bool operator==(const Worth&) const = default;
};
std::ostream& operator<<(std::ostream& out, const Worth& w) {
    return out << formatText("{0} gold, {1} essence, {2} blueprints, {3} gear, {4} characters", w.gold,
                             w.essence, w.blueprints, w.gear, w.characters);
}

// A piece is worth the one it was raised from and the material spent on it, down to grade 10. If a
// step from grade 10 took two of grade 10, the result would count 1 + 2 * 1 = 3.
std::int64_t gearIn(int grade) {
    auto& step = *GearGradeInfo::manager().get(grade);
    return grade == 10
               ? 1
               : gearIn(GameConfig::Gear::tryGetPrevGrade(grade)) + step.costCount * gearIn(step.costTier);
}

// The character itself counts 1, and each step up to its grade adds its materials, valued in the
// same way. This ends because a step takes materials of lower grades. Steps without a cost are
// left out.
std::int64_t charactersIn(int grade) {
    std::int64_t sum = 1;
    for (auto& step : CharacterGradeConfigInfo::manager().values()[0]->upgradeTable)
        if (step.grade <= grade && step.costCount > 0) sum += step.costCount * charactersIn(step.costGrade);
    return sum;
}

Worth worth() {
    Worth w{MainBaseServices::wallet().getTotalGoldCurrency(), MainBaseServices::wallet().getTotalEssence()};
    for (auto& item : playerSave().inventory->items) {
        if (item.itemId.starts_with("blueprint_")) w.blueprints += item.count;
        if (item.itemId.starts_with("merge_gear_"))
            w.gear += item.count * gearIn(*parseNumber<int>(splitText(item.itemId, '_').back()));
    }
    for (auto& piece : playerSave().armoury->gears) {
        w.gear += gearIn(piece.grade);
        // A gear level is priced in the row of the level reached, so a piece of level 3 counts
        // rows 2 and 3.
        for (int level = 2; level <= piece.level; ++level) {
            w.gold += GearLevelInfo::manager().get(level)->costGold;
            w.blueprints += GearLevelInfo::manager().get(level)->costBlueprints;
        }
    }
    for (auto& character : playerSave().dormitory->characters()) {
        w.characters += charactersIn(character.grade);
        // A character's level is priced in the row of the level left, so one of level 3 counts
        // rows 1 and 2, in gold and in essence alike.
        for (int level = 1; level < character.level; ++level)
            for (auto* purse : {&w.gold, &w.essence})
                *purse += CharacterLevelInfo::manager().get(level)->expToNextLevel;
    }
    return w;
}

struct NothingFromNothing : Economy {
    CharacterUpgradeService& heroes = service<CharacterUpgradeService>();
    GearUpgradeService& forge = service<GearUpgradeService>();
    PlayerTeamService& team = MainBaseServices::playerTeam();
    ArmouryService& armoury = MainBaseServices::armoury();
    DormitoryService& dormitory = MainBaseServices::dormitory();

    // A fixed seed gives the same deeds on each run, so the step named in a failure can be reached
    // again.
    std::mt19937 random{3};
    // Set from worth() when a player begins. Gifts raise it, purchases and single character levels
    // lower it; the other deeds must leave it as it is.
    Worth expected;
    // Each list begins with an empty record. So there is something to pick from before anything
    // was seen, and the services are also asked about a record that belongs to nothing.
    List<CharacterRecord> seenCharacters{{}};  // as they were at some time
    List<GearRecord> seenGear{{}};

    // Gives 0 to limit - 1. The limit must be above zero, or the remainder is undefined.
    int below(int limit) { return int(random() % limit); }

    // Mostly one that is there and is wanted, if there is any; else one from memory.
    template <class Record>
    Record pick(const ReactiveCollection<Record>& owned, List<Record>& seen, auto isWanted) {
        List<Record> wanted;
        std::ranges::copy_if(owned, std::back_inserter(wanted), isWanted);
        // One time in eight, or when nothing fits, one of the last twenty records is handed out as
        // it was then. It may have another level by now, be gone, or belong to an earlier player,
        // as the lists are kept when a new one begins.
        if (wanted.empty() || below(8) == 0)
            return seen[seen.size() - 1 - below(std::min<int>(seen.size(), 20))];
        // What is remembered is a copy, which grows stale as later deeds change the original.
        return seen.emplace_back(wanted[below(wanted.size())]);
    }
    CharacterRecord anyCharacter() {
        return pick(dormitory.getAllDormmates(), seenCharacters, [](auto&) { return true; });
    }
    GearRecord anyGear() {
        return pick(armoury.getAllGears(), seenGear, [](auto&) { return true; });
    }

    // --- what he does. Each answers whether it was accepted.

    bool levelCharacter() {
        auto character = anyCharacter();
        // Here expected stays as it is: going up to the maximum must cost just what the levels
        // would refund.
        if (below(2)) return heroes.tryLevelUpToMaxAndSave(character);
        if (!heroes.tryLevelUpAndSave(character)) return false;
        // A single level costs the row of the new one, and is refunded by that of the old one.
        auto row = [](int level) { return CharacterLevelInfo::manager().get(level)->expToNextLevel; };
        // By now character carries its new level. From level 3 to 4 he pays row 4 while his worth
        // rises by row 3, so he loses the difference.
        for (auto* purse : {&expected.gold, &expected.essence})
            *purse -= row(character.level) - row(character.level - 1);
        return true;
    }
    bool mergeCharacters() {
        auto core = anyCharacter();
        // The grade is read from the dormitory, because core may be a stale copy.
        auto step = CharacterGradeConfigInfo::getNextGradeConfig(dormitory.getDormmate(core.key).grade);
        // One time in nine a material is missing, which must be refused. The lower bound keeps the
        // size from going below zero at a step without a cost.
        List<CharacterRecord> materials(std::max(step.costCount - (below(9) == 0), 0));
        // Nothing here keeps the same character from coming up twice, or the core from being its
        // own material. Such a merge would create worth, and the check after the deed would notice
        // it.
        for (auto& material : materials)
            material = pick(dormitory.getAllDormmates(), seenCharacters, [&](auto& c) {
                return c.grade == step.costGrade && (!step.needSameCard || c.cardId == core.cardId);
            });
        return heroes.tryMergeAndSave(core, materials);
    }
    bool quickMergeCharacters() {
        List<RewardRecord> risen;
        // The merge gives no yes or no, so it counts as accepted when at least one character has
        // risen.
        heroes.tryQuickMergeAndSave(heroes.findQuickMergeSet(nullptr, true), risen);
        return !risen.empty();
    }
    bool changeTeam() {
        auto character = anyCharacter();
        // From -1 to 4, so a place that does not exist is tried too.
        int position = below(6) - 1;
        // Else that mark would be set, also when the change is refused.
        character.setFlag(CharacterRecord::StatusFlag::Seen, true);
        if (below(4)) return team.changeCharacter(position, character);
        // A swap has no answer to go by and is reported as accepted; whether the team is still
        // whole is left to checkTeam().
        team.swapTeamMember(position, below(4));
        return true;
    }
    bool levelGear() {
        auto gear = anyGear();
        // Taking levels off may refund nothing and still count as accepted while the piece exists.
        // For a piece that is gone, nothing may change.
        if (below(3) == 0) return !forge.levelDownGear(gear).empty() || armoury.checkGearExists(gear);
        return below(2) ? forge.gearLevelUp(gear, true) : forge.gearQuickLevelUp(gear);
    }
    // As the screen does it, which sees to the number, the grade and the kind.
    bool mergeGear() {
        // The core is read from the armoury by its key, so it has its present grade even if the
        // pick was stale.
        auto core = armoury.getGear(anyGear().key);
        Info<GearGradeInfo> step;
        if (!core.isValid() || !GameConfig::Gear::tryGetNextGrade(core.grade, step)) return false;
        // Between none and all of the materials are replaced by items, unless the step asks for
        // the same gear. The vector below holds the rest and may be empty.
        int standIns = step->needSameKey ? 0 : below(step->costCount + 1);
        List<GearRecord> materials(step->costCount - standIns);
        for (auto& material : materials) {
            material = pick(armoury.getAllGears(), seenGear, [&](auto& g) {
                return GearUpgradeService::gradeUpMaterialCheck(g, core, *step);
            });
            // A remembered piece may have risen since. One that is stored with another grade ends
            // the deed before the forge is called, while one that is gone is passed on and must be
            // refused there.
            if (auto stored = armoury.getGear(material.key);
                stored.isValid() && stored.grade != step->costTier)
                return false;
        }
        auto item = GameConfig::Gear::getSpecialMergeGearItemIdByGearType(
            GearInfo::manager().get(core.gearId)->type, step->costTier);
        return forge.gearGradeUp(core, materials, item, standIns).success;
    }
    bool quickMergeGear() {
        // There may be nothing to merge, so it counts as accepted in any case and the worth
        // decides.
        forge.quickMergeAllGear();
        return true;
    }
    bool undoGearMerge() {
        auto gear = anyGear();
        return forge.gearGradeDown(gear).success;
    }
    bool equipOrLock() {
        auto gear = anyGear();
        if (below(4)) team.equipGear(gear);
        // Read again, because equipping may have changed the record. A locked piece is toggled
        // whenever it comes up, an open one only one time in nine, so locks do not pile up and
        // block the other deeds.
        if (gear = armoury.getGear(gear.key); gear.isLocked() || below(9) == 0)
            armoury.toggleGearLock(gear, true);
        return true;
    }

    // --- what he is given. It must be just what he is told.

    bool receive(const RewardService::Result& result) {
        using enum ProductRewardCommandType;
        // The lines are counted even when the result has an error. If a failed gift had paid a
        // part, the comparison of the states before and after would show it.
        for (auto& line : result.dispatchedRewards) {
            if (line.itemId() == "SoftCurrency") expected.gold += line.count();
            if (line.itemId() == "Essence") expected.essence += line.count();
            if (line.itemId().starts_with("blueprint_")) expected.blueprints += line.count();
            if (line.rewardType == GiveGear) expected.gear += line.count() * gearIn(line.grade());
            if (line.rewardType == GiveCharacter)
                expected.characters += line.count() * charactersIn(line.grade());
        }
        return !result.hasError;
    }
    bool draw() {
        auto& banner = *VoGachaInfo::manager().get(below(2) ? "gacha_gear_1" : "gacha_character_1");
        // The rewards are drawn and handed over without a price, so expected can only rise.
        return receive(MainBaseServices::reward().redeemShopProductReward(
            service<GachaService>().getGachaReward(banner, 3)));
    }
    // Draws alone would never take him to the upper steps of the two ladders.
    bool findTreasure() {
        using enum ProductRewardCommandType;
        auto& characterSteps = CharacterGradeConfigInfo::manager().values()[0]->upgradeTable;
        auto& gearSteps = GearGradeInfo::manager().values();
        // Any grade of the ladder may come up. Level 1 adds no gold, essence or blueprints to the
        // worth, so the grade alone decides what the two copies count.
        RewardRecord characters(below(2) ? "character_22" : "character_1", GiveCharacter, /*count=*/2,
                                characterSteps[below(characterSteps.size())].grade, /*level=*/1);
        RewardRecord gear(below(2) ? "Gloves1" : "Gloves2", GiveGear, /*count=*/2,
                          gearSteps[below(gearSteps.size())]->grade, /*level=*/1);
        return receive(MainBaseServices::reward().redeemFromRewardRecordList({below(2) ? characters : gear}));
    }
    // Whatever the shelves offer for gold, gems or a click, also when it is sold out, and in any amount.
    bool buy() {
        using VoProduct::Category, VoProduct::CostType;
        auto& shop = MainBaseServices::shop();
        auto shelf =
            std::array{Category::DailyShop, Category::SoftCurrency, Category::ChapterChest}[below(3)];
        auto products = shop.getProductListByCategory(shelf, /*filterByDisplayCondition=*/false);
        auto& product = *products[below(products.size())];
        // The cost is read before the purchase, so that the books use the price that was shown at
        // that moment.
        auto cost = VoProduct::getUpdatedCost(product);
        if (cost.costType == CostType::Ads || cost.costType == CostType::IAP) return false;
        // Two times in three a single piece, otherwise an amount that must be refused or that
        // could overflow when it is multiplied by the price.
        int amount = below(3) ? 1 : std::array{-1, 0, 2, std::numeric_limits<int>::max()}[below(4)];
        std::int64_t gems = amountOf(Currency::GEMS);
        auto result = shop.purchaseProduct(product.productId, amount).value();
        if (!result.transactionSuccess) return false;
        // Widened before the multiplication: the largest int times a price of 40 is about 86
        // billion, which no longer fits into 32 bits.
        auto price = std::int64_t(amount) * cost.priceAsInt();
        if (cost.costType == CostType::SoftCurrency) expected.gold -= price;
        if (cost.costType == CostType::HardCurrency) gems -= price;
        // A purchase may also bring gems. receive() does not count them, so they are added here
        // before the balance is compared.
        for (auto& line : result.rewardResult->dispatchedRewards)
            if (line.itemId() == "HardCurrency") gems += line.count();
        EXPECT_EQ(amountOf(Currency::GEMS), gems);
        // A purchase that went through with -1 or 0 would be wrong even if the price came out
        // right.
        EXPECT_GT(amount, 0);
        return receive(*result.rewardResult);
    }
    bool patrol() { return receive(MainBaseServices::reward().redeemPatrolRewardByHours(2)); }
    bool claim() {
        auto& missions = MainBaseServices::mission();
        // "nobody" is no group of the table and must be refused without a trace. The chest index
        // below runs from -1 to 2, so it may also miss.
        auto group = std::array{"daily", "achievement", "Newbie1", "nobody"}[below(4)];
        if (below(2)) return receive(missions.claimAllMissionRewardByMissionGroupId(group));
        return receive(missions.claimMissionGroupPointReward_All(group, below(4) - 1));
    }
    bool startAgain() {
        // Expected is left as it was, so a gain or a payment that had not been stored would show
        // as a difference.
        restart();
        return true;
    }

    // --- what must hold

    // Looking at an item makes a record of it, which is no change.
    static std::string state() {
        auto& items = playerSave().inventory->items;
        // From the end to the front, since a removal moves the later items, which have been seen
        // already.
        for (int i = items.size(); i-- > 0;)
            if (items[i].count == 0) items.removeAt(i);
        return currentEntry();
    }

    void checkStores() {
        for (auto& currency : playerSave().wallet->currencies) ASSERT_GE(currency.amount(), 0);
        for (auto& item : playerSave().inventory->items) ASSERT_GE(item.count, 0);
        // Each character must know its own place, and the lookup by record must lead to the same
        // one. A merge that removes characters has to renumber those behind them.
        for (int place = 0; auto& character : dormitory.getAllDormmates()) {
            ASSERT_EQ(character.indexOfDormitory, place);
            ASSERT_EQ(dormitory.getDormmateIndex(character), place++);
        }
        for (int place = 0; auto& piece : armoury.getAllGears()) {
            ASSERT_EQ(armoury.getAllGears().indexOf(piece), place++);
            // The mark on the piece and the slots of the team say the same thing twice and must
            // not drift apart.
            ASSERT_EQ(piece.isEquipped(), team.checkGearIsEquipped(piece));
        }
    }

    void checkTeam() {
        auto& saved = *playerSave().selectedTeam;
        std::set<std::string> persons;
        ASSERT_TRUE(team.getMainCharacter().isValid());
        // Place 0 is the main character, and places 1 to 5 are the support keys 0 to 4. For an
        // empty place the team must give a record with an empty key.
        for (int position = 0; position < 6; ++position) {
            auto key =
                position ? saved.getSupportCharacterKey(position - 1) : saved.mainCharKeyProperty().value();
            auto member = team.getCharacter(position);
            ASSERT_EQ(member.key, key.value_or(""));
            if (!member.isValid()) continue;
            // The team's record is compared with that of the dormitory in full, so a level or
            // grade that reached just one of them is found.
            ASSERT_EQ(member.toText(), dormitory.getDormmate(member.key).toText());
            // insert() reports false for an id that is already in the set, so one person cannot
            // stand in the team twice, even as two different cards.
            ASSERT_TRUE(member.inTeam() && persons.insert(member.getPersonalId()).second);
        }
        // Each place was found to be marked, so equal numbers mean that nobody outside the team
        // still carries the mark.
        ASSERT_EQ(std::ranges::count_if(dormitory.getAllDormmates(), &CharacterRecord::inTeam),
                  std::ssize(persons));
        // The level is compared as well as the key, because a team that kept an old copy of a
        // piece would have the right key with a stale level.
        for (int slot = 0; slot < TeamData::GEAR_SLOTS; ++slot) {
            ASSERT_EQ(team.teamGears()[slot].key, saved.gears[slot]);
            ASSERT_EQ(team.teamGears()[slot].level, armoury.getGear(saved.gears[slot]).level);
        }
    }

    void play(int players, int steps) {
        using Self = NothingFromNothing;
        constexpr std::array DEEDS = {&Self::levelCharacter,
                                      &Self::mergeCharacters,
                                      &Self::quickMergeCharacters,
                                      &Self::changeTeam,
                                      &Self::levelGear,
                                      &Self::mergeGear,
                                      &Self::quickMergeGear,
                                      &Self::undoGearMerge,
                                      &Self::equipOrLock,
                                      &Self::draw,
                                      &Self::findTreasure,
                                      &Self::patrol,
                                      &Self::claim,
                                      &Self::buy,
                                      &Self::startAgain};
        std::array<int, DEEDS.size()> accepted{};
        // All players share one loop: with 100 players and 1000 steps a new one begins at steps 0,
        // 1000, 2000 and so on. A failed ASSERT in a check or a deed merely leaves that function,
        // so HasFailure() is what ends the loop.
        for (int step = 0; step < players * steps && !HasFailure(); ++step) {
            if (step % steps == 0) {
                setStoredEntry("");
                restart();
                MainBaseServices::mission().updateMissions("", 0, 0);    // makes the records of all groups
                MainBaseServices::shop().onPlayerDailyLoggedIn({}, {});  // fills the shelves
                savePlayerData();
                // Taken after the records and shelves have been made, so that whatever the player
                // starts with belongs to what he was given.
                expected = worth();
            }
            int deed = below(DEEDS.size());
            SCOPED_TRACE(formatText("step {0}, deed {1}", step, deed));
            // This also drops the empty items, so it has to run before the deed, or the comparison
            // afterwards would see a difference that is none.
            auto before = state();
            bool isAccepted = (this->*DEEDS[deed])();
            accepted[deed] += isAccepted;
            // Just a refusal is held to the state. What an accepted deed may change is judged by
            // the worth and the checks below.
            ASSERT_TRUE(isAccepted || state() == before) << "refused, but something has changed";
            ASSERT_EQ(worth(), expected);
            checkStores();
            checkTeam();
            log.clear();
        }
        // A deed that was refused every time would have shown nothing about its success, so each
        // must have been accepted at least once.
        EXPECT_THAT(accepted, testing::Each(testing::Gt(0)));
    }
};

}

TEST_F(NothingFromNothing, InOnePlayersLife) { play(1, 600); }
// GoogleTest skips tests with this prefix unless it is told to run disabled ones too. This one
// makes 100,000 deeds.
TEST_F(NothingFromNothing, DISABLED_InManyPlayersLives) { play(100, 1000); }

}
