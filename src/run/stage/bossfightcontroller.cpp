/*
 * Takes one boss fight at a time from its beginning to its end. An announced boss passes through
 * delaySpawnBoss, a mini-boss goes straight to onEnterBossFight; from there BossDisappear events
 * shorten bossMonsters until onLastBossGone chooses between victory and exitBossFight. inBossFight
 * is the lock that keeps a second fight out from the announcement on. The arena works through
 * Surroundings::bossWall, which holds a pointer to this controller and so has to be taken back
 * before it goes.
 */
#include "run/stage/bossfightcontroller.h"

#include "battle/bosses/bossunit.h"
#include "battle/clock/dungeontime.h"
#include "battle/effects/vfxmanager.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/monstercomponents.h"
#include "battle/monsters/monsterfactory.h"
#include "battle/monsters/monsterinstancemanager.h"
#include "battle/monsters/surroundings.h"
#include "battle/stats/lifecomponents.h"
#include "platform/audio/audio.h"
#include "run/stage/events/bossevents.h"

namespace Tavik {

void BossFightController::init() {
    inBossFight = finalBoss = false;
    removeBossBoundary();
}

void BossFightController::stop() { _spawnBossTask.dispatch(); }

void BossFightController::clear() {
    // The task holds this controller and the event, and must not run after either is gone.
    stop();
    removeBossBoundary();
    _bossSubscription = {};
    bossDied.clear();
    bossFightBegin.clear();
}

// ---- the beginning

void BossFightController::tryBeginBossFight(const List<UnitEntity>& monsters) {
    // Tests and locks in one step; a refused call leaves the running fight's flags as they are.
    if (std::exchange(inBossFight, true)) return;
    isMiniBossFight = true;
    onEnterBossFight(monsters, nullptr);
}

void BossFightController::tryBeginBossFight(BossEvent& event, Vec2 offset, bool isFinal) {
    constexpr float WARNING = 3;
    if (std::exchange(inBossFight, true)) return;
    finalBoss = isFinal;
    isMiniBossFight = false;
    ViewAudio::play("BGM", "boss");
    delaySpawnBoss(event, offset, WARNING);
}

// Beside the lead; between walls, beside the middle of the lane or room.
static Vec2 spotOfTheBoss(Vec2 lead, Vec2 offset) {
    auto* map = DungeonWorldInstance::current();
    auto chunk = map ? map->chunkAt(lead) : nullptr;
    if (!chunk || chunk->chunkType == ChunkType::Omnidirectional) return lead + offset;
    // The lead's place is a copy here, so moving it doesn't touch the caller's.
    MonsterFactory::getBossSpawnPosition(lead, offset);
    return Surroundings::insideStage(lead);
}

void BossFightController::delaySpawnBoss(BossEvent& event, Vec2 offset, float delay) {
    stop();
    // The place is fixed at the announcement, so the boss comes where the effect was shown,
    // however far the lead has walked since.
    Vec2 position = event.leadPosition();
    if (event.eventInfo.pattern == SpawnPattern::Boss) {
        Vec2 spot = spotOfTheBoss(position, offset);
        VFXmanager::lazyEmit("PF_PS_BossEffect", spot);
        // For a spot of (10, 4) and an offset of (0, 6) this gives (10, -2), and the spawner's
        // offset leads back to the spot.
        position = spot - offset;  // his spawner adds it
    }
    // Counts in battle time. The event is held by reference and has to live until the task has run
    // or been stopped.
    _spawnBossTask = DungeonTime::dungeonScheduler().addTask(delay, [this, &event, position] {
        List<UnitEntity> bosses;
        event.spawnBoss(bosses, position);
        onEnterBossFight(bosses, &event);
    });
}

// The fight ends by BossDisappear alone, so a monster who is not a BossUnit would keep it open for
// good.
static bool tellsOfHisEnd(UnitEntity monster) {
    auto* body = monster.tryGet<UnitBodyComponentData>();
    return monster.tag == UnitEntity::Tag::Boss && body && dynamic_cast<BossUnit*>(body->body.orNull());
}

void BossFightController::onEnterBossFight(const List<UnitEntity>& monsters, BossEvent* event) {
    bossMonsters = monsters;
    std::erase_if(bossMonsters, [](UnitEntity monster) { return !tellsOfHisEnd(monster); });
    if (bossMonsters.empty()) {
        LogUtil::logError("A boss fight has begun without a boss");
        return onLastBossGone();
    }
    // Summed once and not lowered when a boss falls, so that health() is measured against all who
    // came.
    _fullHealth = 0;
    for (UnitEntity boss : bossMonsters) _fullHealth += boss.getRef<BossStatComponentData>().MaxHealth;
    // Stands before the listeners hear of the beginning, so a boss who vanishes during that is
    // still counted.
    _bossSubscription = DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::BossDisappear, {this, &BossFightController::handleBossDie});
    bossFightBegin.fire(event);
}

// ---- the end

void BossFightController::handleBossDie(const UnitEntityEvent& message) {
    auto isHe = [&](UnitEntity boss) { return boss.index == message.entity.index; };
    // A message about a stranger, or a second one about the same boss, removes nothing and so
    // can't end the fight again.
    if (std::erase_if(bossMonsters, isHe) > 0 && bossMonsters.empty()) onLastBossGone();
}

void BossFightController::onLastBossGone() {
    // After the final boss the lock stays on and the field stays as it is; the rest is up to the
    // listeners of bossDied.
    if (finalBoss)
        bossDied.fire();
    else
        exitBossFight();
}

void BossFightController::exitBossFight() {
    if (!inBossFight) return;
    MonsterInstanceManager::instance()->recycleAll();
    removeBossBoundary();  // its posts are gone, and the next boss may be met far from here
    bossMonsters.clear();
    inBossFight = false;
    _bossSubscription = {};
    // A mini-boss has not changed the music, so there is nothing to change back.
    if (!isMiniBossFight) ViewAudio::play("BGM", "dungeon");
    // Sent last, when the lock is off, so that a listener may begin the next fight.
    DungeonEventSystem::instance()->dispatchDungeonEvent(DungeonEvent::Key::ExitBossFight);
}

BossFightController::Health BossFightController::health() const {
    Health health{0, _fullHealth};
    // Of two bosses with 1000 and 500, one fallen and the other at 400, this makes 400 of 1500.
    for (UnitEntity boss : bossMonsters)
        if (auto* stats = boss.tryGet<BossStatComponentData>()) health.left += stats->health();
    return health;
}

// ---- the arena

void BossFightController::setBossBoundary(Vec2 origin, float radius) {
    // The radius is half a side: (10, 0) with 5 reaches from (5, -5) to (15, 5).
    bossBoundary = {origin - Vec2{radius, radius}, origin + Vec2{radius, radius}};
    isBossBoundarySet = true;
    Surroundings::bossWall = [this](Vec2 position, float buffer) {
        return clampInsideBossWallBoundary(position, buffer);
    };
}

void BossFightController::removeBossBoundary() {
    // Takes the wall away only if this controller has set one.
    if (std::exchange(isBossBoundarySet, false)) Surroundings::bossWall = nullptr;
}

Vec2 BossFightController::clampInsideBossWallBoundary(Vec2 position, float buffer) const {
    if (!isBossBoundarySet) return position;
    auto [low, high] = bossBoundary;
    auto inside = [buffer](float at, float from, float to) {
        // Between 5 and 15 with a buffer of 1, 20 becomes 14 and 2 becomes 6. If the buffer is
        // more than half the side, the lower edge wins: with 6 the result is 11.
        return std::max(std::min(at, to - buffer), from + buffer);
    };
    return {inside(position.x, low.x, high.x), inside(position.y, low.y, high.y)};
}

Vec2 BossFightController::clamInsideStageBoundary(Vec2 position, float buffer) {
    return Surroundings::insideStage(position, buffer);
}

}
