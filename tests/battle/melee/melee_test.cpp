// All of the battle's world at once.
#include "players/battle/melee.h"

#include <gtest/gtest.h>

#include <random>

#include "battle/drops/dropitemfactory.h"
#include "battle/drops/pickupsystem.h"
#include "battle/effects/areaindicator.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/monsters/crowd.h"
#include "battle/projectiles/projectile.h"
#include "battle/stats/levelcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "data/battle/supplyinfo.h"
#include "driver/logwatch.h"
#include "runtime/random.h"
#include "runtime/scene.h"

using namespace Tavik;
using runtime::Scene;

namespace {

// The log watch is optional so that it can start after loadGame; a plain member would be built
// before the constructor's body and be there while the game loads.
struct WholeWorld : testing::Test {
    std::optional<LogWatch> log;
    WholeWorld() {
        Battlefield::loadGame();
        log.emplace();
    }

    static void summonBosses(Melee& melee) {
        // x grows before it is used, so the four stand at -2, 0, 2 and 4 beside the lead, five
        // units above.
        float x = -4;
        for (auto* id : {"monster_ogre", "boss_owl", "boss_dragon", "boss_queen"})
            melee.horde.spawn({.id = id, .health = 30000, .attack = 1, .isBoss = true},
                              melee.field.lead().position().xy() + Vec2{x += 2, 5});
    }
    static void castUltimate(const Melee& melee) {
        auto& gauge = melee.field.lead().entity.getRef<CharacterUltimateComponentData>();
        gauge.setUltCharge(gauge.maxUltCharge);
        DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
            CharacterEntityEvent::Key::CastUltimateRequest);
    }

    // A line for each frame, which tells of all that goes on.
    static std::vector<std::string> storyOf(std::uint64_t seed, int frames) {
        Melee melee({.monsters = 80, .health = 200, .seed = seed});
        summonBosses(melee);
        std::vector<std::string> story;
        for (int frame = 0; frame < frames; ++frame) {
            // Both happen before the frame of their number, at 1 and at 2.5 seconds, so that an
            // ultimate and collected experience are part of the story.
            if (frame == 60) castUltimate(melee);
            if (frame == 150) PickupSystem::pickUpAllExp();
            melee.frame(1.0 / 60);  // no sum of these is exact, so what is rounded shows
            // Adds up the places of all bodies. Rounding follows the order of the addition, so
            // even a changed order of the bodies can show.
            Vec2 places;
            for (auto& body : Crowd::get().bodies()) places += body.at;
            auto& level = melee.field.lead().entity.getRef<LevelComponentData>();
            // Random::bits() draws a number in each frame, so one draw more or less in a run shows
            // in its next line.
            story.push_back(formatText("{0} kills, {1} health at {2} {3}, {4} shots, level {5}+{6}, luck {7}",
                                       Melee::kills(), melee.horde.health(), places.x, places.y,
                                       Scene::get().findAllActive<Projectile>().size(), level.level(),
                                       level.exp(), Random::bits()));
        }
        // Two battles in which nothing happens would match as well, so some monsters must have
        // died.
        EXPECT_GT(Melee::kills(), 5);
        return story;
    }
};

}

TEST_F(WholeWorld, TheSameSeedGivesTheSameBattleWhateverWasPlayedBefore) {
    constexpr int FRAMES = 320;
    auto first = storyOf(7, FRAMES);
    // 171 frames end with number 170, so the same moment is compared under another seed. This
    // battle and the seven frames after it also give the second run of seed 7 a different past
    // from the first.
    EXPECT_NE(storyOf(8, 171).back(), first[170]);
    Battlefield::frames(7);
    auto again = storyOf(7, FRAMES);
    for (int frame = 0; frame < FRAMES; ++frame) ASSERT_EQ(first[frame], again[frame]) << "frame " << frame;
}

// Whatever can happen, in any order and between frames of any length; then the end, with everything in the
// air.
TEST_F(WholeWorld, NothingThatHappensLogsAFaultOrOutlastsItsBattle) {
    // The dice have a fixed seed, and the standard fixes the numbers of mt19937, so a failing
    // frame can be played again. The shuffle may still differ between standard libraries.
    std::mt19937 dice(1);
    // Returns a copy, so a temporary such as the array of frame lengths can be passed. The choices
    // must not be empty, as their number is the divisor.
    auto anyOf = [&](const auto& choices) {
        return *std::next(std::begin(choices), dice() % std::size(choices));
    };
    List<Info<SupplyInfo>> supplies;
    for (auto& row : SupplyInfo::manager().values()) supplies.push_back(row);
    std::ranges::shuffle(supplies, dice);
    supplies.resize(CharacterEquipmentComponentData::MAX_PER_EQUIPMENT_TYPE_SLOT_COUNT);
    List<Info<PickupsInfo>> pickups;
    for (auto& row : PickupsInfo::manager().values())
        if (row->type != PickupItemType::SupportCharacter) pickups.push_back(row);

    for (int battle = 0; battle < 3; ++battle) {
        {
            Melee melee({.monsters = 50, .health = 150, .seed = dice()});
            auto anyHero = [&] { return anyOf(melee.field.team->activeCharacters()).entity; };
            // Resume is listed twice and pause once among 15 entries. With a draw in about one
            // frame out of three, a resume comes about every 22 frames (3 * 15 / 2), so a pause
            // does not swallow the rest of the battle.
            const std::function<void()> HAPPENINGS[] = {
                [&] { summonBosses(melee); },
                [&] { castUltimate(melee); },
                [&] { DungeonTime::pause(true); },
                [&] { DungeonTime::resume(); },
                [&] { DungeonTime::resume(); },
                [&] { PickupSystem::pickUpAllExp(); },
                [&] { MonsterInstanceManager::instance()->killAllMonster(); },
                [&] { MonsterInstanceManager::instance()->setKnockBackAllEnemy(0.3f); },
                [&] { melee.horde.surround({.health = 1}, 30, 0, 0); },  // all on the lead's very spot
                [&] {
                    melee.horde.surround(
                        {.id = "monster_wolf",
                         .movement = {"DashShoot", "12", "24", "0.2", "0.2", "weapon_spit", "7"}},
                        8, 0, 3);
                },
                [&] {
                    melee.field.lead().setPosition(melee.field.lead().position().xy() + Vec2{64, 0});
                },
                [&] { Battlefield::setWeaponLevel(anyHero(), 1 + int(dice() % 5)); },
                [&] { Battlefield::setWeaponLevel(anyHero(), EVO_LEVEL); },
                [&] {
                    auto supply = anyOf(supplies);
                    // The remainder runs from 0 to one less than the number of levels, so adding 1
                    // reaches the highest level and never gives 0.
                    melee.field.setSupplyLevel(supply->supplyId, 1 + int(dice() % supply->levelInfos.size()));
                },
                [&] {
                    auto row = anyOf(pickups);
                    DropItemFactory::instance()
                        .createDropItem(row->pickupId, *row)
                        ->transform()
                        .setAt(melee.field.lead().position().xy());
                },
            };
            for (int frame = 0; frame < 250; ++frame) {
                if (dice() % 3 == 0) anyOf(HAPPENINGS)();
                // Zero and a millionth of a second bring out divisions by the length of a frame,
                // while 0.3 seconds is as long as eighteen usual frames. 1/60 is listed twice and
                // so comes up in two of seven.
                melee.frame(anyOf(std::array{0.0, 1e-6, 1.0 / 240, 1.0 / 60, 1.0 / 60, 1.0 / 30, 0.3}));
                ASSERT_NO_THROW(log->check()) << "frame " << frame;
                // One sum tests both coordinates, since a NaN or an infinity in either leaves it
                // not finite.
                for (auto& body : Crowd::get().bodies()) ASSERT_TRUE(std::isfinite(body.at.x + body.at.y));
                ASSERT_LE(Crowd::get().count(), melee.horde.count()) << "the dead have no body";
            }
        }
        // The battle ended with the block above. One more second lets whatever is on its way out
        // finish before the counts must be zero.
        Battlefield::pass(1);
        EXPECT_EQ(Crowd::get().count(), 0);
        EXPECT_EQ(Scene::get().findAllActive<Projectile>().size(), 0u);
        EXPECT_EQ(Scene::get().findAllActive<DropItemSceneObject>().size(), 0u);
        EXPECT_EQ(Scene::get().findAllActive<AreaIndicator>().size(), 0u);
        EXPECT_EQ(Scene::get().findAllActive<Unit>().size(), 0u);
    }
}
