#pragma once
// Steers and chooses as a person would: late, not quite where he means to, and with an eye for a few things
// only. Three or four times a second he decides anew, on what the screen showed a quarter of a second before.
//
//   Person person(Person::Skill::average, seed);
//   stick = person.steer(lead, secondsOfThisFrame);
#include <map>
#include <random>
#include <set>

#include "run/upgrades/levelupselectionslotdesc.h"
#include "runtime/names.h"

namespace Tavik {

class CharacterUnit;
class MonsterUnit;

class Person {
public:
    enum class Skill { beginner, average, practised };

    // What each kind of card is worth to him, before his whims.
    struct Taste {
        float finalForm = 3.2f, newHero = 3, weapon = 2;
        float newSupply = 1.2f, betterSupply = 1.5f;
    };
    Taste taste;

    Person(Skill skill, unsigned seed) : _traits(traitsOf(skill)), _dice(seed) {}

    void beginRun();
    // Once in each frame of the fight. The same way until he has thought again.
    Vec2 steer(const CharacterUnit& lead, float seconds);
    // Asked after `steer`: the button shines, he thinks of it, and there is a reason.
    bool wantsUltimate(const CharacterUnit& lead);
    int chooseCard(const List<LevelUpSelectionSlotDesc>& cards);

private:
    // What tells the skills apart. Lengths are units of the field.
    struct Traits {
        float longestPause;  // seconds between two decisions
        float aimError;      // degrees to either side
        int foes, finds;     // how many of the nearest he minds
        float seesShot;      // the chance of noticing one at a look
        float seesMark;
        float foresight;     // how well he knows where things will be by the time that he acts
        float comfort;       // from here on a monster's hide is no worry
        float greed;         // what an orb is worth to him
        float dread;         // how much he keeps away from a crowd
        float lapse;         // the chance of looking elsewhere for a moment
        float usesUltimate;  // the chance of thinking of it at a decision
        float whim;          // how much chance there is in his choice of cards
    };
    struct Sight {
        Vec2 at, velocity{};
        float radius = 0;
        bool isBoss = false;
        float worth = 0;  // of a find
    };
    struct View {
        Vec2 hero;
        std::vector<Sight> foes{}, shots{}, finds{};
        std::vector<Ref<SpriteRenderer>> marks{};
        float crowd[8] = {};  // how many are near in each of eight directions
    };

    static const Traits& traitsOf(Skill skill);

    void look(Vec2 hero);
    Sight follow(const void* thing, Vec2 at, float sinceLast);
    bool notices(const void* thing, float chance);
    void decide(const CharacterUnit& lead);
    Vec2 wayToStrike(const CharacterUnit& lead) const;
    float appealOf(Vec2 place, float secondsAhead) const;
    float random(float from, float to) { return std::uniform_real_distribution<float>(from, to)(_dice); }

    const Traits& _traits;
    std::mt19937 _dice;
    View _view;
    std::map<const void*, Vec2> _placesBefore, _places;  // at the last look, and at this one
    std::set<const void*> _noticedBefore, _noticed;
    float _sinceLook = 0, _untilLook = 0, _untilDecision = 0;
    bool _hasLooked = false, _thinksOfUltimate = false;
    Vec2 _way;
};

}
