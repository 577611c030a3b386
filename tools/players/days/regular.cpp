/*
 * Plays whole days of one player against the game's own services. A visit is arrive, then rounds
 * of prepare and play, then leave, which sets the clock for the next one. The stage is chosen by
 * the team's attack, now and at the last defeat, and by the number of stages won, which serves as
 * the index of the next one. Days without progress and things already reported are remembered
 * between days.
 */
#include "players/days/regular.h"

#include "mainbase/adventure/adventureservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/team/playerteamservice.h"
#include "players/days/chores.h"
#include "players/days/training.h"
#include "runtime/time/clock.h"

namespace Tavik {

constexpr int NOON = 12, EVENING = 21;  // when he comes
constexpr int STEPS_BACK = 4, DAYS_OF_PATIENCE = 3;
constexpr float WORTH_ANOTHER_TRY = 1.01f;

List<std::string> allStages() {
    List<std::string> stages;
    for (auto& chapter : ChapterInfo::manager().values())
        for (auto& stage : chapter->stages) stages.push_back(stage.stageId);
    return stages;
}

int stagesWon() {
    return int(std::ranges::count_if(allStages(), [](auto& stageId) {
        // A stage without a record counts as not won.
        auto record = MainBaseServices::adventure().getStageRecord(stageId);
        return record && record->hasCleared();
    }));
}

Regular::Day Regular::playDay() {
    Day day;
    auto stages = allStages();
    int wonBefore = stagesWon();
    float attackToTryAgain = 0;
    for (int visit = 0; visit < VISITS; ++visit) {
        arrive();
        for (int run = 0; run < RUNS_OF_A_VISIT; ++run) {
            prepare();
            float attack = MainBaseServices::playerTeam().getTeamHpAndAtk().attack;
            bool goesOn = attack >= attackToTryAgain;
            // With 7 stages won he tries index 7, the eighth. If he loses there with attack 500,
            // he needs 505 to go on, and until then plays index 3. The clamp holds him at the
            // first stage early on, and at the last when all are won.
            int next = stagesWon() - (goesOn ? 0 : STEPS_BACK);
            _player.takesSecondLife = goesOn && _daysAtAWall >= DAYS_OF_PATIENCE && stagesWon() == wonBefore;
            if (play(stages[std::clamp(next, 0, int(stages.size()) - 1)])) continue;
            ++day.defeats;
            attackToTryAgain = attack * WORTH_ANOTHER_TRY;
        }
        leave();
    }
    day.stagesWon = stagesWon();
    day.daysAtAWall = _daysAtAWall = day.stagesWon > wonBefore ? 0 : _daysAtAWall + 1;
    day.news = takeNews();
    return day;
}

void Regular::arrive() {
    MainBaseServices::getService<DailyLoginService>().doPlayerLogin();
    _game.pass(1);
    _game.closePopups();
    Chores::collectPatrols(_game, RUNS_OF_A_VISIT * GameConfig::Energy::STAMINA_OF_A_RUN);
}

void Regular::prepare() {
    Chores::claimMissions();
    Chores::shop(_game);
    Chores::draw(_game);
    Training::promoteHeroes(_topGrade);
    Training::fillTeam();
    Training::mergeAndWearGear();
    Training::buyLevelsAndTalents();
}

bool Regular::play(const std::string& stageId) { return _player.play(stageId).result.isVictory; }

void Regular::leave() {
    prepare();
    // prepare claims before it spends, so missions that its spending completes are claimed here.
    Chores::claimMissions();
    auto now = DeviceClock::utcNow();
    auto evening = now.date() + TimeSpan::fromHours(EVENING);
    // Leaving at 12:20 leads to 21:00 the same day, leaving at 21:15 to 36 hours after midnight,
    // the next noon.
    _game.setClock(now < evening ? evening : now.date() + TimeSpan::fromHours(24 + NOON));
}

List<std::string> Regular::takeNews() {
    List<std::string> news;
    auto note = [&](const std::string& what) {
        // The constructor has called this once, so what he starts with is no news.
        if (_known.insert(what).second) news.push_back(what);
    };
    auto stages = allStages();
    for (int stage = 0; stage < stagesWon(); ++stage) note(stages[stage]);
    for (auto& hero : MainBaseServices::dormitory().getAllDormmates())
        note(formatText("{0} {1}", hero.getPersonalId(), hero.grade));
    for (auto& piece : MainBaseServices::playerTeam().teamGears())
        if (piece.isValid()) note(formatText("{0} {1}", piece.gearId, piece.grade));
    note(formatText("{0} places", MainBaseServices::playerTeam().getTeamSlotUnlockCount()));
    return news;
}

}
