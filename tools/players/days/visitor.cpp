/*
 * Plays days of a person whose decisions partly hang on dice, so that a seed stands for one
 * visitor. A visit collects what has gathered, makes runs with a round of spending before each,
 * spends once more and moves on to the next visit. Defeats since the last new stage lower the wish
 * to try it again, and every run is kept in the day's record.
 */
#include "players/days/visitor.h"

#include "mainbase/energy/energyservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "players/days/chores.h"
#include "players/days/training.h"
#include "players/peaks.h"

namespace Tavik {

// One seed feeds two sources: with 7, the AutoPlayer gets 7 and the dice for choosing stages 1007.
Visitor::Visitor(Game& game, AutoPlayer::Style style, unsigned seed)
    : _game(game),
      _style(style),
      _player(game, style, seed),
      _habits{.isBeginner = style == AutoPlayer::Style::beginner},
      _dice(seed + 1000) {
    _player.secondLives = AutoPlayer::SecondLives::all;
    _player.framesAtOnce = 2;
    _player.paysStamina = true;
    takeNews();
}

Visitor::Day Visitor::playDay() {
    Day day;
    int wonBefore = stagesWon();
    _defeatsToday = 0;
    for (int visit = 0; visit < VISITS; ++visit) {
        arrive();
        // The long visit happens once in the life of the object, not once a day. A lack of stamina
        // ends the runs of any visit early.
        int runs = std::exchange(_isFirstVisit, false) ? RUNS_OF_THE_FIRST : RUNS_OF_A_VISIT;
        while (runs-- > 0 && tryToPlay(day)) continue;
        prepare();
        Chores::comeBackLater(_game);
    }
    day.stagesWon = stagesWon();
    // Counts all lost runs of the day, while _defeatsToday starts again after a new stage: two
    // defeats and then a win there leave 2 here and 0 in the other.
    day.defeats = int(std::ranges::count(day.runs, false, &Run::isWon));
    day.daysAtAWall = _daysAtAWall = day.stagesWon > wonBefore ? 0 : _daysAtAWall + 1;
    day.news = takeNews();
    return day;
}

void Visitor::arrive() {
    constexpr int NO_QUICK_PATROLS = 10'000;  // a beginner has not found them yet
    MainBaseServices::getService<DailyLoginService>().doPlayerLogin();
    _game.pass(1);
    _game.closePopups();
    Chores::collectPatrols(_game, _habits.isBeginner
                                      ? NO_QUICK_PATROLS
                                      : RUNS_OF_A_VISIT * GameConfig::Energy::STAMINA_OF_A_RUN);
}

void Visitor::prepare() {
    Chores::claimMissions();
    Chores::shop(_game, Chores::Purse::closed);
    Chores::draw(_game, _habits.isBeginner ? Chores::Patience::draws : Chores::Patience::saves);
    // The practised spend like Regular, and return before the habits of the others.
    if (_style == AutoPlayer::Style::practised) {
        Training::promoteHeroes(Peak::ofHeroes().grade);
        Training::fillTeam();
        Training::mergeAndWearGear();
        return Training::buyLevelsAndTalents();
    }
    _habits.mergeHeroes();
    _habits.pickTeam();
    _habits.wearGear();
    _habits.spend();
}

// The more often he has lost it, the sooner he leaves a stage alone for a while.
bool Visitor::tryToPlay(Day& day) {
    constexpr float WISH_TO_TRY_AGAIN[] = {1, 0.6f, 0.3f, 0};
    prepare();
    auto stages = allStages();
    Run run{.stage = std::min(stagesWon(), int(stages.size()) - 1)};
    // The first try is certain, as random() stays below 1. After three defeats the wish is 0, so
    // the next stage has to wait for another day.
    run.isNext = random() < WISH_TO_TRY_AGAIN[std::min(_defeatsToday, 3)];
    // Goes back one to three stages: from index 7 to 6, 5 or 4, and never below 0.
    if (!run.isNext) run.stage = std::max(run.stage - 1 - int(random() * 3), 0);
    if (MainBaseServices::energy().getEnergy(EnergyService::STAMINA) < GameConfig::Energy::STAMINA_OF_A_RUN)
        return false;
    // True once for each newly reached stage, so a repeated try does not call beforeNewStage
    // again.
    if (run.stage > _newestStage) {
        _newestStage = run.stage;
        if (beforeNewStage) beforeNewStage(run.stage);
    }
    run.report = _player.play(stages[run.stage]);
    run.isWon = run.report.result.isVictory;
    if (!run.isWon)
        ++_defeatsToday;
    else if (run.isNext)
        _defeatsToday = 0;
    day.runs.push_back(std::move(run));
    return true;
}

List<std::string> Visitor::takeNews() {
    List<std::string> news;
    auto note = [&](const std::string& what) {
        if (_known.insert(what).second) news.push_back(what);
    };
    auto& team = MainBaseServices::playerTeam();
    for (auto& hero : MainBaseServices::dormitory().getAllDormmates()) {
        note(hero.getPersonalId());
        // Grades carry no name here, so "grade 40" is news only for the first hero in the team who
        // reaches it.
        if (hero.inTeam()) note(formatText("grade {0}", hero.grade));
    }
    for (auto& piece : team.teamGears())
        if (piece.isValid()) note(formatText("gear {0}", piece.grade));
    note(formatText("{0} places", team.getTeamSlotUnlockCount()));
    return news;
}

}
