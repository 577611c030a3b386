#pragma once
// Plays runs of the real game, through the stick, the keys and the screens, and as fast as the machine can.
//
//   game.start();
//   AutoPlayer player(game, AutoPlayer::Style::careful);
//   EXPECT_TRUE(player.play("stage_1").result.isVictory);
//
// It throws a DriverError when a run logs an error, stands still for twenty seconds or ends without a result.
// A boss fight stands still while neither side is hurt.
#include <random>

#include "mainbase/adventure/dungeonresult.h"
#include "players/battle/runner.h"

namespace Tavik {

class AutoPlayer {
public:
    MEMBER_ENUM(Style, std::int32_t,
                careful,  // keeps its distance, collects, and picks sensibly
                idle,     // stands where it is, and takes the first card
                random,   // steers and presses anything, in any frame
    );
    struct Report {
        DungeonResult result;
        std::optional<float> firstLevelUp;  // in seconds of the stage
    };

    AutoPlayer(Game& game, Style style, unsigned seed = 1) : _game(game), _style(style), _dice(seed) {}

    // Raises each hero of the team by levels and then by grades, until his card shows so much attack.
    static void trainTeam(float attack);

    bool paysStamina = false;      // for each run; else they are free
    bool takesSecondLife = false;  // once, for a token; else a fall ends the run
    int framesAtOnce = 1;          // with more the game runs as on a slow machine, and a run costs less

    Report play(const std::string& stageId);      // from the home page and back to it
    Report playToTheEnd();                        // of a run that has begun, until he has left its result
    bool playUntilShown(std::string_view panel);  // of a run that has begun; false when it ends before
    void playFrame();                             // of a run that has begun; a tap takes a few

private:
    // While none of it changes, the run is at rest.
    struct Progress {
        float clock = 0, healthOfLead = 0, healthOfBosses = 0;
        bool operator==(const Progress&) const = default;
    };

    void playUntil(const std::function<bool()>& isDone);
    Progress progress() const;
    bool isInBattle() const;
    bool isFighting() const;
    bool isChoosing() const;
    void steerCarefully();
    void goToTheBoss();
    void answerScreens();
    int chooseCard();
    void actAtRandom();
    bool tryToTap(std::string_view panel, std::string_view path);
    bool oneIn(int chances) { return _dice() % unsigned(chances) == 0; }

    Game& _game;
    Runner _run{_game};
    Style _style;
    std::mt19937 _dice;  // its own, so that it leaves the game's luck alone
    Vec2 _way;
    int _frames = 0, _framesAtRest = 0;
    Report _report;
};

}
