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
#include "players/battle/chronicle.h"
#include "players/battle/person.h"

namespace Tavik {

class AutoPlayer {
public:
    MEMBER_ENUM(Style, std::int32_t,
                careful,                       // keeps its distance, collects, and picks sensibly
                idle,                          // stands where it is, and takes the first card
                random,                        // steers and presses anything, in any frame
                beginner, average, practised,  // a person of such skill, see battle/person.h
    );
    struct Report {
        DungeonResult result;
        std::optional<float> firstLevelUp;  // in seconds of the stage
        Chronicle chronicle;
    };

    AutoPlayer(Game& game, Style style, unsigned seed = 1);
    static bool isPerson(Style style) { return style >= Style::beginner; }

    // Raises each hero of the team by levels and then by grades, until his card shows so much attack.
    static void trainTeam(float attack);

    bool paysStamina = false;  // for each run; else they are free
    enum class SecondLives { none, oneForAToken, all };
    SecondLives secondLives = SecondLives::none;  // else a fall ends the run
    int framesAtOnce = 1;  // with more the game runs as on a slow machine, and a run costs less

    Person::Taste taste;      // of a person, in cards
    std::string firstSupply;  // the team has it from the start of each run, at its last level

    // For pictures of the fight, one every so many seconds.
    std::string pictureFolder;
    float secondsBetweenPictures = 5;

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

    float secondsOfStep() const { return float(framesAtOnce * Driver::FRAME); }
    void playUntil(const std::function<bool()>& isDone);
    Progress progress() const;
    bool isInBattle() const;
    bool isFighting() const;
    bool isChoosing() const;
    void steerCarefully();
    void steerAsAPerson();
    void goToTheBoss();
    bool tryToLiveOn();
    void answerScreens();
    int chooseCard();
    void takeNotes();
    void actAtRandom();
    bool tryToTap(std::string_view panel, std::string_view path);
    bool oneIn(int chances) { return _dice() % unsigned(chances) == 0; }

    Game& _game;
    Runner _run{_game};
    Style _style;
    std::mt19937 _dice;  // its own, so that it leaves the game's luck alone
    std::optional<Person> _person;
    Vec2 _way;
    int _frames = 0, _framesAtRest = 0, _pictures = 0;
    bool _isChoosing = false;
    float _untilPicture = 0;
    Report _report;
};

}
