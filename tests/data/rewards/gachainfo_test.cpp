/*
 * Small tables loaded by each test show when a gacha guarantee is due, what is left until then,
 * which rewards count as good enough, and which banners are available. The helper draw takes the
 * game's part: it counts a draw in a GachaRecord, asks the pools in order whether one is due, and
 * then resets the counts that the reward concerns. Its string of givers is compared with the
 * expected one. The banner tests run under a fixed clock where dates matter.
 */
#include "data/rewards/gachainfo.h"

#include "data/rewards/rewardboxinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"
#include "data/table/loadtable.h"
#include "runtime/time/clock.h"

namespace Tavik {

namespace {

GachaGuaranteePool pool(int triggerDrawCount, bool isReset, const char* type = "grade", int value = 40) {
    GachaGuaranteePool pool;
    pool.triggerDrawCount = triggerDrawCount;
    pool.resetOnConditionFulfill = isReset;
    pool.guaranteeType = type;
    pool.conditionValue = value;
    return pool;
}

// Draws as the game does and tells which pool gave each reward: '.' for none. Where `luck` has a '*', the
// draw is as good as a guaranteed one, unless it is one.
std::string draw(const List<GachaGuaranteePool>& pools, const std::string& luck) {
    GachaRecord record("banner");
    std::string giver;
    for (char lucky : luck) {
        // The draw is counted before the pools are asked, so a pool of 10 sees the count 10 at the
        // tenth draw.
        record.addCount();
        // The first pool that is due wins, so their order decides. If none is due, `due` ends at
        // the number of pools, which the code below reads as an ordinary draw.
        int count = int(pools.size()), due = 0;
        while (due < count && !pools[due].checkGuaranteeTrigger(record, due)) ++due;
        giver += due < count ? char('0' + due) : '.';
        auto reward =
            *RewardInfo::fromText(lucky == '*' ? "GiveGear(crown, grade=40)" : "GiveGear(cap, grade=30)");
        // After a guaranteed draw only the pool that gave it starts again. After an ordinary draw
        // each resetting pool does that finds the reward good enough.
        for (int i = 0; i < count; ++i)
            if (i == due || (due == count && pools[i].checkGachaRewardMatchCondition(i, reward)))
                if (pools[i].resetOnConditionFulfill) record.resetRecord(i);
    }
    return giver;
}

}

TEST(GachaGuarantee, ComesExactlyWhenTold) {
    loadTable<GearInfo>(R"([{"gearId": "crown"}, {"gearId": "cap"}])");
    struct Case {
        List<GachaGuaranteePool> pools;
        const char *luck, *givers;
    };
    // With 4 and 6, both pools are due at draw 12. Pool 0 gives the reward and pool 1 is not
    // reset, so its count runs on from 6 and it comes next at 12, which is draw 18. A lucky draw 4
    // moves a resetting pool of 10 to draw 14, but one that does not reset stays at 10, 20 and 30.
    const Case cases[] = {
        {{pool(10, false)}, "-----------------------------------", ".........0.........0.........0....."},
        {{pool(10, false)}, "---*-------------------------------", ".........0.........0.........0....."},
        {{pool(10, true)}, "-----------------------------------", ".........0.........0.........0....."},
        {{pool(10, true)}, "---*-------------------------------", ".............0.........0.........0."},
        {{pool(10, true)}, "---*---------*---------------------", ".............0.........0.........0."},
        {{pool(4, true), pool(6, true)}, "------------------", "...0.1.0...0...0.1"},
        {{pool(6, false), pool(3, false)}, "------------", "..1..0..1..0"},
        {{pool(0, false), pool(0, true)}, "----------", ".........."},
        {{pool(1, false)}, "---", "000"},
    };
    for (auto& [pools, luck, givers] : cases) EXPECT_EQ(draw(pools, luck), givers) << luck;
}

TEST(GachaGuarantee, TellsHowManyDrawsAreLeft) {
    auto all = pool(10, false), own = pool(10, true), never = pool(0, false);
    GachaRecord record("banner");
    std::string left;
    for (int i = 0; i <= 12; ++i) {
        left += toText(all.getGuaranteeTriggerStep(record, 0)) + " ";
        // The reset after the fifth draw starts this pool anew: at i = 5 it has 15 - 5 = 10 draws
        // left, while the other has 5.
        EXPECT_EQ(own.getGuaranteeTriggerStep(record, 1), i < 5 ? 10 - i : 15 - i);
        EXPECT_EQ(never.getGuaranteeTriggerStep(record, 2), 0);
        record.addCount();
        if (i == 4) record.resetRecord(1);
    }
    EXPECT_EQ(left, "10 9 8 7 6 5 4 3 2 1 10 9 8 ");
}

TEST(GachaGuarantee, KnowsWhatIsAsGood) {
    loadTable<GearInfo>(R"([{"gearId": "crown", "rarity": "Epic"}])");
    loadTable<CharacterCardInfo>(R"([{"cardId": "queen", "rarity": "SuperRare"}, {"cardId": "page"}])");
    struct Case {
        const char* type;
        int value;
        const char* reward;
        bool isMatch;
    };
    // Grade or rarity must be at least the value: Epic is enough for 4 but not for 5. The grade
    // stands in the reward, so gear that no table lists still matches. Rarity needs the table
    // entry, so an unknown card fails even with the value 0.
    const Case cases[] = {
        {"grade", 40, "GiveGear(crown, grade=40)", true},
        {"Grade", 40, "GiveGear(crown, grade=30)", false},
        {"rare", 4, "GiveGear(crown, grade=10)", true},
        {"rare", 5, "GiveGear(crown, grade=50)", false},
        {"rare", 1, "GiveCharacter(queen, grade=10)", true},
        {"rare", 1, "GiveCharacter(page, grade=50)", false},
        {"grade", 40, "GiveCharacter(page, grade=50)", true},
        {"rare", 0, "GiveCharacter(nobody)", false},
        {"grade", 40, "GiveGear(lost, grade=40)", true},
        {"grade", 0, "GiveItem(crown, grade=40)", false},
        {"7", 0, "GiveGear(crown)", false},
    };
    for (auto& [type, value, text, isMatch] : cases) {
        auto reward = *RewardInfo::fromText(text);
        EXPECT_EQ(pool(10, true, type, value).checkGachaRewardMatchCondition(0, reward), isMatch) << text;
        // Without a reset nothing depends on a match, so such a pool answers false even for good
        // rewards.
        EXPECT_FALSE(pool(10, false, type, value).checkGachaRewardMatchCondition(0, reward));
    }
}

TEST(VoGachaInfo, IsThereWhenAllItsConditionsAreMet) {
    // The raw string needs a delimiter of its own, since a parenthesis followed by a quote occurs
    // within the conditions and would end a plain one.
    loadTable<VoGachaInfo>(R"json([
        {"gachaId": "always"},
        {"gachaId": "both", "conditions": "DayOfWeek(0,1,2,3,4,5,6);NOT(DayOfWeek(0))"},
        {"gachaId": "never", "conditions": "DayOfWeek(0,1,2,3,4,5,6);NOT(DayOfWeek(0,1,2,3,4,5,6))"},
        {"gachaId": "broken", "conditions": "NOT(DayOfWeek(0,1,2,3,4,5,6));"},
        {"gachaId": "timed", "conditions": "DayOfWeek(1);DateTime(1000,2000)"},
        {"gachaId": "hidden", "conditions": "NOT(DateTime(1000,2000))"}])json");
    auto banner = [](const char* id) { return VoGachaInfo::manager().get(id); };
    runtime::DeviceClock::replace([] { return DateTime(2026, 12, 26); });  // a Saturday
    // The guard puts the real clock back even when the ASSERT below leaves the test early.
    ScopeGuard realClock([] { runtime::DeviceClock::replace({}); });
    ZephEngineBridge::SynchronizedTime::synchronize(DateTime(2026, 12, 26));
    EXPECT_TRUE(banner("always")->isAvailable());
    EXPECT_TRUE(banner("both")->isAvailable());
    EXPECT_FALSE(banner("never")->isAvailable());
    // The first condition is already unmet, yet the empty one after the semicolon still throws.
    EXPECT_THROW(banner("broken")->isAvailable(), Exception);

    // Only a DateTime that stands by itself in the list gives an end time, not one inside a NOT.
    // Its second number is the expiry in milliseconds.
    std::unique_ptr<ZephGameEngine::DateTimeCondition> ends;
    for (auto id : {"always", "both", "hidden"})
        EXPECT_FALSE(banner(id)->tryGetDateTimeCondition(ends)) << id;
    ASSERT_TRUE(banner("timed")->tryGetDateTimeCondition(ends));
    EXPECT_EQ(ends->expiryTime(), DateTime::fromUnixMilliseconds(2000));
}

TEST(VoGachaInfo, GroupsBannersByPage) {
    loadTable<VoGachaInfo>(R"json([
        {"gachaId": "a", "category": "gear", "displayGroup": "steel"},
        {"gachaId": "b", "category": "Character", "displayGroup": "stars",
         "gachaCostInfos": [{"id": "x1", "costs": ["Ads(x)", "Item(ticket, 1)"]}, {"id": "x10", "costs": ["Gold"]}]},
        {"gachaId": "c", "category": "tutorial", "displayGroup": "steel"},
        {"gachaId": "d", "category": "GEAR", "displayGroup": "iron"},
        {"gachaId": "e", "category": "gear", "displayGroup": "steel"}])json");
    auto& banners = VoGachaInfo::manager();
    auto ids = [](auto& list) {
        std::string text;
        for (auto& banner : list) text += banner->key();
        return text;
    };
    EXPECT_EQ(ids(banners.getGachaListByDisplayGroup("steel")), "ace");
    EXPECT_EQ(ids(banners.getGachaListByDisplayGroup("wood")), "");
    // Pages come in the order of their first banner, and the case of a category does not matter.
    // The tutorial banner c shares the page steel but is no gear, so it is left out.
    EXPECT_EQ(ListExtension::map(banners.getGearGachaList(), ids), (List<std::string>{"ae", "d"}));
    EXPECT_EQ(ListExtension::map(banners.getCharacterGachaList(), ids), (List<std::string>{"b"}));

    auto& options = banners.get("b")->gachaCostInfos;
    EXPECT_EQ(options[0].gachaProductCostInfos()[1], ProductCost("Item(ticket, 1)"));
    EXPECT_EQ(&options[0].gachaProductCostInfos(), &options[0].gachaProductCostInfos());
    // Loading accepts the unknown cost Gold; it is refused only when the costs are asked for.
    EXPECT_THROW(options[1].gachaProductCostInfos(), ArgumentException);
}

}
