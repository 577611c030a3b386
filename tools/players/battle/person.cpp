/*
 * Steers a hero with the limits of a human player. At intervals he looks, which stores a picture
 * of the scene in _view, and a moment later he decides from that picture, so he acts on what is
 * slightly out of date. decide scores standing still and twelve ways through appealOf, and steer
 * returns the chosen way until the next decision. The traits of his skill set how much he notices,
 * how far he thinks ahead and how exactly he aims. beginRun has to come before each run, as things
 * are remembered by their address.
 */
#include "players/battle/person.h"

#include <numbers>

#include "battle/bosses/bossunit.h"
#include "battle/drops/dropitemsceneobject.h"
#include "battle/effects/areaindicator.h"
#include "battle/equipment/equipmentcomponentdata.h"
#include "battle/monsters/surroundings.h"
#include "battle/projectiles/projectile.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/charactercomponentdata.h"
#include "battle/team/characterunit.h"
#include "battle/units/walls.h"
#include "runtime/draw/spriterenderer.h"
#include "runtime/scene.h"

namespace Tavik {

namespace {

// The shortest pause must not be below the lag: the look is due that long before the decision, and
// would otherwise be due before the pause begins.
constexpr float LAG = 0.25f, SHORTEST_PAUSE = 0.25f;  // seconds
constexpr float BODY = 0.45f, ROOM_TO_MOVE = 2.5f;
constexpr float FASTEST = 15;  // what seems to go faster is another one from the pool
constexpr int DIRECTIONS = 12, SECTORS = 8;
constexpr float FULL_CIRCLE = 2 * std::numbers::pi_v<float>;

// What weighs how much with him, where an orb of experience right before him counts 1.
constexpr float WORRY_MONSTER = 4, WORRY_BOSS = 10, WORRY_SHOT = 4, WORRY_MARK = 6, WORRY_WALL = 0.2f;
// Caps the crowd in one direction, so that a huge horde can't outweigh everything else.
constexpr float WORRY_CROWD = 0.08f, LARGEST_CROWD = 20;
constexpr float NEAR_ENOUGH = 3.5f;     // he stays this near to a boss
constexpr float WISH_TO_GO_ON = 0.25f;  // of going on as he does
constexpr float WISH_TO_STRIKE = 2.5f;

float angleOf(Vec2 way) { return std::atan2(way.y, way.x); }
Vec2 wayAt(float angle) { return {std::cos(angle), std::sin(angle)}; }
// Rounds to the nearest of eight directions, with 0 to the right. Adding 1 keeps the number
// positive for the remainder: straight up is (0.25 + 1) * 8 = 10, sector 2, and straight down is
// (-0.25 + 1) * 8 = 6.
int sectorOf(Vec2 way) { return int(std::lround((angleOf(way) / FULL_CIRCLE + 1) * SECTORS)) % SECTORS; }

float worthOf(const DropItemSceneObject& item) {
    return item.type == PickupItemType::Exp ? 1 : item.type == PickupItemType::Gold ? 1.5f : 4;
}

// Sorts by the gap to the edge, where a boss counts as 5 units nearer and a find as nearer by its
// worth. A boss at 8 with radius 1 ranks as 2, ahead of a monster with a gap of 3. The order
// matters even when nothing is cut, since wayToStrike takes the first foe.
template <class Sights> void keepNearest(Sights& sights, Vec2 hero, int count) {
    std::ranges::sort(sights, {}, [&](auto& sight) {
        return (sight.at - hero).length() - sight.radius - (sight.isBoss ? 5 : 0) - sight.worth;
    });
    if (std::ssize(sights) > count) sights.resize(std::size_t(count));
}

}

const Person::Traits& Person::traitsOf(Skill skill) {
    // The rows are picked by the number of the skill, so they must keep the order of that enum.
    // From row to row he reacts sooner, aims better, follows more things and fears more, while
    // greed and whim shrink. Static, as callers get a reference.
    static const Traits ALL[] = {{.longestPause = 0.4f,
                                  .aimError = 20,
                                  .foes = 3,
                                  .finds = 1,
                                  .seesShot = 0.15f,
                                  .seesMark = 0.35f,
                                  .foresight = 0,
                                  .comfort = 1.1f,
                                  .greed = 1.6f,
                                  .dread = 0.3f,
                                  .lapse = 0.06f,
                                  .usesUltimate = 0.1f,
                                  .whim = 1.5f},
                                 {.longestPause = 0.33f,
                                  .aimError = 14,
                                  .foes = 6,
                                  .finds = 3,
                                  .seesShot = 0.35f,
                                  .seesMark = 0.6f,
                                  .foresight = 0.5f,
                                  .comfort = 1.7f,
                                  .greed = 1.2f,
                                  .dread = 0.8f,
                                  .lapse = 0.025f,
                                  .usesUltimate = 0.3f,
                                  .whim = 0.7f},
                                 {.longestPause = 0.27f,
                                  .aimError = 8,
                                  .foes = 12,
                                  .finds = 5,
                                  .seesShot = 0.6f,
                                  .seesMark = 0.85f,
                                  .foresight = 0.9f,
                                  .comfort = 2.2f,
                                  .greed = 1,
                                  .dread = 1.2f,
                                  .lapse = 0.007f,
                                  .usesUltimate = 0.7f,
                                  .whim = 0.3f}};
    return ALL[int(skill)];
}

void Person::beginRun() {
    _view = {};
    _places.clear();
    _noticed.clear();
    // With both at zero the first call of steer looks and decides at once.
    _sinceLook = _untilLook = _untilDecision = 0;
    _hasLooked = _thinksOfUltimate = false;
    _way = {};
}

Vec2 Person::steer(const CharacterUnit& lead, float seconds) {
    _sinceLook += seconds;
    // Looks once per decision. The look comes before the decision in the same call, so that even a
    // long frame in which both fall due decides on a fresh picture.
    if (!_hasLooked && (_untilLook -= seconds) <= 0) {
        look(lead.transform().at());
        _hasLooked = true;
    }
    if ((_untilDecision -= seconds) <= 0) {
        decide(lead);
        _untilDecision = random(SHORTEST_PAUSE, _traits.longestPause);
        // Now and then his attention slips, and he keeps his old way for 0.4 to 1 second more.
        if (random(0, 1) < _traits.lapse) _untilDecision += random(0.4f, 1);
        // A pause of 0.4 seconds puts the look at 0.15 and leaves the lag of 0.25 until he acts on
        // it.
        _untilLook = _untilDecision - LAG;
        _hasLooked = false;
    }
    return _way;
}

void Person::look(Vec2 hero) {
    _view = {.hero = hero};
    // What was remembered at the last look moves to the Before maps, and the new ones fill up only
    // with what is met now. Things that are gone are thus forgotten after one look.
    _placesBefore = std::exchange(_places, {});
    _noticedBefore = std::exchange(_noticed, {});
    // At least 0.05 seconds, as follow divides by it.
    float sinceLast = std::max(std::exchange(_sinceLook, 0), 0.05f);
    Rect screen = Surroundings::view();
    for (auto& thing : runtime::Scene::get().findAllActive<SimpleRecyclable>()) {
        Vec2 at = thing->transform().at();
        // Marks and monsters come before the test for the screen: a mark can reach into view
        // though its middle is outside, and a boss out of view still needs his pointer.
        if (auto* mark = dynamic_cast<AreaIndicator*>(&*thing)) {
            auto picture = mark->object().getInChildren<SpriteRenderer>();
            if (picture && notices(mark, _traits.seesMark)) _view.marks.push_back(picture);
        } else if (auto* monster = dynamic_cast<MonsterUnit*>(&*thing)) {
            bool isBoss = dynamic_cast<BossUnit*>(monster) != nullptr;
            if (monster->isDying()) continue;
            if (screen.contains(at)) {
                Sight foe = follow(monster, at, sinceLast);
                foe.radius = monster->colliderRadius();
                foe.isBoss = isBoss;
                _view.foes.push_back(foe);
                // Counted before the list is cut to the nearest, so he senses a crowd even where
                // he doesn't follow each one in it.
                if ((at - hero).length() < 6) ++_view.crowd[sectorOf(at - hero)];
            } else if (isBoss) {  // the pointer at the screen's edge tells where he is
                // Stands in for the boss as a find 5 units away in his direction, which draws the
                // hero towards him.
                _view.finds.push_back({.at = hero + (at - hero).normalized() * 5, .worth = 3});
            }
        } else if (!screen.contains(at)) {
            continue;
        } else if (auto* item = dynamic_cast<DropItemSceneObject*>(&*thing)) {
            if (!item->isPicked) _view.finds.push_back({.at = at, .worth = worthOf(*item)});
        } else if (auto* shot = dynamic_cast<Projectile*>(&*thing)) {
            auto source = shot->targetingStats.hitChannel.sourceType;
            if (source != HitChannel::SourceType::Monster && source != HitChannel::SourceType::Boss) continue;
            // Stores the place even if he doesn't notice the shot, so that its velocity is known
            // should he notice it at the next look.
            Sight danger = follow(shot, at, sinceLast);
            Vec3 scale = shot->transform().localScale();
            // Half of the longer side: a scale of 1 by 3 gives 1.5.
            danger.radius = std::clamp(std::max(std::abs(scale.x), std::abs(scale.y)) / 2, 0.2f, 3.0f);
            if (notices(shot, _traits.seesShot)) _view.shots.push_back(danger);
        }
    }
    keepNearest(_view.foes, hero, _traits.foes);
    keepNearest(_view.finds, hero, _traits.finds);
}

// What he has seen at the last look too shows where it is going.
Person::Sight Person::follow(const void* thing, Vec2 at, float sinceLast) {
    _places[thing] = at;
    auto before = _placesBefore.find(thing);
    // Two units in half a second give 4 a second. What is seen for the first time has no velocity,
    // nor has what jumped 8 units in 0.4 seconds: 20 is above FASTEST.
    Vec2 velocity = before == _placesBefore.end() ? Vec2() : (at - before->second) * (1 / sinceLast);
    return {.at = at, .velocity = velocity.length() < FASTEST ? velocity : Vec2()};
}

bool Person::notices(const void* thing, float chance) {
    // What he noticed at the last look stays noticed without a new draw; the rest gets another
    // chance at each look. With a chance of 0.35, a shot has been noticed after two looks in about
    // 58 of 100 cases.
    bool isNoticed = _noticedBefore.contains(thing) || random(0, 1) < chance;
    if (isNoticed) _noticed.insert(thing);
    return isNoticed;
}

float Person::appealOf(Vec2 place, float secondsAhead) const {
    float appeal = 0;
    // The lag is added because the picture is already that old. For a place 0.25 seconds ahead and
    // a foresight of 0.9 he moves the sights on by 0.45 seconds; with a foresight of 0 they stay
    // where he saw them.
    float hence = (LAG + secondsAhead) * _traits.foresight;
    auto gapTo = [&](const Sight& sight) {
        return (sight.at + sight.velocity * hence - place).length() - sight.radius - BODY;
    };
    for (auto& foe : _view.foes) {
        // Squared, so that worry grows steeply close by: with a comfort of 2.2, a gap of 1.1 costs
        // 0.25 * 4 = 1 for a monster and 2.5 for a boss. A gap below zero costs still more, which
        // drives him out of an overlap.
        float gap = gapTo(foe), nearness = std::max(1 - gap / _traits.comfort, 0.0f);
        appeal -= nearness * nearness * (foe.isBoss ? WORRY_BOSS : WORRY_MONSTER);
        // Beyond 3.5 units each further unit from a boss costs 0.5, so he closes in again.
        if (foe.isBoss) appeal -= 0.5f * std::max(gap - NEAR_ENOUGH, 0.0f);
    }
    for (auto& shot : _view.shots) appeal -= WORRY_SHOT * std::max(1 - gapTo(shot) / 1.2f, 0.0f);
    for (auto& mark : _view.marks) {
        // Marks are read live and not as copies, so one may have gone back to its pool since the
        // look.
        if (!mark || !mark->isActive()) continue;
        Rect area = mark->localBounds();
        // In the mark's own space, so that a turned one is measured along its sides. In the middle
        // of a mark of 4 by 2 the depth is 1, which costs 6 * 1.45 = 8.7.
        Vec2 from = mark->transform().toLocal(place).xy() - area.center();
        float depth = std::min(area.width / 2 - std::abs(from.x), area.height / 2 - std::abs(from.y));
        appeal -= WORRY_MARK * std::max(depth + BODY, 0.0f);
    }
    float lure = 0;  // the best find alone: between two that pull alike he would stand still
    // Worth and distance trade off: at a greed of 1, a find worth 4 at 8 units pulls with 5, just
    // like an orb worth 1 at 2 units.
    for (auto& find : _view.finds)
        lure = std::max(lure, find.worth + 0.5f * _traits.greed * (10 - (find.at - place).length()));
    float lackOfRoom = (Surroundings::insideStage(place, ROOM_TO_MOVE) - place).lengthSquared();
    return appeal + lure - WORRY_WALL * lackOfRoom;
}

// Who leads with Marin learns that she strikes where she walks: towards them, as long as there is room.
Vec2 Person::wayToStrike(const CharacterUnit& lead) const {
    auto weapon = lead.entity.getRef<CharacterEquipmentComponentData>().getMainWeapon();
    if (!weapon || weapon->id != "weapon_waves" || _view.foes.empty()) return {};
    auto& foe = _view.foes.front();
    Vec2 way = foe.at - lead.transform().at();
    // Zero once the gap is 1.8 or less, so that he doesn't walk into the foe.
    return way.length() - foe.radius > 1.8f ? way.normalized() : Vec2();
}

void Person::decide(const CharacterUnit& lead) {
    // Drawn once per decision and not per frame, or even a small chance would soon come true.
    _thinksOfUltimate = random(0, 1) < _traits.usesUltimate;
    // He knows more or less where he has gone since that look.
    Vec2 believed = _view.hero + (lead.transform().at() - _view.hero) * std::max(_traits.foresight, 0.5f);
    Vec2 strike = wayToStrike(lead);
    // Tries a walk of two units in half-unit steps along the walls, and scores it after one unit
    // and at its end. The end counts 0.6 times his dread: 0.18 for the most careless, 0.72 for the
    // most careful. A zero way scores standing still.
    auto appealOfWay = [&](Vec2 way) {
        Vec2 place = believed;
        for (int step = 0; step < 2; ++step) place = Walls::slide(place, BODY, way * 0.5f);
        float appeal = appealOf(place, 0.25f);
        for (int step = 0; step < 2; ++step) place = Walls::slide(place, BODY, way * 0.5f);
        return appeal + 0.6f * _traits.dread * appealOf(place, 0.5f);
    };
    Vec2 best;
    float bestAppeal = appealOfWay({});
    // Turns the twelve ways by up to 30 degrees, so that he isn't bound to the same fixed
    // directions each time.
    float offset = random(0, FULL_CIRCLE / DIRECTIONS);
    for (int i = 0; i < DIRECTIONS; ++i) {
        Vec2 way = wayAt(offset + FULL_CIRCLE * float(i) / DIRECTIONS);
        int ahead = sectorOf(way), left = (ahead + 1) % SECTORS, right = (ahead + SECTORS - 1) % SECTORS;
        // Neighbouring sectors count half: four foes ahead and two to the left make 5, which at a
        // dread of 1.2 costs 0.48.
        float crowd = _view.crowd[ahead] + 0.5f * (_view.crowd[left] + _view.crowd[right]);
        float appeal = appealOfWay(way) - WORRY_CROWD * _traits.dread * std::min(crowd, LARGEST_CROWD) +
                       WISH_TO_GO_ON * (way.x * _way.x + way.y * _way.y) +
                       WISH_TO_STRIKE * (way.x * strike.x + way.y * strike.y);
        // A way has to beat standing still, which gets neither the bonus for going on nor the cost
        // of the crowd.
        if (appeal <= bestAppeal) continue;
        bestAppeal = appeal;
        best = way;
    }
    float error = random(-_traits.aimError, _traits.aimError) / 360 * FULL_CIRCLE;
    // A zero way stays zero. Its angle would be 0, and he would walk to the right instead of
    // standing.
    _way = best.length() > 0 ? wayAt(angleOf(best) + error) : best;
}

// Surrounded, hurt, or before a boss.
bool Person::wantsUltimate(const CharacterUnit& lead) {
    // Uses up the thought even if the ultimate isn't ready, so there is at most one try per
    // decision however often this is called.
    if (!std::exchange(_thinksOfUltimate, false)) return false;
    if (!lead.entity.getRef<CharacterUltimateComponentData>().isUltReady()) return false;
    auto isNear = [&](const Sight& foe) { return (foe.at - _view.hero).length() - foe.radius < 3; };
    auto stats = lead.statData();
    // The number of near foes that is enough depends on how many he follows: 2 when he follows 3,
    // and 4 when he follows 6 or 12. It has to stay within that limit, or he could never feel
    // surrounded.
    return stats->health() < 0.5f * float(stats->MaxHealth) ||
           std::ranges::any_of(_view.foes, &Sight::isBoss) ||
           std::ranges::count_if(_view.foes, isNear) >= std::min(_traits.foes, 5) - 1;
}

int Person::chooseCard(const List<LevelUpSelectionSlotDesc>& cards) {
    auto tasteFor = [this](const LevelUpSelectionSlotDesc& card) {
        using enum LevelUpSelectionSlotDesc::Type;
        constexpr std::array LIKED = {"supply_heart", "supply_whetstone", "supply_boots"};
        switch (card.type) {
            case MemberCharacter_Evo_Pair:
                return taste.finalForm;
            case MemberCharacter_New_Pair:
                return taste.newHero;
            case MemberCharacter_Upgrade_Pair:
                return taste.weapon;
            case Supply_EqState:
                // Level 1 is a new supply, anything above it an improvement. With a newSupply of
                // 1.9, a first supply_heart comes to 2.3.
                return (card.asEquipmentState()->level > 1 ? taste.betterSupply : taste.newSupply) +
                       (std::ranges::count(LIKED, card.objectId) > 0 ? 0.4f : 0);
            default:
                return 0.5f;
        }
    };
    std::vector<float> tastes;
    // The whim can overturn a lead smaller than itself: a card that is 1 behind can still win with
    // a whim of 1.5, but not with 0.3.
    for (auto& card : cards) tastes.push_back(tasteFor(card) + random(0, _traits.whim));
    // The first of equal cards wins. An empty list gives 0 too, so the caller needs at least one
    // card.
    return int(std::ranges::max_element(tastes) - tastes.begin());
}

}
