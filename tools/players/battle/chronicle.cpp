/*
 * Sums up a fight frame by frame, while noteChoice ends the stretch that counts as waiting for a
 * choice. Foes are counted once a second, and the frames in between go on with the latest count.
 */
#include "players/battle/chronicle.h"

#include <numeric>
#include <ranges>

#include "battle/monsters/monsterunit.h"
#include "battle/monsters/surroundings.h"
#include "battle/stats/unitstatcomponentdata.h"
#include "battle/team/characterunit.h"
#include "run/stage/stage.h"
#include "runtime/scene.h"

namespace Tavik {

constexpr std::ptrdiff_t MINUTE = 60;

void Chronicle::noteFrame(Runner& run, float frame) {
    seconds += frame;
    _sinceChoice += frame;
    longestWithoutChoice = std::max(longestWithoutChoice, _sinceChoice);

    auto stats = run.lead().statData();
    float health = stats->health() / std::max(float(stats->MaxHealth), 1.0f);
    // Only losses add up: a fall from 0.9 to 0.7 adds 0.2, and healing adds nothing.
    healthLost += std::max(std::exchange(_health, health) - health, 0.0f);

    bool isBossThere = !run.bosses().empty();
    if ((_untilCount -= frame) <= 0) {
        // Adding 1 instead of setting it keeps the remainder, so that the counts don't drift with
        // the length of the frames.
        _untilCount += 1;
        countFoes();
        if (!isBossThere) foesEachSecond.push_back(_foes);
    }
    foesSeconds += float(_foes) * frame;
    if (isBossThere)
        bossSeconds += frame;
    else if (_foes < FEW)
        emptySeconds += frame;

    if (run.stage().bossFightController.finalBoss && foesBeforeBoss == 0 && !foesEachSecond.empty()) {
        // The last 60 counts, or fewer after a short stage: 40 of them are divided by 40.
        auto minute = std::views::reverse(foesEachSecond) | std::views::take(MINUTE);
        foesBeforeBoss = float(std::accumulate(minute.begin(), minute.end(), 0)) / float(minute.size());
    }
}

void Chronicle::countFoes() {
    Rect screen = Surroundings::view();
    _foes = int(std::ranges::count_if(runtime::Scene::get().findAllActive<MonsterUnit>(), [&](auto& monster) {
        return !monster->isDying() && screen.contains(monster->transform().at());
    }));
}

void Chronicle::noteChoice() {
    ++choices;
    _sinceChoice = 0;
}

}
