// Tells how good each hero is beside the others, and fails when one is more than twice as good as another.
//
//   herobench
//   herobench --grade 70 --level 100 --hero hazel
//
// A person of average skill meets a tide of monsters whose health keeps doubling, until he falls or is
// overrun. A hero's figure is the health of the last monsters that he held, in blows of his plain attack: who
// has twice the figure does with half the attack. It is the mean of a young, a grown and a final weapon. A
// leader fights alone and casts his ultimate; a supporter follows a leader who does no harm.
#include <cmath>
#include <cstdio>

#include "battle/events/dungeoneventsystem.h"
#include "battle/systems/characterstatsystem.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "players/battle/horde.h"
#include "players/battle/person.h"
#include "players/tablecolumn.h"
#include "players/tooloptions.h"

using namespace Tavik;

namespace {

const ToolOption OPTIONS[] = {
    {"--grade", "10", "of all heroes"},
    {"--level", "10", "of all heroes"},
    {"--runs", "4", "for each weapon level"},
    {"--hero", "", "a name; without one, all"},
    {"--processes", "3", "how many fights at once"},
};

enum class Role { leader, supporter };

// Weapons grow while the stage fills.
struct Tide {
    int weaponLevel;
    float monstersPerSecond;
};
constexpr Tide TIDES[] = {{1, 1.5f}, {3, 3}, {EVO_LEVEL, 8}};

constexpr float FIRST_HEALTH = 0.5f, DOUBLING_SECONDS = 20;
constexpr float OVERRUN_SECONDS = 25;  // the monsters of so many are too many
constexpr int ELITE_EVERY = 20;
constexpr float ELITE_HEALTH = 8;  // times that of the others
constexpr float BITE = 0.01f;      // of the hero's plain health
constexpr float SPEED = 6, OUT_OF_VIEW = 11;
constexpr int FRAMES_OF_A_STEP = 2;
constexpr float STEP = FRAMES_OF_A_STEP * Battlefield::FRAME;

class Trial {
public:
    Trial(const CharacterRecord& hero, Role role, const Tide& tide, std::uint64_t seed)
        : _role(role),
          _tide(tide),
          _field(setupFor(hero, role, seed)),
          _player(Person::Skill::average, unsigned(seed)) {
        std::tie(_plainHealth, _plainAttack) =
            CharacterCardUtil::getCharacterTotalHpAndAtk(hero.level, hero.grade);
        UnitEntity fighter = role == Role::leader ? _field.lead().entity : callInSupporter();
        Battlefield::pass(0.1f);  // hands out the weapons
        Battlefield::setWeaponLevel(fighter, tide.weaponLevel);
    }

    float play() {
        while (_field.leadStats().isAlive() && !isOverrun()) {
            sendMonsters();
            Battlefield::steer(_player.steer(_field.lead(), STEP));
            if (_role == Role::leader)
                DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
                    CharacterEntityEvent::Key::CastUltimateRequest);
            Battlefield::frames(FRAMES_OF_A_STEP);
            _seconds += STEP;
        }
        return blowsToKill();
    }

private:
    static Battlefield::Setup setupFor(const CharacterRecord& hero, Role role, std::uint64_t seed) {
        if (role == Role::leader) return {.lead = hero, .seed = seed};
        bool isEmber = hero.cardId == "character_24";  // nobody follows himself; Pip is as quick as she is
        return {.lead = Battlefield::hero(isEmber ? "character_5" : "character_24"),
                .supports = {hero},
                .seed = seed};
    }

    UnitEntity callInSupporter() {
        CharacterStatSystem::addModifierTo(_field.lead().entity, UnitStat::PropertyType::Attack,
                                           UnitStat::Modifier::ApplyType::PercentAdd, -1);
        return _field.callInSupport().entity;
    }

    float blowsToKill() const { return FIRST_HEALTH * std::exp2(_seconds / DOUBLING_SECONDS); }
    bool isOverrun() const { return float(_horde.count()) > OVERRUN_SECONDS * _tide.monstersPerSecond; }

    void sendMonsters() {
        while (float(_sent) < _seconds * _tide.monstersPerSecond) {
            float health = _plainAttack * blowsToKill() * (++_sent % ELITE_EVERY == 0 ? ELITE_HEALTH : 1);
            _horde.surround({.health = int(health), .attack = int(_plainHealth * BITE), .speed = SPEED}, 1,
                            OUT_OF_VIEW, OUT_OF_VIEW);
        }
    }

    Role _role;
    Tide _tide;
    Battlefield _field;
    Horde _horde{_field};
    float _plainHealth = 0, _plainAttack = 0;
    float _seconds = 0;
    int _sent = 0;
    Person _player;
};

// Geometric, as the figures are compared by their ratios.
float meanOf(std::span<const float> figures) {
    float sum = 0;
    for (float figure : figures) sum += std::log(figure);
    return std::exp(sum / float(figures.size()));
}

using Figures = std::array<float, std::size(TIDES)>;
struct Standing {
    Figures leader, supporter;
};

Figures measure(const CharacterRecord& hero, Role role, int runs) {
    runtime::LogCapture quiet;  // each new level of a weapon is logged
    Figures figures;
    std::ranges::transform(TIDES, figures.begin(), [&](const Tide& tide) {
        std::vector<float> ofRuns;
        for (int run = 1; run <= runs; ++run) ofRuns.push_back(Trial(hero, role, tide, run).play());
        return meanOf(ofRuns);
    });
    return figures;
}

// Returns the mean.
float print(const Figures& figures) {
    std::printf("   %5.1f (%4.1f %4.1f %4.1f)", meanOf(figures), figures[0], figures[1], figures[2]);
    return meanOf(figures);
}

float spreadOf(const std::vector<float>& figures) {
    return std::ranges::max(figures) / std::ranges::min(figures);
}

void compare(const ToolOptions& options) {
    auto names = columnOf(&CharacterCardInfo::personalId), cards = columnOf(&CharacterCardInfo::cardId);
    if (options.has("--hero")) {
        auto place = std::ranges::find(names, options.text("--hero")) - names.begin();
        if (place == std::ssize(names)) throw Exception("There is no such hero.");
        names = {names[std::size_t(place)]};
        cards = {cards[std::size_t(place)]};
    }
    int runs = std::max(options.number<int>("--runs"), 1);
    auto standings =
        notesOfProcesses<Standing>(int(cards.size()), options.number<int>("--processes"), [&](int i) {
            Battlefield::loadGame();
            auto hero = Battlefield::hero(cards[std::size_t(i)], options.number<int>("--level"),
                                          options.number<int>("--grade"));
            return std::vector<Standing>{
                {measure(hero, Role::leader, runs), measure(hero, Role::supporter, runs)}};
        });

    std::vector<float> leaders, supporters;
    std::printf("%-8s   %-22s   %s\n", "", "as leader", "as supporter");
    for (std::size_t i = 0; i < cards.size(); ++i) {
        std::printf("%-8s", names[i].c_str());
        leaders.push_back(print(standings[i][0].leader));
        supporters.push_back(print(standings[i][0].supporter));
        std::puts("");
    }
    std::printf("The best is %.2f times the worst as leader, %.2f times as supporter.\n", spreadOf(leaders),
                spreadOf(supporters));
    if (std::max(spreadOf(leaders), spreadOf(supporters)) > 2) throw Exception("That is more than twice.");
}

}

int main(int count, char** words) {
    return runTool("Compares the heroes in battle.", OPTIONS, {words, words + count}, compare);
}
