// The game's own monsters, each in all the ways in which a stage lets it move.
#include <set>

#include "battle/combat/dungeonrecorder.h"
#include "battle/drops/livefield.h"
#include "data/battle/stages/stageinfo.h"

using namespace Tavik;
using EveryWave = LiveField;

TEST_F(EveryWave, HurtsAHeroInItsWayAndNoOtherMonster) {
    open();
    // The same monster with the same options may come in several waves; the set keeps each pair
    // once.
    std::set<std::pair<std::string, std::vector<std::string>>> kinds;
    for (auto& stage : StageInfo::manager().values())
        for (auto& wave : stage->waveInfos)
            kinds.insert({wave.enemy, {wave.movement.begin(), wave.movement.end()}});
    EXPECT_GT(kinds.size(), 20u);

    for (auto& [id, options] : kinds) {
        if (id.starts_with("boss_") || id == "monster_ogre") continue;
        List<std::string> movement(options.begin(), options.end());
        SCOPED_TRACE(id + " " + joinText(options, " "));
        std::string way = options.empty() ? "" : options[0];
        bool shoots = way.ends_with("Shoot"), keepsAway = way == "Idle" || way == "Surround";
        // A Straight monster starts opposite to its heading so that it runs into the hero: at 90
        // degrees it goes up, so it starts at {0, -2}.
        Vec2 from = way.starts_with("Straight") ? -Vec2::fromAngle(std::stof(options[1])) : Vec2{0, 1};

        horde->spawn({.id = id, .attack = 1, .movement = movement}, from * (keepsAway ? 0.5f : 2));
        if (shoots) horde->spawn({.movement = {"Idle"}}, from * 1.1f);  // stands in the line of fire
        float unhurt = horde->health();
        auto hasHurt = [&] {
            // Damage by a shot is booked under its weapon, the option before the last, such as
            // weapon_spit in a way that ends with weapon_spit and 7; damage by touch is booked
            // under Monster.
            return DungeonRecorder::instance().getDamageStat(shoots ? options[options.size() - 2]
                                                                    : "Monster") > 0;
        };
        for (int frame = 0; frame < 8 * 64 && !hasHurt(); ++frame) Battlefield::frames();
        EXPECT_TRUE(hasHurt());
        EXPECT_EQ(horde->health(), unhurt);

        MonsterInstanceManager::instance()->recycleAll();
        // Without an empty record hasHurt would be true at once for the next kind, and the lost
        // health would add up over all of them.
        DungeonRecorder::instance().clearData();
        stats().setHealth(stats().MaxHealth);
    }
}
