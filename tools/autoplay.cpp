// Plays real battles without a window, and tells how they went. It fails when a run logs an error, stands
// still or ends without a result.
//
//   cmake --preset play && cmake --build build/play --target autoplay
//   build/play/autoplay --stage stage_8 --full-team --attack 220 --runs 10
//   build/play/autoplay --style random --runs 500
//   build/play/autoplay --days 56
//   build/play/autoplay --grades
//   build/play/autoplay --people 2 --contests      how people fare: see assets/tables/README.md
//   build/play/autoplay --contests --runs 20       only heroes, supplies and cards beside each other
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "data/battle/stages/chapterinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"
#include "players/battle/contest.h"
#include "players/days/census.h"
#include "players/days/visitor.h"
#include "players/riches.h"
#include "players/tooloptions.h"
#include "runtime/random.h"
#include "runtime/store/preferences.h"

using namespace Tavik;

namespace {

const ToolOption OPTIONS[] = {
    {"--stage", "", "its id; without one, all stages in turn"},
    {"--runs", "10", "how many, all in one game"},
    {"--seed", "1", "of the game's luck, and of the player's whims"},
    {"--style", "careful", "or idle, or random; or a person: beginner, average, practised"},
    {"--lead", "", "the card of the leader"},
    {"--supply", "", "the team has it from the start, at its last level"},
    {"--save", "", "plays with a save that --saves has kept"},
    {"--pictures", "", "a folder for a picture every few seconds"},
    {"--every", "5", "the seconds between pictures"},
    {"--attack", "0", "the heroes are raised until their cards show so much"},
    {"--full-team", "", "all heroes go, not only the first three", true},
    {"--days", "", "in place of all that: a new player who pays nothing plays four runs on so many days"},
    {"--top-grade", "", "on these days he promotes nobody above it"},
    {"--grades", "", "in place of all that: how far each grade gets a full team without gear or talents",
     true},
    {"--people", "",
     "in place of all that: so many beginners, average and practised players for --days, and a table"},
    {"--contests", "", "with it, or in its place: leaders, supplies and cards beside each other", true},
    {"--saves", "", "with --people: a folder for a save before the first try at each stage"},
    {"--processes", "3", "how many games at once"},
};

// With a known --stage one id is left over. An unknown id leaves none and throws, so whoever gets
// the list may divide by its size, as playRuns does when it goes round the stages.
List<std::string> stagesToPlay(const ToolOptions& options) {
    auto stages = allStages();
    if (options.has("--stage"))
        ListExtension::removeWhere(stages, [&](auto& stageId) { return stageId != options.text("--stage"); });
    if (stages.empty()) throw Exception("There is no such stage.");
    return stages;
}

// Goes by the names of the enum, persons included. The callers ask AutoPlayer::isPerson which kind
// they got.
AutoPlayer::Style styleOf(const ToolOptions& options) {
    auto style = runtime::enumParse<AutoPlayer::Style>(options.text("--style"));
    if (!style) throw Exception("There is no such style.");
    return *style;
}

// A copy: what is played is not kept.
struct BorrowedSave {
    explicit BorrowedSave(const std::string& file) {
        // Without a file nothing is copied or opened, but the destructor still runs in full;
        // removing a file that does not exist only returns false.
        if (file.empty()) return;
        std::filesystem::copy_file(file, copy);
        runtime::Preferences::get().open(copy);
    }
    ~BorrowedSave() {
        // The flush comes while the copy still exists, before both files are removed.
        runtime::Preferences::get().flush();
        std::filesystem::remove(copy);
        // The += changes the path itself, so this must be the second removal: first autoplay_4711
        // goes, then autoplay_4711.safe.
        std::filesystem::remove(copy += ".safe");
    }
    std::filesystem::path copy =
        std::filesystem::temp_directory_path() / formatText("autoplay_{0}", ::getpid());
};

// Plays the runs one after another in a single Game, a line for each and a sum at the end. The
// same seed feeds the player's whims and, once the game has started, the game's luck.
void playRuns(const ToolOptions& options) {
    auto seed = options.number<unsigned>("--seed");
    int runs = options.number<int>("--runs");
    BorrowedSave save(options.text("--save"));
    Game game;
    AutoPlayer player(game, styleOf(options), seed);
    player.firstSupply = options.text("--supply");
    player.pictureFolder = options.text("--pictures");
    player.secondsBetweenPictures = options.number<float>("--every");
    game.log.allow("that has been unlocked");  // the stages are played out of their order
    game.start();
    // Seeded after the start, so that whatever the start draws cannot shift the luck of the runs.
    runtime::Random::seed(seed);
    if (options.has("--full-team")) Riches::fullTeam();
    if (options.has("--lead")) Riches::leader(options.text("--lead"));
    // Comes last because it raises the team that the lines before have put together.
    AutoPlayer::trainTeam(options.number<float>("--attack"));
    auto stages = stagesToPlay(options);

    int wins = 0;
    unsigned kills = 0;
    float seconds = 0;
    for (int run = 0; run < runs; ++run) {
        // Goes round the stages: with 20 of them, run 21 is at the first again. The three names
        // are bound by position, so they depend on the order of the fields in what play returns.
        auto [result, firstLevelUp, chronicle] = player.play(stages[std::size_t(run) % stages.size()]);
        // A run without a level-up shows 0 s for the first. The megabytes are what malloc has
        // handed out in the whole process, so growth from run to run shows memory that is kept.
        std::printf(
            "%3d  %-8s %-4s %4.0f s, bosses %3.0f s  %3.0f foes, %3.0f before the last  level %2d  %4u kills "
            " "
            "first level-up at %2.0f s, longest wait %3.0f s  %5.1f MB in use\n",
            run + 1, result.stageId.c_str(), result.isVictory ? "won" : "lost", result.survivedTime,
            chronicle.bossSeconds, chronicle.foes(), chronicle.foesBeforeBoss, result.dungeonCharacterLevel,
            result.killCounter, firstLevelUp.value_or(0), chronicle.longestWithoutChoice,
            double(mallinfo2().uordblks) / 1e6);
        // Prints the entries 0, 15, 30 and so on. The counter has already moved on when the text
        // is chosen, so 1 means the first entry, which gets the heading. A run of 40 entries shows
        // three numbers.
        for (std::size_t second = 0; auto foes : chronicle.foesEachSecond)
            if (second++ % 15 == 0) std::printf("%s%d", second == 1 ? "     foes every 15 s: " : " ", foes);
        std::puts("");
        std::fflush(stdout);
        wins += result.isVictory;
        kills += result.killCounter;
        seconds += result.survivedTime;
    }
    std::printf("%d of %d won, %.0f s, %u kills\n", wins, runs, seconds, kills);
}

// Works for any kind of player, since it knows only a function that plays one day and reports it.
// It ends after --days, or sooner when all stages are won. Account, leader and wallet are read
// from the running game after each day.
void tellDays(const ToolOptions& options, const std::function<Regular::Day()>& playDay) {
    // Counts on chapters of equal length: 20 stages in 4 chapters would make 5 each.
    int stageCount = int(allStages().size()), perChapter = stageCount / ChapterInfo::manager().count();
    // One entry for each finished chapter. With 5 stages to a chapter, a day 9 that leads from 4
    // stages to 11 enters 9 twice, as 11 / 5 is 2.
    List<std::string> chapterDays;
    int won = 0, defeats = 0, longestWall = 0;
    for (int number = 1; number <= options.number<int>("--days") && won < stageCount; ++number) {
        auto day = playDay();
        longestWall = std::max(longestWall, day.daysAtAWall);
        // The stages are a total and replace the old number; the defeats are those of the day and
        // are added up.
        won = day.stagesWon;
        defeats += day.defeats;
        while (std::ssize(chapterDays) < won / perChapter) chapterDays.push_back(toText(number));

        auto leader = MainBaseServices::playerTeam().getMainCharacter();
        auto& wallet = MainBaseServices::wallet();
        std::printf(
            "day %2d  %2d stages  %d lost  account %2d  leader %3d at grade %d  %7lld gold  %7lld essence  "
            "%s\n",
            number, won, day.defeats, MainBaseServices::playerProgress().playerLevel(), leader.level,
            leader.grade, static_cast<long long>(wallet.getTotalGoldCurrency()),
            static_cast<long long>(wallet.getTotalEssence()), joinText(day.news, ", ").c_str());
        std::fflush(stdout);
    }
    std::printf("%d of %d stages, %d runs lost, at most %d days in a row without a new stage\n", won,
                stageCount, defeats, longestWall);
    std::printf("The chapters fell on the days %s\n", joinText(chapterDays, ", ").c_str());
}

// A person is played by Visitor, which also gets the seed for itself. All other styles, idle and
// random too, end up with the same Regular, and only there does --top-grade count.
void playDays(const ToolOptions& options) {
    auto seed = options.number<unsigned>("--seed");
    Game game;
    game.start();
    runtime::Random::seed(seed);
    if (AutoPlayer::isPerson(styleOf(options))) {
        Visitor person(game, styleOf(options), seed);
        return tellDays(options, [&] { return person.playDay(); });
    }
    Regular player(game,
                   options.has("--top-grade") ? options.number<int>("--top-grade") : Peak::ofHeroes().grade);
    tellDays(options, [&] { return player.playDay(); });
}

// The team goes from stage to stage, and gets the next grade when it has lost one three times in a row.
void climbGrades(const ToolOptions& options) {
    constexpr int TRIES = 3;
    Game game;
    AutoPlayer player(game, AutoPlayer::Style::careful);
    game.start();
    runtime::Random::seed(options.number<unsigned>("--seed"));
    // Stops at the first victory, so a stage costs between one and three battles. False means
    // three defeats in a row.
    auto wins = [&](const std::string& stageId) {
        for (int i = 0; i < TRIES; ++i)
            if (player.play(stageId).result.isVictory) return true;
        return false;
    };

    auto stages = allStages();
    // Lives outside the loop over the grades: each grade begins at the stage where the last one
    // failed, and stages once won are not played again. When all are won, the remaining grades are
    // printed without a battle.
    std::size_t won = 0;
    // The grades are taken from the first hero in the table and used for the whole team.
    for (auto& step : CharacterGradeConfigInfo::manager().values()[0]->upgradeTable) {
        // The team gets the highest level its grade allows, so that the grade is what limits it.
        Riches::fullTeam(CharacterCardUtil::getGradeLevelMaxCap(step.grade), step.grade);
        while (won < stages.size() && wins(stages[won])) ++won;
        auto leader = MainBaseServices::playerTeam().getMainCharacter();
        std::printf("grade %d  level %3d  attack %4.0f  %2zu stages\n", leader.grade, leader.level,
                    leader.getCharacterHpAndAtk().second, won);
        std::fflush(stdout);
    }
}

// The stages on which heroes and supplies are compared, and the attack to begin with.
const std::pair<const char*, float> CONTESTS[] = {{"stage_5", 55}, {"stage_12", 300}};

// Takes its stages and attack from CONTESTS, so --stage and --attack have no effect here. Both
// contests start from the same seed.
void playContests(const ToolOptions& options) {
    for (auto [stage, attack] : CONTESTS) {
        Contest contest({.stage = stage,
                         .attack = attack,
                         .runs = options.number<int>("--runs"),
                         .processes = options.number<int>("--processes"),
                         .seed = options.number<unsigned>("--seed")});
        contest.compareLeaders();
        contest.compareSupplies();
        contest.compareTastes();
    }
}

void playPeople(const ToolOptions& options) {
    Census::Plan plan{.seeds = options.number<int>("--people"),
                      .days = options.has("--days") ? options.number<int>("--days") : 56,
                      .processes = options.number<int>("--processes"),
                      .saveFolder = options.text("--saves")};
    // Only a person narrows the plan to one style. The default, careful, is none, and leaves the
    // styles of the plan as they are.
    if (AutoPlayer::isPerson(styleOf(options))) plan.styles = {styleOf(options)};
    Census census(plan);
    census.playRoad();
    census.print();
}

// The order decides when options meet. --people and --contests may go together and end the matter,
// so --days beside --people is only its length and does not reach playDays. Without them --days
// goes before --grades, and single runs are what is left.
void play(const ToolOptions& options) {
    if (options.has("--people")) playPeople(options);
    if (options.has("--contests")) playContests(options);
    if (options.has("--people") || options.has("--contests")) return;
    if (options.has("--days")) return playDays(options);
    if (options.has("--grades")) return climbGrades(options);
    playRuns(options);
}

}

int main(int count, char** words) {
    return runTool("Plays battles without a window.", OPTIONS, {words, words + count}, play);
}
