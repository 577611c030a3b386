/*
 * Measures what one change does to the share of runs that are won. The constructor first plays a
 * ladder of attacks to find the one that wins about half. The compare methods then build entries
 * that differ in one thing besides their names, and play them at that attack or a fixed part of
 * it. Each entry has a game of its own, seeded alike.
 */
#include "players/battle/contest.h"

#include <cstdio>

#include "data/battle/supplyinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "players/riches.h"
#include "players/tablecolumn.h"
#include "runtime/random.h"

namespace Tavik {

constexpr float FOR_A_THIRD = 0.94f;  // of the attack that wins half: so much wins a third

// fairAttack() reads _plan, so _plan has to stay declared before _fairAttack. With the default of
// 20 runs, the ten rungs make 200 runs before anything is compared.
Contest::Contest(Plan plan) : _plan(std::move(plan)), _fairAttack(fairAttack()) {}

std::vector<Contest::Outcome> Contest::play(const std::vector<Entry>& entries) const {
    struct Note {
        bool isWon;
        float bossSeconds;
    };
    auto notes = notesOfProcesses<Note>(int(entries.size()), _plan.processes, [&](int i) {
        auto& entry = entries[std::size_t(i)];
        Game game;
        game.log.allow("that has been unlocked");  // the stage is played out of its order
        game.start();
        runtime::Random::seed(_plan.seed);
        Riches::leader(entry.lead);
        AutoPlayer::trainTeam(entry.attack);
        AutoPlayer player(game, _plan.style, _plan.seed);
        player.framesAtOnce = 2;
        player.firstSupply = entry.supply;
        player.taste = entry.taste;
        std::vector<Note> runs;
        // The runs of an entry follow each other in the same game and with the same player; the
        // seed is set once, before the first.
        for (int run = 0; run < _plan.runs; ++run) {
            auto report = player.play(_plan.stage);
            runs.push_back({report.result.isVictory, report.chronicle.bossSeconds});
        }
        return runs;
    });
    std::vector<Outcome> outcomes;
    for (auto& runs : notes) {
        Outcome outcome{};
        float wins = 0;
        for (auto& run : runs)
            if (run.isWon) ++wins, outcome.bossSeconds += run.bossSeconds;
        // Boss time is the mean over the won runs. Without a win it stays 0, as the divisor is at
        // least 1.
        outcomes.push_back({wins / float(runs.size()), outcome.bossSeconds / std::max(wins, 1.0f)});
    }
    return outcomes;
}

// One rung alone would say little: all that are won on the ladder tell where its middle lies.
float Contest::fairAttack() const {
    constexpr float LOWEST = 0.6f, RUNG = 0.1f;
    constexpr int RUNGS = 10;
    std::vector<Entry> ladder;
    for (int i = 0; i < RUNGS; ++i) ladder.push_back({.attack = _plan.attack * (LOWEST + RUNG * float(i))});
    float won = 0;
    for (auto& outcome : play(ladder)) won += outcome.shareWon;
    // Each rung won lowers the result by one rung. With a planned attack of 300 and five rungs won
    // it is 300 * (0.6 + 0.1 * 4.5) = 315, midway between the rungs at 300 and 330.
    return _plan.attack * (LOWEST + RUNG * (RUNGS - 0.5f - won));
}

void Contest::compare(const char* what, float attack, std::vector<Entry> entries) const {
    // Replaces whatever attack the entries bring, in a copy of the list.
    for (auto& entry : entries) entry.attack = attack;
    auto outcomes = play(entries);
    std::printf("\n%s: %s at %.0f attack, won of %d runs\n", what, _plan.stage.c_str(), attack, _plan.runs);
    for (std::size_t i = 0; i < entries.size(); ++i)
        std::printf("  %-20s %3.0f%%   bosses %3.0f s\n", entries[i].name.c_str(), 100 * outcomes[i].shareWon,
                    outcomes[i].bossSeconds);
    std::fflush(stdout);
}

void Contest::compareLeaders() const {
    auto names = columnOf(&CharacterCardInfo::personalId), cards = columnOf(&CharacterCardInfo::cardId);
    std::vector<Entry> entries;
    // Names and cards are paired by their row, so both columns must keep the same order.
    for (std::size_t i = 0; i < cards.size(); ++i) entries.push_back({.name = names[i], .lead = cards[i]});
    compare("Leaders", _fairAttack, entries);
}

void Contest::compareSupplies() const {
    // Plays without a supply, as the measure for the rows after it.
    std::vector<Entry> entries = {{.name = "none"}};
    for (auto& supply : columnOf(&SupplyInfo::supplyId))
        entries.push_back({.name = supply, .supply = supply});
    compare("Supplies", _fairAttack * FOR_A_THIRD, entries);
}

void Contest::compareTastes() const {
    compare("First choice", _fairAttack,
            {{.name = "new heroes"},
             {.name = "weapons", .taste = {.newHero = 2, .weapon = 3}},
             {.name = "some new supplies", .taste = {.newSupply = 1.9f, .betterSupply = 1.2f}},
             {.name = "final forms last", .taste = {.finalForm = 1}}});
}

}
