#include "players/battle/carefulway.h"

#include <numbers>

#include "battle/bosses/bossunit.h"
#include "battle/drops/dropitemsceneobject.h"
#include "battle/effects/areaindicator.h"
#include "battle/monsters/surroundings.h"
#include "battle/team/characterunit.h"
#include "battle/units/walls.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/scene.h"

namespace Tavik {

namespace {

constexpr int WAYS = 16;
constexpr float SIGHT = 9, STEP = 1.1f, OWN_RADIUS = 0.45f;  // in units of the field
constexpr float COMFORT = 2.2f;                              // from here on a monster's hide is no worry
constexpr float ELBOW_ROOM = 3;
constexpr float FIGHTING_DISTANCE = 3;  // he stays this near to a boss, for short weapons

// What weighs how much with him, where an orb of experience at the edge of his sight counts 1.
constexpr float WORTH_OF_ORB = 1, WORTH_OF_OTHER_FINDS = 3, PULL_PER_UNIT = 0.5f;
constexpr float FEAR_OF_MONSTER = 4, FEAR_OF_BOSS = 10, FEAR_OF_MARK = 6;
constexpr float FEAR_OF_WALL = 0.08f, FEAR_OF_WALL_BEFORE_BOSS = 0.5f;
constexpr float HABIT = 0.1f;  // of going on as he does

struct Foe {
    Vec2 at;
    float radius;
    bool isBoss;
};
struct Find {
    Vec2 at;
    float worth;
};

class Outlook {
public:
    // All that matters to him comes from a pool, so one walk through the scene finds it.
    explicit Outlook(Vec2 hero) : _hero(hero) {
        for (auto& thing : runtime::Scene::get().findAllActive<SimpleRecyclable>()) {
            if (auto* monster = dynamic_cast<MonsterUnit*>(&*thing))
                see(*monster);
            else if (auto* item = dynamic_cast<DropItemSceneObject*>(&*thing))
                see(*item);
            else if (auto* mark = dynamic_cast<AreaIndicator*>(&*thing))
                see(*mark);
        }
    }

    float appealOf(Vec2 place) const {
        return lureOf(place) - threatAt(place) - FEAR_OF_MARK * depthInMarks(place) - narrownessAt(place);
    }

private:
    bool isInSight(Vec2 place) const { return (place - _hero).length() < SIGHT; }
    void see(MonsterUnit& monster) {
        Foe foe{monster.transform().at(), monster.colliderRadius(),
                dynamic_cast<BossUnit*>(&monster) != nullptr};
        if (!monster.isDying() && (foe.isBoss || isInSight(foe.at))) _foes.push_back(foe);
    }
    void see(DropItemSceneObject& item) {
        Find find{item.transform().at(),
                  item.type == PickupItemType::Exp ? WORTH_OF_ORB : WORTH_OF_OTHER_FINDS};
        if (!item.isPicked && isInSight(find.at)) _finds.push_back(find);
    }
    void see(AreaIndicator& mark) {
        if (auto picture = mark.object().getInChildren<SpriteRenderer>()) _marks.push_back(picture);
    }

    // He keeps away from the walls of a lane or a room, most of all from corners, and more so before a boss:
    // who only backs away ends there.
    float narrownessAt(Vec2 place) const {
        float lack = (Surroundings::insideStage(place, ELBOW_ROOM) - place).lengthSquared();
        return lack * (std::ranges::any_of(_foes, &Foe::isBoss) ? FEAR_OF_WALL_BEFORE_BOSS : FEAR_OF_WALL);
    }
    float threatAt(Vec2 place) const {
        float threat = 0;
        for (auto& foe : _foes) {
            float gap = (foe.at - place).length() - foe.radius - OWN_RADIUS;
            float nearness = std::max(1 - gap / COMFORT, 0.0f);
            threat += nearness * nearness * (foe.isBoss ? FEAR_OF_BOSS : FEAR_OF_MONSTER);
            if (foe.isBoss) threat += PULL_PER_UNIT * std::max(gap - FIGHTING_DISTANCE, 0.0f);
        }
        return threat;
    }
    // The best find counts alone: between two that pull alike he would stand still.
    float lureOf(Vec2 place) const {
        float lure = 0;
        for (auto& find : _finds)
            lure = std::max(lure, find.worth + PULL_PER_UNIT * (SIGHT - (find.at - place).length()));
        return lure;
    }
    // How far it is from there to the nearest edge.
    float depthInMarks(Vec2 place) const {
        float depth = 0;
        for (auto& mark : _marks) {
            Rect area = mark->localBounds();
            Vec2 fromCenter = mark->transform().toLocal(place).xy() - area.center();
            float inside =
                std::min(area.width / 2 - std::abs(fromCenter.x), area.height / 2 - std::abs(fromCenter.y));
            depth += std::max(inside + OWN_RADIUS, 0.0f);
        }
        return depth;
    }

    Vec2 _hero;
    std::vector<Foe> _foes;
    std::vector<Find> _finds;
    std::vector<Ref<SpriteRenderer>> _marks;
};

}

Vec2 carefulWay(const CharacterUnit& lead, Vec2 presentWay) {
    Vec2 hero = lead.transform().at();
    Outlook around(hero);
    Vec2 best;
    float bestAppeal = around.appealOf(hero);
    for (int i = 0; i < WAYS; ++i) {
        float angle = 2 * std::numbers::pi_v<float> * float(i) / WAYS;
        Vec2 way(std::cos(angle), std::sin(angle)), place = hero;
        for (int third = 0; third < 3; ++third) place = Walls::slide(place, OWN_RADIUS, way * (STEP / 3));
        float habit = HABIT * (way.x * presentWay.x + way.y * presentWay.y);
        if (float appeal = around.appealOf(place) + habit; appeal > bestAppeal) {
            best = way;
            bestAppeal = appeal;
        }
    }
    return best;
}

}
