#include "players/battle/contest.h"

#include <cstdio>

#include "data/battle/supplyinfo.h"
#include "data/roster/characters/charactercardinfo.h"
#include "players/processes.h"
#include "players/riches.h"
#include "runtime/random.h"

namespace Tavik {

namespace {

constexpr auto FIRST_LEADER = "character_22";

// The tables are loaded with the game, which a process can start only once.
template <class Row> std::vector<std::string> keysOf() {
    auto text = inProcesses(1, 1, [](int, std::FILE* result) {
        Game game;
        game.start();
        for (auto& row : Row::manager().values()) std::fprintf(result, "%s\n", row->key().c_str());
    });
    std::vector<std::string> keys;
    for (auto key : splitText(text[0], '\n'))
        if (!key.empty()) keys.emplace_back(key);
    return keys;
}

}

std::vector<Contest::Outcome> Contest::play(const std::vector<Entry>& entries) const {
    struct Note {
        bool isWon;
        float bossSeconds;
    };
    auto notes = notesOfProcesses<Note>(int(entries.size()), _plan.processes, [&](int i) {
        Game game;
        game.log.allow("that has been unlocked");  // the stage is played out of its order
        game.start();
        runtime::Random::seed(_plan.seed);
        Riches::leader(entries[i].lead);
        AutoPlayer::trainTeam(entries[i].attack);
        AutoPlayer player(game, _plan.style, _plan.seed);
        player.framesAtOnce = 2;
        player.firstSupply = entries[i].supply;
        std::vector<Note> runs;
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
        outcomes.push_back({wins / float(runs.size()), outcome.bossSeconds / std::max(wins, 1.0f)});
    }
    return outcomes;
}

float Contest::fairAttack() const {
    std::vector<Entry> ladder;
    for (float part : {0.6f, 0.7f, 0.8f, 0.9f, 1.0f, 1.1f, 1.25f, 1.4f, 1.6f})
        ladder.push_back({FIRST_LEADER, "", _plan.attack * part});
    auto outcomes = play(ladder);
    auto middle = std::ranges::min_element(outcomes, {},
                                           [](auto& outcome) { return std::abs(outcome.shareWon - 0.5f); });
    return ladder[std::size_t(middle - outcomes.begin())].attack;
}

void Contest::compare(std::vector<Entry> entries) const {
    float attack = fairAttack();
    for (auto& entry : entries) entry.attack = attack;
    auto outcomes = play(entries);
    std::printf("\n%s at %.0f attack, won of %d runs\n", _plan.stage.c_str(), attack, _plan.runs);
    for (std::size_t i = 0; i < entries.size(); ++i) {
        auto& name = entries[i].supply.empty() ? entries[i].lead : entries[i].supply;
        std::printf("  %-18s %3.0f%%   bosses %3.0f s\n", name.c_str(), 100 * outcomes[i].shareWon,
                    outcomes[i].bossSeconds);
    }
    std::fflush(stdout);
}

void Contest::compareLeaders() const {
    std::vector<Entry> entries;
    for (auto& card : keysOf<CharacterCardInfo>()) entries.push_back({card, "", 0});
    compare(entries);
}

void Contest::compareSupplies() const {
    std::vector<Entry> entries = {{FIRST_LEADER, "", 0}};
    for (auto& supply : keysOf<SupplyInfo>()) entries.push_back({FIRST_LEADER, supply, 0});
    compare(entries);
}

}
