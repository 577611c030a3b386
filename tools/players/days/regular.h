#pragma once
// A careful player who pays nothing and comes twice a day, for two runs each time. He tries the next stage.
// After a defeat he plays an earlier one, until his team is stronger or the day is over. Before each run he
// makes the most of what he has. His few tokens for a second life he keeps for a stage that has held him up
// for three days.
//
//   game.start();
//   Regular player(game);
//   Regular::Day first = player.playDay();
#include <set>

#include "players/autoplayer.h"
#include "players/peaks.h"

namespace Tavik {

class Regular {
public:
    struct Day {
        int stagesWon = 0;  // so far
        int defeats = 0;
        int daysAtAWall = 0;     // in a row without a new stage, this one included
        List<std::string> news;  // what he has for the first time: "stage_4", a hero or gear of a grade ..
    };
    static constexpr int VISITS = 2, RUNS_OF_A_VISIT = 2;

    // He promotes nobody above `topGrade`.
    explicit Regular(Game& game, int topGrade = Peak::ofHeroes().grade) : _game(game), _topGrade(topGrade) {
        _player.paysStamina = true;
        takeNews();
    }

    Day playDay();

    // The steps of a visit.
    void arrive();
    void prepare();
    bool play(const std::string& stageId);  // whether he wins
    void leave();                           // until the next one

private:
    List<std::string> takeNews();

    Game& _game;
    AutoPlayer _player{_game, AutoPlayer::Style::careful};
    int _topGrade, _daysAtAWall = 0;
    std::set<std::string> _known;
};

// All stages of all chapters, in their order, and how many of them are won.
List<std::string> allStages();
int stagesWon();

}
