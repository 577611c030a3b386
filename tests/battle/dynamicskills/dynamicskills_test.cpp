/*
 * Gives the hero of a LiveField skills made of a condition, an action and a cooldown, and checks
 * when they are set off and what they change. The fixture is itself the holder that receives the
 * deployers, so tests can build skills from single table cells without a supply or a card.
 * Conditions are observed through a second skill that raises a counter on its own channel, actions
 * through a snapshot of health and stats. Other tests go through whole tables, so that each new
 * row is tried too.
 */
#include "battle/combat/dungeonrecorder.h"
#include "battle/drops/livefield.h"
#include "battle/drops/pickupsystem.h"
#include "battle/dynamicskills/characterskillsystem.h"
#include "battle/dynamicskills/characterultimatesystem.h"
#include "battle/dynamicskills/deployer.h"
#include "battle/dynamicskills/dynamicskillsystem.h"
#include "battle/effects/vfxmanager.h"
#include "battle/weapons/weaponinstance.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/gearinfo.h"

using namespace Tavik;
using testing::ElementsAre;

namespace {

using When = DynamicSkillCondition::Type;
using Do = DynamicSkillAction::Type;

struct DynamicSkills : LiveField, IDynamicSkillHolder {
    // Keeps the deployers alive. Its size also gives watch() its channel numbers.
    List<Ptr<DynamicSkill::Deployer>> held;
    void addDynamicSkillDeployer(Ptr<DynamicSkill::Deployer> deployer) override { held.push_back(deployer); }

    DynamicSkills() { open(); }

    Ptr<DynamicSkill::Deployer> give(DynamicSkillCondition when, DynamicSkillAction action,
                                     float cooldown = 0) {
        // The lists of a level belong together by position, so one entry in each describes one
        // complete skill.
        DynamicSkillLevelInfo level;
        level.condition = {when}, level.action = {action}, level.cooldown = {cooldown};
        return DynamicSkillSystem::addSkill_Internal(this, hero(), level);
    }
    // Tells how often the condition has been met since.
    std::function<int()> watch(DynamicSkillCondition when, float cooldown = 0) {
        // Each skill given adds a deployer to held, so each watcher gets a channel of its own.
        // Starting at 100 keeps them away from channel 1, which a test uses for itself.
        int channel = 100 + int(held.size());
        give(when, {Do::NotifySkillCastEvent, {toText(channel)}}, cooldown);
        return [this, channel] {
            return events().everyCharacterSkillCastCount.getChannelEvent(channel).counter;
        };
    }
    // The health of both sides, and all stats of the hero.
    std::vector<float> measure() {
        // Whatever a skill does must show up here to be noticed: damage as health of the horde,
        // healing as health of the hero, modifiers as stats.
        std::vector<float> all{horde->health(), stats().health()};
        for (auto* stat : stats().allStats()) all.push_back(*stat);
        return all;
    }
    // Lets happen what the condition waits for, often enough.
    void provoke(const DynamicSkillCondition& when) {
        // Some conditions have no event to wait for; the loop then does nothing.
        auto* event = DynamicSkillCondition::Factory::create(when)->getConditionEvent(hero());
        // The step is the last parameter, as a channel may stand before it. A step of 3 fires the
        // counts 1, 2 and 3, and the third one meets it.
        int step = when.param.empty() ? 1 : std::stoi(when.param.back());
        for (int count = 1; event && count <= step; ++count) event->fire({hero(), count});
    }
    // Enough health to outlive a test, so lost health means that a skill has hit and not that a
    // monster is gone.
    static Horde::Kind sandbag() { return {.health = 100000, .speed = 0}; }
};

}

TEST_F(DynamicSkills, EveryRowOfTheTableDoesSomethingAtEachOfItsLevels) {
    int levels = 0;
    for (auto& skill : DynamicSkillInfo::manager().values()) {
        // A new battle for each skill, so that effects of the one before can't be taken for its
        // own.
        open();
        horde->surround(sandbag(), 40, 1, 4);
        Battlefield::frames(2);
        for (auto& level : skill->levelInfo) {
            // This first round only warms up. What the skill loads is there before the snapshot,
            // and its effect has to come from the second deployer.
            auto deployer = DynamicSkillSystem::addSkill_Internal(this, hero(), level);
            deployer->unbindSkills(hero());  // that has loaded what it casts
            Battlefield::frames(3);

            // Taken after the warm-up, since a change left by the first deployer would otherwise
            // pass for the second one's work.
            auto before = measure();
            deployer = DynamicSkillSystem::addSkill_Internal(this, hero(), level);
            Battlefield::frames();
            for (auto& when : level.condition) provoke(when);
            // Nothing ever sets off a skill without a condition, so it is performed by hand.
            if (level.condition[0].type == When::None) deployer->performAll(hero());
            // Stats change at once, but shots need time to arrive. The wait ends with the first
            // change and after 64 frames at the latest.
            for (int frame = 0; frame < 64 && measure() == before; ++frame) Battlefield::frames();
            EXPECT_NE(measure(), before) << skill->skillId << " at level " << level.level;
            EXPECT_EQ(log.count(), 0) << skill->skillId;

            deployer->unbindSkills(hero());
            if (level.action.back().type == Do::CastAttackSkill)
                Battlefield::pass(1.5f);  // the last shots end
            ++levels;
        }
    }
    // With an empty table the loops above would pass without having tried anything.
    EXPECT_GT(levels, 150);
}

TEST_F(DynamicSkills, ASupplyCountsKillsAndCastsItsSkill) {
    horde->surround(sandbag(), 30, 2, 3);
    float unhurt = horde->health();
    killMonsters(5);  // these count, too
    // The skill needs the count of kills to reach 20. The battle has counted 5 before the supply
    // came, 14 more make 19, and the single kill after that sets it off.
    field->setSupplyLevel("supply_purse", 1);
    Battlefield::frames(4);
    killMonsters(14);
    Battlefield::pass(0.5f);
    EXPECT_EQ(horde->health(), unhurt);
    killMonsters(1);
    Battlefield::pass(1.5f);
    EXPECT_LT(horde->health(), unhurt);
}

TEST_F(DynamicSkills, ALevelOfASupplyTakesThePlaceOfTheOneBefore) {
    float attack = stats().Attack;
    auto& levels = DynamicSkillInfo::manager().get("supply_whetstone")->levelInfo;
    // Levels 3 and 4 are skipped on purpose of the check: the bonus must be that of the present
    // level alone, measured against the attack without any supply. If old levels stayed, the
    // bonuses would add up.
    for (int level : {1, 2, 5}) {
        field->setSupplyLevel("supply_whetstone", level);
        Battlefield::frames(2);
        float bonus = StatChange::parse(levels[level - 1].action[0], "").applyValue;
        EXPECT_FLOAT_EQ(stats().Attack, attack * (1 + bonus));
    }
}

TEST_F(DynamicSkills, GearWorksFromTheStart) {
    for (auto& gear : GearInfo::manager().values()) {
        GearRecord worn;
        worn.gearId = gear->gearId, worn.level = 1, worn.grade = 20;
        open({.gear = {worn}});
        auto& skill = DynamicSkillInfo::manager().get(gear->skillListId);
        // Which stat a piece of gear changes is read from the first action of its skill, so new
        // rows need no new code here.
        auto changed = StatChange::parse(skill->levelInfo[0].action[0], "").propertyType;
        float bare = stats().getStatRef(changed).stat.baseValue;
        EXPECT_NE(float(stats().getStatRef(changed)), bare) << gear->gearId;
    }
}

TEST_F(DynamicSkills, StepsAndCooldownsSayWhichEventsCount) {
    struct Case {
        std::string step;
        int ofSix;
    };
    // The kill count runs on through the cases, but each adds 6, so steps of 2 and 3 always start
    // evenly. " +3 " is met at the third and sixth kill, and -2 counts like 2. Zero, a fraction
    // and the smallest integer are never met, and must neither divide by zero nor overflow.
    for (auto [step, ofSix] :
         {Case{"1", 6}, {" +3 ", 2}, {"-2", 3}, {"0", 0}, {"2.0", 0}, {"-2147483648", 0}}) {
        auto met = watch({When::EveryKillCount, {step}});
        killMonsters(6);
        EXPECT_EQ(met(), ofSix) << step;
    }

    auto met = watch({When::EveryKillCount, {"1"}}, 2);
    std::vector<int> counts;
    // The kills happen at 0, 0.5 and 2.1 seconds. The second falls into the cooldown of 2 seconds,
    // the third comes after it.
    for (float wait : {0.f, 0.5f, 1.6f}) {
        Battlefield::pass(wait);
        killMonsters(1);
        counts.push_back(met());
    }
    // Three seconds of pause are not three seconds of cooldown, so the next kill still doesn't
    // count.
    DungeonTime::pause(true);
    Battlefield::pass(3);
    DungeonTime::resume();
    killMonsters(1);
    counts.push_back(met());
    EXPECT_THAT(counts, ElementsAre(1, 1, 2, 2));
}

TEST_F(DynamicSkills, EachConditionHearsItsOwnEvent) {
    std::map<When, std::function<int()>> watched;
    // Two parameters suit both kinds of conditions: those that read a step only, and the one that
    // reads a channel before its step.
    for (int type = 0; type <= int(When::OnReceiveHeal); ++type)
        watched[When(type)] = watch({When(type), {"1", "1"}});
    std::map<When, int> seen;
    auto heard = [&] {
        std::vector<When> news;
        for (auto& [type, met] : watched)
            if (std::exchange(seen[type], met()) != met()) news.push_back(type);
        return news;
    };
    using enum DynamicSkillCondition::Type;
    EXPECT_THAT(heard(), ElementsAre(DefaultOnce));

    // Takes away all chance of a critical hit, which would otherwise be heard by chance among the
    // kills.
    give({DefaultOnce, {}}, {Do::AddModifier, {"CriticalChance", "FlatAdd", "-1"}});
    killMonsters(1);
    EXPECT_THAT(heard(), ElementsAre(EveryHitCount, EveryKillCount));
    give({DefaultOnce, {}}, {Do::DoCombatEffect, {"Damage", "0.1"}});
    EXPECT_THAT(heard(), ElementsAre(OnReceiveDamage));
    PickupSystem::applyPickupItem(PickupItemType::Food, 1, field->lead());
    EXPECT_THAT(heard(), ElementsAre(EveryPickUpCount, OnReceiveHeal));
    // Only the watcher on channel 1 may hear this. The channels from 100 on are raised by the
    // watchers themselves.
    give({DefaultOnce, {}}, {Do::NotifySkillCastEvent, {"1"}});
    EXPECT_THAT(heard(), ElementsAre(EveryCharacterSkillCastCount));
    ultimate().addProgress(1000);
    askForUltimate();
    EXPECT_THAT(heard(), ElementsAre(EveryUltimateSkillCastCount));

    Battlefield::pass(3);
    // Together with the -1 from before this leaves at least 1, so each shot is critical.
    give({DefaultOnce, {}}, {Do::AddModifier, {"CriticalChance", "FlatAdd", "2"}});
    // Without experience the monster leaves no orb, and no pickup disturbs the list.
    horde->spawn({.health = 1, .exp = 0}, {3, 0});
    setFiring(true);
    Battlefield::pass(1.5f);
    EXPECT_THAT(heard(),
                ElementsAre(EveryHitCount, EveryKillCount, EveryMainWeaponHitCount, EveryMainWeaponKillCount,
                            EveryMainWeaponCastCount, EveryCriticalHitCount));
}

TEST_F(DynamicSkills, ActionsChangeStatsHealthAndWeapons) {
    const DynamicSkillCondition NOW{When::DefaultOnce, {}};
    float speed = stats().MoveSpeed;
    // The name is in small letters and the value in percent, and both have to be understood. A
    // debuff takes the 20% off, and the last cell ends it after one second.
    give(NOW, {Do::AddDebuff, {"movespeed", "PercentAdd", "20%", "1"}});
    EXPECT_FLOAT_EQ(stats().MoveSpeed, speed * 0.8f);
    Battlefield::pass(1.1f);
    EXPECT_FLOAT_EQ(stats().MoveSpeed, speed);

    stats().setHealth(10);
    auto heal = give(NOW, {Do::DoCombatEffect, {"Heal", "5", "0", "150%"}});
    // The skill has healed 5 when it was given and heals 5 again here. The one with -1 adds
    // nothing, so 10 becomes 20.
    heal->performAll(hero());
    give(NOW, {Do::DoCombatEffect, {"Heal", "5", "0", "-1"}});
    EXPECT_EQ(stats().health(), 20);

    give(NOW, {Do::ChangeMainWeapon, {"weapon_frost"}});
    // The change of weapon is not immediate; it is looked at some frames later.
    Battlefield::frames(4);
    EXPECT_EQ(field->lead().weaponControlComp->mainWeaponInstance->id, "weapon_frost");
}

TEST_F(DynamicSkills, AHeroShowsThatAMealOrASkillHealsHim) {
    auto effects = [] {
        Battlefield::frames();
        return VFXmanager::instance().pfxMap.size();
    };
    EXPECT_EQ(effects(), 0u);
    PickupSystem::applyPickupItem(PickupItemType::Food, 10, field->lead());
    EXPECT_EQ(effects(), 1u);

    // A new battle starts without effects, so the one below can only come from the skill.
    open();
    EXPECT_EQ(effects(), 0u);
    give({When::DefaultOnce, {}}, {Do::DoCombatEffect, {"Heal", "5"}});
    EXPECT_EQ(effects(), 1u);
}

TEST_F(DynamicSkills, ASkillThatIsTakenAwayNeverCasts) {
    horde->surround(sandbag(), 10, 1, 2);
    float unhurt = horde->health();
    auto frost = give({}, {Do::CastAttackSkill, {"deep_frost", "CharacterSkill2"}});
    // Taken away before any frame has passed, while its skill may still be on the way. frost
    // itself stays alive through the local pointer, so it can be asked to perform below and must
    // refuse.
    frost->unbindSkills(hero());
    give({}, {Do::CastAttackSkill, {"thunder", "CharacterSkill2"}});
    held.clear();  // and the other one is gone altogether
    Battlefield::frames(4);
    frost->performAll(hero());
    Battlefield::pass(0.5f);
    EXPECT_EQ(horde->health(), unhurt);
}

TEST_F(DynamicSkills, SkillsThatSetEachOtherOffComeToAnEnd) {
    stats().setHealth(1);
    for (int i = 0; i < 2; ++i) give({When::OnReceiveHeal, {}}, {Do::DoCombatEffect, {"Heal", "1"}});
    // The heal that starts it gives 1 and the two chains 32 each: 1 + 1 + 64 = 66. The second
    // round adds the same 65, which shows that the limit is counted anew each time.
    for (int expected : {66, 131}) {
        give({When::DefaultOnce, {}}, {Do::DoCombatEffect, {"Heal", "1"}});
        EXPECT_EQ(stats().health(), expected);
        EXPECT_EQ(log.count(), 2);  // each has begun a chain of 32
        expectLogged("without end");
    }
}

TEST_F(DynamicSkills, BadCellsAreLoggedAndDoNoHarm) {
    struct Case {
        DynamicSkillCondition when;
        DynamicSkillAction action;
        std::string logged;
    };
    const DynamicSkillCondition NOW{When::DefaultOnce, {}};
    // Harmless but visible: if a bad condition let it through, the speed would differ in the
    // snapshot.
    const DynamicSkillAction HASTE{Do::AddModifier, {"MoveSpeed", "FlatAdd", "1"}};
    const Case CASES[] = {
        {{When::EveryKillCount, {}}, HASTE, "expected 1 params"},
        {{When::EveryCharacterSkillCastCount, {"x", "1"}}, HASTE, "channelIdx is not valid : x"},
        {NOW, {Do::AddDebuff, {"MoveSpeed", "FlatAdd", "1"}}, "AddDebuff param is not valid"},
        {NOW, {Do::AddModifier, {"MoveSpeed", "Sideways", "1"}}, "parse failed from Sideways"},
        {NOW, {Do::DoCombatEffect, {"Damage", "1", "long"}}, "long"},
        {{When::EveryKillCount, {"1"}},
         {Do::CastAttackSkill, {"arrow", "Nobody"}},
         "parse failed from Nobody"},
        {NOW, {}, "UnknownActionNot Implemented"},
        {NOW, {Do::AddSupply, {}}, "AddSupplyAction Not Implemented"},
    };
    auto before = measure();
    for (auto& [when, action, logged] : CASES) {
        auto deployer = give(when, action);
        // Sets off the cases that wait for a kill. The kill brings no experience, so it changes
        // nothing by itself.
        killMonsters(1);
        EXPECT_EQ(measure(), before) << logged;
        expectLogged(logged);
        // Otherwise later kills would set this skill off again and log its line in the next case.
        deployer->unbindSkills(hero());
    }
    // A wrong cell is only logged, but a type outside the enum is an error of the program and
    // throws.
    EXPECT_THROW(give({When(99), {}}, HASTE), ArgumentOutOfRangeException);
    EXPECT_THROW(give(NOW, {Do(99), {}}), ArgumentOutOfRangeException);

    DynamicSkillLevelInfo lopsided;
    // Two conditions and two actions, but one cooldown. Only the first pair is complete, so the
    // speed rises by 1 and not by 2.
    lopsided.condition = {NOW, NOW}, lopsided.action = {HASTE, HASTE}, lopsided.cooldown = {0};
    float speed = stats().MoveSpeed;
    DynamicSkillSystem::addSkill_Internal(this, hero(), lopsided);
    EXPECT_EQ(stats().MoveSpeed, speed + 1);
    expectLogged("without a condition or a cooldown");
}

TEST_F(DynamicSkills, TheGradeOpensTheSkillsOfAHero) {
    auto openSkills = [&] { return hero().getRef<CharacterSkillComponentData>().skills().size(); };
    // One skill opens at each of the grades 40, 50 and 70 shown here; 10 is too low for any.
    for (auto [grade, count] : {std::pair{10, 0u}, {40, 1u}, {50, 2u}, {70, 3u}}) {
        open({.lead = Battlefield::hero("character_22", 1, grade)});
        EXPECT_EQ(openSkills(), count) << grade;
    }
    EXPECT_EQ(stats().MainWeaponExtraEmitCount, 1);

    open();
    CharacterSkillSystem::createAddSkillRequest(hero(), 40, {"forgotten", "skill_22_3", "skill_22_2"});
    expectLogged("Unable to find forgotten during CharacterSkillSystem");
    EXPECT_EQ(openSkills(), 1u);
    EXPECT_EQ(stats().MainWeaponExtraEmitCount, 1);
}

TEST_F(DynamicSkills, AnUltimateIsCastOnlyWithAFullGaugeWhileTheBattleRuns) {
    std::vector<float> chargesWhenTold;
    Registration listening = DungeonEventSystem::instance()->characterEntityEvents().subscribe(
        CharacterEntityEvent::Key::UltimateCasted,
        [&](auto&) { chargesWhenTold.push_back(ultimate().ultCharge()); });
    float full = ultimate().maxUltCharge;
    // The gauge gains one a second: 0.9 seconds later it is still short by 0.1, so the first
    // request is refused. After 0.2 more it is full, and only the pause stands in the way.
    ultimate().setUltCharge(full - 1);
    Battlefield::pass(0.9f);
    askForUltimate();
    Battlefield::pass(0.2f);
    DungeonTime::pause(true);
    askForUltimate();
    DungeonTime::resume();
    EXPECT_THAT(chargesWhenTold, ElementsAre());

    askForUltimate();
    askForUltimate();
    // The listener still sees the full gauge, so the event is sent before the gauge is emptied.
    // That is also why the second request in the same frame finds nothing to spend.
    EXPECT_THAT(chargesWhenTold, ElementsAre(full));
    EXPECT_EQ(ultimate().ultCharge(), 0);
    EXPECT_EQ(events().everyUltimateSkillCastCount.counter, 1);

    CharacterUltimateSystem::createAddUltSkillRequest(hero(), 10, "forgotten");
    expectLogged("Unable to find forgotten during CharacterUltimateSystem");
}

TEST_F(DynamicSkills, TheUltimateOfEveryHeroHurtsInItsOwnName) {
    for (auto& card : CharacterCardInfo::manager().values()) {
        open({.lead = Battlefield::hero(card->cardId)});
        horde->surround(sandbag(), 30, 1, 4);
        Battlefield::frames(2);
        ultimate().addProgress(1000);
        askForUltimate();
        Battlefield::pass(1);
        // The damage has to be booked under the id of the ultimate, or the result of the battle
        // would credit it to something else.
        EXPECT_GT(DungeonRecorder::instance().getDamageStat(card->ultimateSkillId), 0) << card->cardId;
    }
}
