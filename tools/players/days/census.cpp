#include "players/days/census.h"

#include <cstdio>
#include <numeric>
#include <set>

#include "mainbase/save/playerdatagateway.h"
#include "players/days/regular.h"
#include "players/days/visitor.h"
#include "players/processes.h"
#include "runtime/random.h"
#include "runtime/store/preferences.h"

namespace Tavik {

namespace {

constexpr int STAGES_OF_A_CHAPTER = 3, CHAPTERS = 20, STAGES = CHAPTERS * STAGES_OF_A_CHAPTER;

RunNote noteOf(const Visitor::Run& run, int day, bool isNewsDay) {
    auto& tale = run.report.chronicle;
    return {.day = day,
            .stage = run.stage,
            .isNext = run.isNext,
            .isWon = run.isWon,
            .isNewsDay = isNewsDay,
            .choices = tale.choices,
            .falls = tale.secondLives + (run.isWon ? 0 : 1),
            .seconds = tale.seconds,
            .bossSeconds = tale.bossSeconds,
            .emptySeconds = tale.emptySeconds,
            .foes = tale.foes(),
            .foesBeforeBoss = tale.foesBeforeBoss,
            .longestWithoutChoice = tale.longestWithoutChoice,
            .firstLevelUp = run.report.firstLevelUp.value_or(tale.seconds)};
}

// One figure of many runs.
struct Figures {
    std::vector<float> all;
    void add(float figure) { all.push_back(figure); }
    float sum() const { return std::accumulate(all.begin(), all.end(), 0.0f); }
    float mean() const { return all.empty() ? 0 : sum() / float(all.size()); }
    float most() const { return all.empty() ? 0 : std::ranges::max(all); }
};

}

std::vector<RunNote> playWeeks(AutoPlayer::Style style, int seed, int days, const std::string& saveFolder) {
    std::string name = formatText("{0}/{1}_{2}", saveFolder, style, seed);
    auto& preferences = runtime::Preferences::get();
    if (!saveFolder.empty()) preferences.open(name);
    Game game;
    game.start();
    runtime::Random::seed(std::uint64_t(seed));
    Visitor visitor(game, style, unsigned(seed));
    if (!saveFolder.empty())
        visitor.beforeNewStage = [&](int stage) {
            savePlayerData();
            std::filesystem::copy_file(preferences.file(), formatText("{0}_stage_{1}", name, stage + 1));
        };
    std::vector<RunNote> notes;
    for (int number = 1, won = 0; number <= days && won < STAGES; ++number) {
        auto day = visitor.playDay();
        bool isNewsDay = day.stagesWon > std::exchange(won, day.stagesWon) || !day.news.empty();
        for (auto& run : day.runs) notes.push_back(noteOf(run, number, isNewsDay));
    }
    return notes;
}

int Census::Diary::triesFor(int stage) const {
    return int(std::ranges::count_if(runs, [&](auto& run) { return run.isNext && run.stage == stage; }));
}
bool Census::Diary::hasWon(int stage) const {
    return std::ranges::any_of(runs, [&](auto& run) { return run.isWon && run.stage == stage; });
}

void Census::playRoad() {
    for (auto style : _plan.styles)
        for (int seed = 1; seed <= _plan.seeds; ++seed) _diaries.push_back({style, seed, {}});
    auto notes = notesOfProcesses<RunNote>(int(_diaries.size()), _plan.processes, [&](int i) {
        return playWeeks(_diaries[i].style, _diaries[i].seed, _plan.days, _plan.saveFolder);
    });
    for (std::size_t i = 0; i < _diaries.size(); ++i) _diaries[i].runs = notes[i];
}

void Census::print() const {
    printChapters();
    printPeople();
}

void Census::printChapters() const {
    std::printf(
        "chapter  runs  lost  tries  most  minutes  bosses  foes  before the last  under 5  first level-up"
        "  latest  without a choice\n");
    for (int chapter = 0; chapter < CHAPTERS; ++chapter) {
        Figures wins, minutes, bosses, foes, before, empty, levelUp, gap, tries;
        for (auto& diary : _diaries) {
            for (auto& run : diary.runs) {
                if (run.stage / STAGES_OF_A_CHAPTER != chapter || !run.isNext) continue;
                wins.add(run.isWon);
                minutes.add(run.seconds / 60);
                bosses.add(run.bossSeconds / std::max(run.seconds, 1.0f));
                foes.add(run.foes);
                if (run.foesBeforeBoss > 0) before.add(run.foesBeforeBoss);
                empty.add(run.emptySeconds / std::max(run.seconds - run.bossSeconds, 1.0f));
                levelUp.add(run.firstLevelUp);
                gap.add(run.longestWithoutChoice);
            }
            for (int stage = chapter * STAGES_OF_A_CHAPTER; stage < (chapter + 1) * STAGES_OF_A_CHAPTER;
                 ++stage)
                if (int count = diary.triesFor(stage)) tries.add(float(count));
        }
        if (wins.all.empty()) continue;
        std::printf(
            "%7d %5zu %4.0f%% %6.1f %5.0f %8.1f %6.0f%% %5.0f %16.0f %7.0f%% %13.0f s %5.0f s %15.0f s\n",
            chapter + 1, wins.all.size(), 100 * (1 - wins.mean()), tries.mean(), tries.most(), minutes.mean(),
            100 * bosses.mean(), foes.mean(), before.mean(), 100 * empty.mean(), levelUp.mean(),
            levelUp.most(), gap.mean());
    }
}

void Census::printPeople() const {
    std::printf(
        "\n%-12s stages  last day  first week  days without news  falls in chapters 1 and 2"
        "  tries from chapter 2 on  most tries\n",
        "");
    for (auto& diary : _diaries) {
        std::set<int> days, newsDays, won, wonInAWeek;
        Figures tries;
        int mostAt = 0, earlyFalls = 0;
        for (auto& run : diary.runs) {
            days.insert(run.day);
            if (run.isNewsDay) newsDays.insert(run.day);
            if (run.isWon) won.insert(run.stage);
            if (run.isWon && run.day <= 7) wonInAWeek.insert(run.stage);
            if (run.isNext && run.stage < 2 * STAGES_OF_A_CHAPTER) earlyFalls += run.falls;
        }
        for (int stage = 0; stage < STAGES; ++stage) {
            int count = diary.triesFor(stage);
            if (count > diary.triesFor(mostAt)) mostAt = stage;
            if (stage >= STAGES_OF_A_CHAPTER && diary.hasWon(stage)) tries.add(float(count));
        }
        std::printf("%-10s %d %6zu %9d %11zu %18zu %25d %24.1f %5d, for stage %d%s\n",
                    toText(diary.style).c_str(), diary.seed, won.size(), days.empty() ? 0 : *days.rbegin(),
                    wonInAWeek.size(), days.size() - newsDays.size(), earlyFalls, tries.mean(),
                    diary.triesFor(mostAt), mostAt + 1, diary.hasWon(mostAt) ? "" : ", not won");
    }
}

}
