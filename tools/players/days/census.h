#pragma once
// How people fare in this game: many of them play for weeks, each in a process of his own, and a table tells
// what they met, beside what is aimed for.
//
//   Census census({.seeds = 2});
//   census.playRoad();
//   census.print();
#include "players/autoplayer.h"

namespace Tavik {

// What a run of one of them was like. Plain, as it travels between processes.
struct RunNote {
    int day, stage;  // from 1 on; from 0 on
    bool isNext, isWon, isNewsDay;
    int choices, falls;
    float seconds, bossSeconds, emptySeconds, foes, foesBeforeBoss, longestWithoutChoice, firstLevelUp;
};

class Census {
public:
    struct Plan {
        std::vector<AutoPlayer::Style> styles = {AutoPlayer::Style::beginner, AutoPlayer::Style::average,
                                                 AutoPlayer::Style::practised};
        int seeds = 1, days = 56, processes = 3;
        std::string saveFolder = {};  // for the save of each before his first try at each stage
    };
    explicit Census(Plan plan) : _plan(std::move(plan)) {}

    void playRoad();
    void print() const;

private:
    struct Diary {
        AutoPlayer::Style style;
        int seed;
        std::vector<RunNote> runs;

        int triesFor(int stage) const;
        bool hasWon(int stage) const;
    };
    void printChapters() const;
    void printPeople() const;

    Plan _plan;
    std::vector<Diary> _diaries;
};

// Plays the days of one person; `tell` hears of each.
std::vector<RunNote> playWeeks(AutoPlayer::Style style, int seed, int days,
                               const std::string& saveFolder = {});

}
