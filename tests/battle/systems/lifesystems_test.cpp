/*
 * Lets time pass on a training ground and checks what the systems do to its units: regeneration,
 * experience, ageing and removal after death. Modifiers and events go in through the systems'
 * public entry points, and the results are read from the units' components or from events. Handles
 * returned by a registration are kept in locals so that the listeners last through the test.
 */
#include "battle/events/dungeoneventsystem.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/systems/characterstatsystem.h"
#include "battle/units/trainingground.h"

using namespace Tavik;
using LifeSystems = TrainingGround;

TEST_F(LifeSystems, HealthComesBackOnceASecondUpToTheMaximum) {
    using enum UnitStat::PropertyType;
    constexpr auto FLAT = UnitStat::Modifier::ApplyType::FlatAdd;
    Dummy& hero = addHero();
    std::vector<float> gains;
    auto listening = hero.conditionData()->conditionEvent.OnReceiveHeal.register_(
        [&](const DynamicSkillCondition::Event::Param& event) { gains.push_back(event.float1); });
    hero.stats().setHealth(95);
    auto amount = CharacterStatSystem::addModifierTo(hero.entity, HealthRegenAmount, FLAT, 2);
    auto rate = CharacterStatSystem::addModifierTo(hero.entity, HealthRegenRate, FLAT, 0.01f);
    pass(3);
    amount->expire();
    rate->expire();
    pass(2);
    // Each second gives the flat 2 plus 0.01 of the maximum of 100, so 3. The second gain is cut
    // to the 2 still missing, and at full health the event still comes with 0. Once both modifiers
    // expire there are no further events.
    EXPECT_EQ(gains, (std::vector<float>{3, 2, 0}));

    hero.stats().setHealth(0);
    EXPECT_FALSE(CharacterStatSystem::addModifierTo(hero.entity, Attack, FLAT, 1));
}

TEST_F(LifeSystems, ExperiencePaysForLevels) {
    UnitEntity hero = addHero().entity.set(makePtr<LevelComponentData>());
    auto& data = hero.getRef<LevelComponentData>();
    // The 40 makes 45 in all: 10 pay for level 2 and 20 for level 3, leaving 15. At level 3
    // experience only piles up, even past the need.
    const struct {
        int gain, level, exp, need;
    } STEPS[] = {{5, 1, 5, 10}, {0, 1, 5, 10}, {40, 3, 15, 30}, {100, 3, 115, 30}};
    for (auto& step : STEPS) {
        DungeonEventSystem::instance()->dispatchUnitEntityEvent(hero, UnitEntityEvent::Key::AddExp,
                                                                step.gain);
        EXPECT_EQ(std::tuple(data.level(), data.exp(), data.expToNextLevel()),
                  std::tuple(step.level, step.exp, step.need));
    }
}

TEST_F(LifeSystems, UnitsAgeAndTheDeadGoEvenWhenAListenerFails) {
    Dummy& rat = addMonster({});
    UnitEntity entity = rat.entity.set(ExpireComponentData::getInstance(10));
    pass(2);
    EXPECT_EQ(entity.getRef<ExpireComponentData>().remainTime(), 8);

    auto listening = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::Die, [](const UnitEntityEvent&) { throw Exception("no drops"); });
    // The exception reaches whoever called startDie, yet the dead unit must still be removed when
    // time goes on.
    EXPECT_THROW(rat.startDie(nullptr, false), Exception);
    pass(1);
    EXPECT_FALSE(entity.isValid());
}
