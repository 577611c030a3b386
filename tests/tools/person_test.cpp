// A person is late, and knows only what the screen shows.
#include "players/battle/person.h"

#include <gtest/gtest.h>

#include "players/battle/horde.h"

namespace Tavik {

struct APerson : testing::Test {
    Battlefield field;
    Horde horde{field};
    Person person{Person::Skill::practised, 1};

    // How long it takes until he walks, or a long time.
    float secondsUntilHeWalks() {
        // A result of 3 or more means that he has not walked at all.
        constexpr float PATIENCE = 3;
        float seconds = 0;
        // `way` is kept between calls. Once he walks, a further call returns 0 at once, so a test
        // can wait for one first step only.
        while (way.length() == 0 && seconds < PATIENCE) {
            seconds += Battlefield::FRAME;
            way = person.steer(field.lead(), Battlefield::FRAME);
            Battlefield::frames();
        }
        return seconds;
    }
    Vec2 way;
};

TEST_F(APerson, BacksAwayButNotAtOnce) {
    EXPECT_GE(secondsUntilHeWalks(), 3) << "there is nobody yet";
    // The monster stands to the right of the hero, so a negative x leads away from it.
    horde.spawn({.health = 1000, .movement = {"Idle"}}, field.lead().position().xy() + Vec2{1.2f, 0});
    float reaction = secondsUntilHeWalks();
    EXPECT_GT(reaction, 0.2f);
    EXPECT_LT(reaction, 1);
    EXPECT_LT(way.x, 0);
}

TEST_F(APerson, GoesToABossOutOfViewAndMindsNobodyElseThere) {
    Vec2 hero = field.lead().position().xy();
    // This one is 12 below and no boss, and he stays where he is. The boss is farther off, 14
    // above, and yet he sets out, upwards.
    horde.spawn({.movement = {"Idle"}}, hero + Vec2{0, -12});
    EXPECT_GE(secondsUntilHeWalks(), 3);
    horde.spawn({.id = "monster_ogre", .movement = {"Idle"}, .isBoss = true}, hero + Vec2{0, 14});
    EXPECT_LT(secondsUntilHeWalks(), 1);
    EXPECT_GT(way.y, 0);
}

}
