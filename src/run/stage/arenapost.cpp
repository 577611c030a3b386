#include "run/stage/arenapost.h"

#include <numbers>

#include "battle/clock/dungeontime.h"
#include "battle/monsters/surroundings.h"
#include "runtime/transform.h"

namespace Tavik {

void ArenaPost::onActivated() {
    _grown = 0;
    show();
}

void ArenaPost::onFrame() {
    constexpr float SECONDS = 0.5f;
    if (_grown == 1) return;
    _grown = std::min(_grown + DungeonTime::deltaTime() / SECONDS, 1.0f);
    show();
}

// On a bridge the square of posts is wider than the ground.
bool ArenaPost::hasGround() const { return Surroundings::insideStage(transform().at()) == transform().at(); }

// It grows a little too tall, and settles.
void ArenaPost::show() const {
    if (!hasGround()) return transform().setLocalScale({0, 0, 1});
    float overshoot = 0.6f * std::sin(_grown * std::numbers::pi_v<float>);
    transform().setLocalScale({std::min(2 * _grown, 1.0f), _grown + overshoot, 1});
}

}
