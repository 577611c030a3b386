/*
 * Turns deaths into loot. A Die event runs through dropItemWhenDead and dropItem to drop, which
 * sends experience to _records, materials to the recorder of the run, and the rest to the factory
 * as items on the ground. update later merges the records into orbs, with _totalDropExp carrying
 * over what was too little for one. The records must stay until that loop is done, because
 * createExpItem looks up in them where an orb belongs.
 */
#include "battle/drops/dropitemsystem.h"

#include "battle/battlescoped.h"
#include "battle/combat/dungeonrecorder.h"
#include "battle/events/dungeoneventsystem.h"
#include "battle/map/dungeonworldinstance.h"
#include "battle/monsters/surroundings.h"
#include "battle/stats/lifecomponents.h"
#include "data/rewards/rewardboxinfo.h"
#include "runtime/draw/camera.h"

namespace Tavik {

constexpr float CELLS_PER_UNIT = 4;

// Adds in 64 bits and clamps, so a huge sum stays at INT_MAX instead of overflowing into a
// negative amount.
static int saturatedSum(int a, int b) {
    return int(std::clamp<std::int64_t>(std::int64_t(a) + b, INT_MIN, INT_MAX));
}

Ptr<IDropContext>& IDropContext::current() {
    // Made at the first call and never destroyed, so it can still be used while other statics are
    // torn down at exit.
    static auto& ofTheBattle = *new BattleScoped<Ptr<IDropContext>>;
    return *ofTheBattle;
}

void DropItemSystem::initialize(UnitWorld&) {
    _records.clear();
    DropItemFactory::instance().initialize();
}

void DropItemSystem::onEnable() {
    _disposableBag.add(DungeonEventSystem::instance()->unitEntityEvents().subscribe(
        UnitEntityEvent::Key::Die, {this, &DropItemSystem::onDie}));
}

// ---- Dropping

void DropItemSystem::onDie(const UnitEntityEvent& event) {
    auto* drops = event.entity.tryGet<DropItemComponentData>();
    auto* killer = event.valueAs<UnitEntity>();
    if (enable && drops) dropItemWhenDead(*drops, killer ? *killer : UnitEntity::Null);
}

static Vec2 dropPlace(DropPositionType type, const DeathComponentData& death) {
    switch (type) {
        case DropPositionType::KillerPosition:
            return death.killerPosition;
        case DropPositionType::DiePosition:
            return death.deathPosition;
        case DropPositionType::DiePosition_Ghost:
            return DropItemSystem::getSafeInChunkPosition(death.deathPosition, 1);
    }
    throw ArgumentOutOfRangeException("dropPositionType");
}

void DropItemSystem::dropItemWhenDead(DropItemComponentData& drops, UnitEntity killerUnitEntity) {
    // Only WhenKillByPlayer looks at the killer. With any other dropItemTime the drop is due
    // whoever struck, also when the event named nobody and the killer is Null.
    bool isDue = drops.dropItemTime != DropItemTime::WhenKillByPlayer ||
                 killerUnitEntity.tag == UnitEntity::Tag::Character;
    if (drops.isDropped || !isDue) return;
    // Without death data the component keeps the dropPosition that it already had.
    if (auto* death = drops.owner().tryGet<DeathComponentData>())
        drops.dropPosition = dropPlace(drops.dropPositionType, *death);
    dropItem(drops);
    drops.afterDrop();
}

void DropItemSystem::dropItem(const DropItemComponentData& drops) {
    const int count = int(drops.dropItems.size());
    for (int i = 0; i < count; ++i) {
        const PickupsInfo& row = *drops.dropItems[i];
        // Four rows give steps of 360 / 4 - 1 = 89 degrees, hence the angles 90, 1, -88 and -177.
        // An experience row uses up its step too, though it stays in the middle.
        float clockwise = (360.0f / float(count) - 1) * float(i);
        // Experience is not spread: all of it from one death falls on one spot and so into one
        // cell, where it adds up to a larger orb.
        bool isSpread = count > 1 && row.type != PickupItemType::Exp;
        drop(row, drops.dropPosition + (isSpread ? Vec2::fromAngle(90 - clockwise) : Vec2()));
    }
}

void DropItemSystem::drop(const PickupsInfo& row, Vec2 place) {
    using enum PickupItemType;
    constexpr float FROM_THE_WALL = 0.3f;
    place = Surroundings::insideStage(place, FROM_THE_WALL);  // ghosts and bosses also die behind walls
    if (row.type == Exp) return handleExpGem(row.value, place);
    // A material never lies on the ground. Without an id the stage's wave box is drawn from;
    // otherwise rarity serves as the drop rate in percent, so 25 becomes 0.25, and value is the
    // number of tries.
    if (row.type == Material)
        return row.pickupId.empty() ? getWaveReward()
                                    : getReward(row.pickupId, float(row.rarity) / 100, row.value);
    if (row.type == None || !enumDefined(row.type)) return;
    if (row.type == SupportCharacter && !IDropContext::current()->hasPendingCharacter()) return;
    if (auto item = DropItemFactory::instance().createDropItem(row.pickupId, row))
        item->transform().setPosition(place);
}

// Into which chunk a drop is moved that fell outside of those that are shown. None: it may stay.
static Ptr<DungeonChunkEntity> refugeIn(const DungeonWorldInstance& map) {
    auto& shown = map.showingChunkEntities();
    if (map.defaultChunkType() == ChunkType::Omnidirectional || shown.empty()) return {};
    if (map.defaultChunkType() == ChunkType::Room) return *shown.values().begin();
    return Camera::main() ? map.chunkAt(Camera::main()->transform().at()) : nullptr;
}

// Falls back to spawnPos itself whenever there is nothing better: no map, no refuge, or no safe
// place within the refuge. A caller therefore always gets a position, but not always one in a
// shown chunk.
Vec2 DropItemSystem::getSafeInChunkPosition(Vec2 spawnPos, float radius) {
    auto* map = DungeonWorldInstance::current();
    if (!map) return spawnPos;
    if (auto chunk = map->chunkAt(spawnPos); chunk && chunk->isShowed()) return spawnPos;
    auto refuge = refugeIn(*map);
    Vec2 safe;
    return refuge && refuge->tryGetSafePosition(spawnPos, radius, safe) ? safe : spawnPos;
}

// ---- Experience

DropItemSystem::ExpRecord* DropItemSystem::recordOf(Vec2 cell) {
    // The pointer leads into the vector, so it is good only until the next push_back or clear.
    auto found = std::ranges::find(_records, cell, &ExpRecord::cell);
    return found != _records.end() ? &*found : nullptr;
}

void DropItemSystem::addExpRecord(int exp, Vec2 dropPosition) {
    // Cells are whole numbers, so recordOf can compare them exactly. (1.6, -0.7) becomes (6.4,
    // -2.8) and then cell (6, -2), as trunc cuts towards zero.
    Vec2 cell{std::trunc(dropPosition.x * CELLS_PER_UNIT), std::trunc(dropPosition.y * CELLS_PER_UNIT)};
    if (ExpRecord* record = recordOf(cell))
        record->exp = saturatedSum(record->exp, exp);
    else
        _records.push_back({cell, dropPosition, exp});
}

void DropItemSystem::update(float) {
    ScopeGuard forget([this] { _records.clear(); });  // also after an exception: nothing is dropped twice
    for (const ExpRecord& record : _records) merge(record);
}

void DropItemSystem::merge(const ExpRecord& record) {
    // The carried rest is only added for the choice of the orb. With 6 carried and 5 in the cell,
    // 11 buys an orb of 10; the cell pays its 5 and the carry the other 5, which leaves 1. As the
    // row is never worth more than dropExp, the carry cannot fall below zero here.
    int dropExp = saturatedSum(_totalDropExp, record.exp);
    Info<PickupsInfo> row = getPickupsInfo(dropExp);
    if (!row) {
        _totalDropExp = dropExp;
        return;
    }
    // What was carried pays for an orb that is larger than the cell's own share. A rest of that share is
    // lost.
    if (row->value > record.exp) _totalDropExp -= row->value - record.exp;

    if (Ref<DropItemSceneObject> orb; DropItemFactory::instance().tryGetExpSceneObject(record.cell, orb))
        grow(orb, record.cell, *row);
    else
        createExpItem(record.cell, *row);
}

void DropItemSystem::grow(const Ref<DropItemSceneObject>& orb, Vec2 cell, const PickupsInfo& addition) {
    const int quantity = orb->quantity = saturatedSum(orb->quantity, addition.value);
    Info<PickupsInfo> grown = getPickupsInfo(quantity);
    if (!grown || grown->pickupId == addition.pickupId) return;
    // The old orb goes first, because a cell holds one orb and tryAddExpSceneObject refuses a
    // second.
    DropItemFactory::instance().returnItem(orb);
    // The sum is written over the row's own value. If 45 grows by 10 and the table has an orb of
    // 50, the new orb must still hold 55.
    if (auto larger = createExpItem(cell, *grown)) larger->quantity = quantity;
}

// Relies on cacheExpInfos being in falling order of value, with the template for oversized orbs
// last. With 50, 10, 1 and that template, 25 gives the orb of 10, 50 the orb of 50, and 70 a copy
// of the template worth 70. The copy matters: writing the value into the shared row would change
// the table.
Info<PickupsInfo> DropItemSystem::getPickupsInfo(int dropExp) {
    auto& orbs = PickupsInfo::manager().cacheExpInfos;
    if (orbs.empty()) return {};
    if (dropExp > orbs.front()->value) {
        auto oversized = makePtr<PickupsInfo>(*orbs.back());
        oversized->value = dropExp;
        return oversized;
    }
    // The last entry is left out, since its own value must not take part in the search.
    for (auto& orb : std::span(orbs).first(orbs.size() - 1))
        if (orb->value <= dropExp) return orb;
    return {};
}

static Vec2 anywhereNear(Vec2 cell) {
    constexpr float CELLS_AWAY = 2;
    Vec2 direction = Vec2::fromAngle(Random::range(0.0f, 360.0f));
    // The square root spreads the points evenly over the disc; without it they would crowd at the
    // centre. Two cells are half a unit, so cell (6, -2) gives a place within 0.5 of (1.5, -0.5).
    return (cell + direction * (CELLS_AWAY * std::sqrt(Random::value()))) / CELLS_PER_UNIT;
}

Ref<DropItemSceneObject> DropItemSystem::createExpItem(Vec2 key, const PickupsInfo& pickupsInfo) {
    auto orb = DropItemFactory::instance().createExpSceneObject(key, pickupsInfo);
    // Found during update, while the records still stand. A call at another time may find none and
    // then scatters the orb.
    const ExpRecord* record = recordOf(key);
    if (orb) orb->transform().setPosition(record ? record->firstDrop : anywhereNear(key));
    return orb;
}

// ---- Materials

int DropItemSystem::getTotalDropCount(float dropRate, int dropCount) {
    // Each try is rolled on its own, and one roll may add more than one. A count of zero or less
    // gives zero, and getReward then does not even look up the box.
    int total = 0;
    for (int i = 0; i < dropCount; ++i) total += RewardBoxInfo::getDropCountByDropRate(dropRate);
    return total;
}

void DropItemSystem::getReward(const std::string& rewardBoxId, float dropRate, int dropCount) {
    int draws = getTotalDropCount(dropRate, dropCount);
    if (draws > 0) addRewards(RewardBoxInfo::manager().get(rewardBoxId), draws);
}

void DropItemSystem::getWaveReward() {
    const IDropContext& stage = *IDropContext::current();
    int draws = getTotalDropCount(stage.waveRewardDropRate(), 1);
    if (draws <= 0) return;
    LogUtil::log("Wave DropSuccess");
    addRewards(stage.stageWaveRewardBoxInfo(), draws);
}

void DropItemSystem::addRewards(const Info<RewardBoxInfo>& rewardBoxInfo, int itemDropCount) {
    if (rewardBoxInfo) DungeonRecorder::instance().addRewards(rewardBoxInfo->getRewards(itemDropCount));
}

}
