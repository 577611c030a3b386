/*
 * Carries out the timed events that are not about bosses. Each reads its settings from its row's
 * options at the moment it runs, and acts on the stage, the display or a factory. An event that
 * lacks an option it cannot do without returns quietly, and the timeline goes on. Those that need
 * a place take the lead's position at that moment.
 */
#include "run/stage/events/stageevents.h"

#include "battle/drops/dropitemfactory.h"
#include "battle/effects/areaindicator.h"
#include "data/battle/pickupsinfo.h"
#include "run/battlehud.h"
#include "run/dungeoncameracontroller.h"
#include "run/dungeoncontext.h"
#include "run/stage/events/eventdrops.h"
#include "run/stage/mapobjects/mapobjectfactory.h"
#include "run/stage/stage.h"

namespace Tavik {

MonsterSwarmEvent::MonsterSwarmEvent(EventDeployer& deployer, const StageEventInfo& eventInfo)
    : StageEventBase(deployer, eventInfo), spawner(MonsterSpawnerFactory::instance().create(eventInfo)) {
    if (eventInfo.eventType != StageEventType::MonsterSwarm)
        LogUtil::log("eventInfo.eventType != eventType" + toText(eventInfo.eventType));
}

void MonsterSwarmEvent::execute() {
    List<UnitEntity> monsters;
    spawner->spawn(monsters, leadPosition(), eventInfo.totalSpawn);
    if (!monsters.empty()) addDrops(eventInfo, monsters[0]);
    for (UnitEntity monster : monsters) addMaterialDrops(eventInfo, monster);
}

void DungeonCameraEvent::execute() {
    constexpr float SECONDS = 1;
    auto more = RowOptions(eventInfo.options).numberAfter("camera");
    // The flag is set only once the option was found. From then on exchange gives true, and
    // repeats stop here, so the camera is not widened again and again.
    if (!more || std::exchange(cameraChanged, true)) return;
    deployer.stage.context().mainCamera()->tweenCameraSize(*more, SECONDS);
}

void DungeonWarningEvent::execute() {
    if (eventInfo.options.empty() || !IBattleHud::current) return;
    try {
        IBattleHud::current->showWarning(eventInfo.options[0]);
    } catch (const std::exception&) {
        // The battle goes on unwarned.
    }
}

void DungeonEndEvent::execute() { deployer.stage.stageClear(); }

void DungeonIndicatorEvent::execute() {
    constexpr float TO_THE_SIDE = 0.3333f;
    RowOptions options(eventInfo.options);
    // Both numbers are required, while the two that shift the mark count as 0 if absent. Shifts of
    // 3 and 6 give 0.3333 * 9, so the mark lies about 3 units to the side.
    auto size = options.numberAt(1), duration = options.numberAt(2);
    if (!size || !duration) return;
    float aside = TO_THE_SIDE * (options.numberAt(3).value_or(0) + options.numberAt(4).value_or(0));
    AreaIndicatorParam mark;
    mark.setCenter(*duration, leadPosition() + Vec2{aside, 0}, {*size, *size}, {*size, *size}, true);
    AreaIndicator::quickShow(eventInfo.options[0], mark, nullptr);
}

static Vec2 placeOfThings(const StageEventBase& event) {
    constexpr float DISTANCE = 10;
    Vec2 lead = event.leadPosition();
    auto offset = RowOptions(event.eventInfo.options).pointAfter("offset");
    // A sum equal to the default Vec2 is treated like a missing offset, and the place is then
    // drawn at random. The draw is made anew on each call.
    return offset && lead + *offset != Vec2() ? lead + *offset : lead + randomDirection() * DISTANCE;
}

void DungeonMapObjectEvent::execute() {
    if (eventInfo.options.empty()) return;
    // Only the template and the drops are filled in, as these are all that create reads from the
    // row.
    MapObjectInfo row;
    row.assetPath = eventInfo.options[0];
    row.drops = eventInfo.drops;
    Vec2 place = placeOfThings(*this);
    if (auto thing = MapObjectFactory::instance()->create(row)) thing->setPosition(place);
}

void DungeonDropItemEvent::execute() {
    Vec2 place = placeOfThings(*this);
    int count = int(eventInfo.drops.size());
    for (int i = 0; i < count; ++i) {
        Info<PickupsInfo> row;
        if (!PickupsInfo::manager().tryGetValue(eventInfo.drops[i], row)) continue;
        // The angle depends on the index in the row, so an id that the table lacks leaves a gap.
        // With 4 drops the step is 360 / 4 - 1 = 89 degrees, which puts them at 90, 1, -88 and
        // -177.
        float fromTheTop = (360 / float(count) - 1) * float(i);  // clockwise
        // A single drop lies exactly on the place.
        if (auto item = DropItemFactory::instance().createDropItem(row->pickupId, *row))
            item->transform().setPosition(count == 1 ? place : place + Vec2::fromAngle(90 - fromTheTop));
    }
}

}
