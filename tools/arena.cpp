// Puts a hero and some foes on an open field, and saves a strip of pictures or opens a window.
//
//   arena --hero ember --level 6 --ultimate --strip ember.png
//   arena --hero all --level 3 --strip heroes.png     all heroes side by side
//   arena --boss boss_owl --count 0                   a window: walk with W, A, S and D
//   arena --skill "lightning;4" --monster monster_bat
#include <cstdio>
#include <map>

#include "battle/drops/dropitemfactory.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/team/charactercomponentdata.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/stages/stageinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "players/battle/horde.h"
#include "players/tooloptions.h"
#include "run/designtools/skillsimulator.h"
#include "runtime/audio/audio.h"
#include "runtime/draw/output/screen.h"
#include "runtime/runtime.h"
#include "runtime/scene.h"

using namespace Tavik;
using runtime::Pixels, runtime::Runtime;

namespace {

// Each row has the name, the default and the help; a true at the end marks a switch that takes no
// value.
const ToolOption OPTIONS[] = {
    {"--hero", "wren", "a name, or the id of a card; \"all\" for a strip with a picture of each"},
    {"--level", "1", "of his weapon; 6 is its final form"},
    {"--skill", "", "a row of the attack skills that he fires in place of it, such as \"arrow;3\""},
    {"--ultimate", "", "he casts it at the start, and whenever it is ready", true},
    {"--monster", "monster_rat", "whom he fights; they move as in their first wave"},
    {"--count", "60", "how many of them there always are"},
    {"--health", "60", "of each"},
    {"--boss", "", "one more, who acts by his tree"},
    {"--pickups", "", "lays out all that can be picked up", true},
    {"--strip", "", "the PNG file to save; without one a window opens"},
    {"--pictures", "4", "in the strip"},
    {"--every", "0.4", "seconds between them"},
};

// Looks before it takes, so that a mistyped id ends in an exception that names it.
template <class Table> auto rowOf(const std::string& id) {
    if (!Table::manager().containsKey(id)) throw Exception("There is no " + id + ".");
    return Table::manager().get(id);
}

// A personal name goes first, and the first card that bears it is taken. Otherwise the name has to
// be the id of a card, and rowOf throws if it is not.
CharacterRecord heroNamed(const std::string& name) {
    for (auto& card : CharacterCardInfo::manager().values())
        if (card->personalId == name) return Battlefield::hero(card->cardId);
    return Battlefield::hero(rowOf<CharacterCardInfo>(name)->cardId);
}

// As the first wave of that monster has it: wolves dash, and toads spit.
List<std::string> movementOf(const std::string& monsterId) {
    // The first match in the order of the stages decides. A monster that is in no wave gets an
    // empty list.
    for (auto& stage : StageInfo::manager().values())
        for (auto& wave : stage->waveInfos)
            if (wave.enemy == monsterId) return {wave.movement.begin(), wave.movement.end()};
    return {};
}

// Calls its function in every frame.
struct Referee : SceneComponent {
    Callback<> everyFrame;
    void onFrame() override { everyFrame(); }
};

// A battlefield with one hero and a horde that is kept at its number. The constructor sets the
// scene, and from then on the Referee calls keepGoing in each frame until the arena is destroyed.
class Arena {
public:
    Arena(const ToolOptions& options, const std::string& hero)
        : _options(options),
          _field({.lead = heroNamed(hero)}),
          _foes{.id = rowOf<MonsterInfo>(options.text("--monster"))->monsterId,
                .health = options.number<int>("--health"),
                .movement = movementOf(options.text("--monster"))} {
        // The order matters: the weapon has to be there before arm can set its level. The Referee
        // comes last, so keepGoing does not run during the short pass here, before the hero is
        // armed and the foes are placed.
        _field.layGround();
        Battlefield::pass(0.1f);  // hands out his weapon
        arm();
        _horde.surround(_foes, options.number<int>("--count"), 3, 9);
        if (options.has("--boss")) summon(options.text("--boss"));
        if (options.has("--pickups")) layOutPickups();
        _object->add<Referee>().everyFrame = {this, &Arena::keepGoing};
    }
    // Takes the Referee along, whose callback points to this arena. If it stayed, the next frame
    // would call into an arena that is gone, for instance when saveAllHeroes goes on to its next
    // hero.
    ~Arena() { destroy(_object); }

private:
    void arm() {
        constexpr int FINAL_FORM = 6;
        // A skill takes the place of the weapon, so --level has no effect then and the ultimate is
        // not charged here.
        if (_options.has("--skill")) return simulate(SkillLevelPair(_options.text("--skill")));
        int level = _options.number<int>("--level");
        // Levels below 6 are used as they are; 6 and all above it become EVO_LEVEL.
        Battlefield::setWeaponLevel(_field.lead().entity, level >= FINAL_FORM ? EVO_LEVEL : level);
        // A full charge lets the first request from keepGoing succeed. Without --ultimate no
        // request is sent.
        ultimate().setUltCharge(ultimate().maxUltCharge);
    }

    void simulate(const SkillLevelPair& skill) {
        _simulator = _object->add<DebugSkillDeploySimulator>();
        // The skill goes into slot 0, which is the slot whose numbers are changed next.
        _simulator->setSkillInfo(rowOf<AttackSkillInfo>(skill.id)->getLevelInfo(skill.level), 0);
        MainDebugSkillDeployer& deployer = *_simulator->weaponSkillSlots[0];
        // With a probability of 1 no cast is left to chance, neither of the skill nor of the
        // deployers beneath it.
        deployer.numbers.castProbability = 1;
        for (auto& sub : deployer.debugSubDeployers()) sub->numbers.castProbability = 1;
        // What only others cast has no pace of its own.
        if (deployer.numbers.castFrequency <= 0) deployer.numbers.castFrequency = 2;
        _simulator->init(_field.lead());
    }

    void summon(const std::string& id) {
        // A boss has a health of its own, as --health is meant for the crowd. He stands 5 above
        // the middle of the field.
        _horde.spawn({.id = rowOf<MonsterInfo>(id)->monsterId, .health = 20000, .isBoss = true}, {0, 5});
    }

    static void layOutPickups() {
        constexpr int IN_A_ROW = 7;
        int place = 0;
        for (auto& row : PickupsInfo::manager().values()) {
            // Rows of seven are centred on x = 0, from -4.2 to 4.2, and each is 2 below the last.
            // The eighth pickup, at place 7, begins the second row at (-4.2, 3.5). The divisions
            // are between whole numbers, before the change to float.
            Vec2 at{1.4f * float(place % IN_A_ROW - IN_A_ROW / 2), 5.5f - 2 * float(place / IN_A_ROW)};
            DropItemFactory::instance().createDropItem(row->pickupId, *row)->transform().setAt(at);
            ++place;
        }
    }

    void keepGoing() {
        constexpr float OUT_OF_VIEW = 11;
        // Fills up what has fallen: with --count 60 and 52 left, eight more come, between 11 and
        // 12 away, so that they walk into the picture instead of popping up in it.
        _horde.surround(_foes, _options.number<int>("--count") - _horde.count(), OUT_OF_VIEW,
                        OUT_OF_VIEW + 1);
        // The simulator is driven from here, with the time of the dungeon.
        if (_simulator) _simulator->simulateSkillBehaviour(DungeonTime::deltaTime());
        // The request goes out in every frame, whether or not the charge is full.
        if (_options.has("--ultimate"))
            DungeonEventSystem::instance()->dispatchCharacterEntityEvent(
                CharacterEntityEvent::Key::CastUltimateRequest);
    }

    CharacterUltimateComponentData& ultimate() const {
        return _field.lead().entity.getRef<CharacterUltimateComponentData>();
    }

    // Only a reference, so the options have to outlive the arena.
    const ToolOptions& _options;
    // Has to be declared before the horde, which is built from it; members are made in the order
    // of their declaration.
    Battlefield _field;
    Horde _horde{_field};
    Horde::Kind _foes;
    Ref<SceneObject> _object = runtime::createObject("arena");
    Ref<DebugSkillDeploySimulator> _simulator;
};

constexpr int WIDTH = 450, HEIGHT = 800, GAP = 6;  // of the pictures in a strip

void saveStrip(const ToolOptions& options) {
    // At least one picture, also for 0 or less.
    int count = std::max(options.number<int>("--pictures"), 1);
    Screen::openHidden(WIDTH, HEIGHT);
    Arena arena(options, options.text("--hero"));
    // There is a gap between pictures but none after the last: four make 4 * 456 - 6 = 1818
    // pixels.
    Pixels strip(count * (WIDTH + GAP) - GAP, HEIGHT);
    for (int i = 0; i < count; ++i) {
        // Time passes before each picture, so the first one already shows the fight after one
        // interval.
        Battlefield::pass(options.number<float>("--every"));
        strip.copyFrom(Screen::picture(), i * (WIDTH + GAP), 0);
    }
    strip.savePng(options.text("--strip"));
}

void saveAllHeroes(const ToolOptions& options) {
    constexpr int IN_A_ROW = 5;
    // Rounds up, so 12 cards make (12 + 4) / 5 = 3 rows.
    int rows = (int(CharacterCardInfo::manager().count()) + IN_A_ROW - 1) / IN_A_ROW;
    Screen::openHidden(WIDTH, HEIGHT);
    Pixels sheet(IN_A_ROW * (WIDTH + GAP) - GAP, rows * (HEIGHT + GAP) - GAP);
    int place = 0;
    for (auto& card : CharacterCardInfo::manager().values()) {
        // Each arena ends with its turn of the loop, so there is never more than one. Each hero
        // gets a single picture, taken after one interval; --pictures does not count here.
        Arena arena(options, card->cardId);
        Battlefield::pass(options.number<float>("--every"));
        sheet.copyFrom(Screen::picture(), place % IN_A_ROW * (WIDTH + GAP),
                       place / IN_A_ROW * (HEIGHT + GAP));
        ++place;
    }
    sheet.savePng(options.text("--strip"));
}

void openWindow(const ToolOptions& options) {
    Screen::openWindow("Arena");
    // Sound is opened only for the window; the strips are made without it.
    runtime::Audio::open();
    Battlefield::loadSounds();
    Arena arena(options, options.text("--hero"));
    Runtime::run();
    runtime::Audio::close();
}

void show(const ToolOptions& options) {
    // Comes first, as everything after it looks up rows in the game's tables.
    Battlefield::loadGame();
    if (!options.has("--strip"))
        openWindow(options);
    else if (options.text("--hero") == "all")
        saveAllHeroes(options);
    else
        saveStrip(options);
    Screen::close();
}

}

int main(int count, char** words) {
    return runTool("A hero and his foes on an open field.", OPTIONS, {words, words + count}, show);
}
