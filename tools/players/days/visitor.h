#pragma once
// A person who pays nothing and comes twice a day, for two runs each time, and on the first evening for as
// many as his stamina allows. He claims what blinks, and spends without a plan. After a defeat he tries
// again, or plays an earlier stage.
//
//   game.start();
//   Visitor visitor(game, AutoPlayer::Style::average, seed);
//   Visitor::Day first = visitor.playDay();
#include <set>

#include "players/days/habits.h"
#include "players/days/regular.h"

namespace Tavik {

class Visitor {
public:
    struct Run {
        int stage = 0;  // from 0 on, in the order of the road
        bool isNext = false, isWon = false;
        AutoPlayer::Report report{};
    };
    struct Day : Regular::Day {  // news are fewer: "wren", "grade 40", "gear 20", "4 places"
        List<Run> runs;
    };
    static constexpr int VISITS = 2, RUNS_OF_A_VISIT = 2, RUNS_OF_THE_FIRST = 6;

    Visitor(Game& game, AutoPlayer::Style style, unsigned seed);
    std::function<void(int stage)> beforeNewStage;  // at his first try, when he has prepared himself
    Day playDay();

private:
    void arrive();
    void prepare();
    bool tryToPlay(Day& day);
    List<std::string> takeNews();
    float random() { return std::uniform_real_distribution<float>(0, 1)(_dice); }

    Game& _game;
    AutoPlayer::Style _style;
    AutoPlayer _player;
    Habits _habits;
    std::mt19937 _dice;
    int _defeatsToday = 0;  // since the last new stage
    int _newestStage = -1, _daysAtAWall = 0;
    bool _isFirstVisit = true;
    std::set<std::string> _known;
};

}
