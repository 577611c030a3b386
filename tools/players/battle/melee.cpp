/*
 * Sets up a crowded fight and keeps it crowded. The constructor builds the team, loads all kinds
 * of monsters and places the first ones; after that each call of frame makes up for the kills,
 * heals and turns the lead, and then steps the game. The field has to exist before the horde,
 * which holds a reference to it.
 */
#include "players/battle/melee.h"

#include "battle/combat/dungeonrecorder.h"
#include "data/roster/characters/charactercardinfo.h"
#include "runtime/runtime.h"

namespace Tavik {

constexpr int SUPPORTS = 12;
constexpr float OUT_OF_VIEW = 12;

// Every hero is there, and some twice.
static Battlefield::Setup fullTeam(std::uint64_t seed) {
    Battlefield::loadGame();
    List<std::string> cards;
    for (auto& card : CharacterCardInfo::manager().values()) cards.push_back(card->cardId);
    Battlefield::Setup setup{.seed = seed};
    // The cards start over when there are fewer than twelve: with nine, supports 9 to 11 repeat
    // the first three.
    for (int i = 0; i < SUPPORTS; ++i)
        setup.supports.push_back({"support " + toText(i), cards[i % cards.size()], 0, 1, 10});
    return setup;
}

// Most only follow, as in a stage; one in fifty dashes, and one spits.
static List<Horde::Kind> mixOfMonsters(int health) {
    List<Horde::Kind> kinds;
    // Twelve rounds of four fill places 0 to 47, and the two below take 48 and 49. As the kinds
    // are used in turn, 1000 monsters include 20 wolves and 20 toads.
    for (int i = 0; i < 12; ++i)
        for (auto* id : {"monster_rat", "monster_bat", "monster_spider", "monster_wisp"})
            kinds.push_back({.id = id, .health = health, .attack = 1});
    kinds.push_back({.id = "monster_wolf",
                     .health = health,
                     .attack = 1,
                     .movement = {"Dash", "12", "24", "0.6", "0.5"}});
    kinds.push_back({.id = "monster_toad",
                     .health = health,
                     .attack = 1,
                     .movement = {"SurroundShoot", "12", "weapon_spit", "7"}});
    return kinds;
}

Melee::Melee(const Setup& setup) : field(fullTeam(setup.seed)), _kinds(mixOfMonsters(setup.health)) {
    field.layGround();
    for (auto& kind : _kinds) horde.load(kind.id);
    for (int i = 0; i < SUPPORTS; ++i) field.callInSupport();
    Battlefield::pass(0.1f);  // hands out the weapons
    // Has to wait for the step above, since there is no weapon to raise before it.
    for (auto& hero : field.team->activeCharacters()) Battlefield::setWeaponLevel(hero.entity, EVO_LEVEL);
    // The distance grows with the root, so that the crowd doesn't thin out quickly: the first
    // stands at 2, number 100 at 6, number 900 at 14.
    for (int i = 0; i < setup.monsters; ++i) addMonster(2 + 0.4f * std::sqrt(float(i)));
}

int Melee::kills() { return int(DungeonRecorder::instance().currentCounter().killCount); }

void Melee::halt() {
    Battlefield::steer({});
    // Taking seconds off infinity leaves infinity, so frame never steers again, though it still
    // heals and replaces.
    _untilTurn = INFINITY;
}

void Melee::addMonster(float distance) {
    horde.surround(_kinds[_added++ % _kinds.size()], 1, distance, distance);
}

void Melee::frame(double seconds) {
    constexpr float TURN = 45, BETWEEN_TURNS = 1.5f;  // as with the keys
    // _replaced catches up with the recorder's count, so several kills in one step are all made up
    // for.
    for (; _replaced < kills(); ++_replaced) addMonster(OUT_OF_VIEW);
    field.leadStats().heal(field.leadStats().MaxHealth);
    // Starts at 0, so the first frame steers already. Eight turns of 45 degrees close the circle
    // in about 12 seconds.
    if ((_untilTurn -= seconds) < 0) {
        _untilTurn = BETWEEN_TURNS;
        Battlefield::steer(Vec2::fromAngle(_heading += TURN));
    }
    runtime::Runtime::step(seconds);
}

}
