#pragma once
// The game's monsters on a Battlefield, where no stage sends any. They hunt its lead.
//
//   Horde horde(field);
//   horde.surround({.id = "monster_bat", .health = 40}, 60, 4, 8);
//
// Let it end before its field does.
#include <set>

#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/monsterunit.h"
#include "players/battle/battlefield.h"

namespace Tavik {

class Horde {
public:
    struct Kind {
        std::string id = "monster_rat";
        int health = 20, attack = 0, exp = 1;
        float speed = 4;                  // table units a second
        List<std::string> movement = {};  // as a wave writes it; else it follows
        bool isBoss = false;
    };

    explicit Horde(const Battlefield& field);
    Horde(const Horde&) = delete;
    ~Horde();

    // The first of a kind does it by itself, which may take frames.
    void load(const std::string& id);
    // In view or not; it stays until it is killed.
    Ref<MonsterUnit> spawn(const Kind& kind, Vec2 place);
    // Spread evenly over a ring around the lead.
    void surround(const Kind& kind, int count, float innerRadius, float outerRadius);

    // By a blow of the lead.
    void kill(MonsterUnit& monster);
    // Of those who are alive.
    int count() const;
    float health() const;

private:
    const Battlefield& _field;
    Ref<MonsterInstanceManager> _manager;
    List<UnitEntity> _monsters;
    std::set<std::string> _loaded;
    int _spawned = 0, _blows = 0;
};

}
