/*
 * Works out from server time how many periods have ended for each energy, and writes the new
 * amount to the inventory. A record holds the cap, the period and the next moment of growth, while
 * the amount itself is read from the inventory. Updates come from the frame timer, from a monitor
 * on each energy in the inventory, and from callers. A restart switches the object off, and
 * initialize fills the records and switches it on again.
 */
#include "data/older/controllers/zephenergycontroller.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "core/time/schedulerfactory.h"
#include "core/time/synchronizedtime.h"
#include "data/older/controllers/zephinventorycontroller.h"
#include "data/older/gameitemfactory.h"
#include "data/older/restart.h"
#include "runtime/names.h"
#include "runtime/sceneobject.h"
#include "runtime/time/time.h"

namespace ZephGameEngine {

static ZephInventoryController& inventory() { return ZephInventoryController::instance(); }

int ZephEnergyController::EnergyRecord::getCurrentAmount() const {
    // The false matters: asking for an update here would lead back into updateEnergy, which calls
    // this method, without end.
    return inventory().getStackableItemAmount(type, templateId, false);
}

ZephEnergyController& ZephEnergyController::instance() {
    static Ref<ZephEnergyController> instance;
    if (!instance)
        instance = ZephEngineBridge::makeServiceObject("EnergyController").add<ZephEnergyController>();
    return *instance;
}

void ZephEnergyController::onCreated() {
    listening += onBeforeRestartGame().register_([this] { object().setActive(false); });
}

void ZephEnergyController::onFrame() {
    if (_timerGate.tick(Time::deltaTime(), true)) updateEnergies();
}

void ZephEnergyController::initialize(const runtime::Json& profileData) {
    // The old monitors go first, so that none of them runs while the records are replaced.
    _inventoryHandles.unregister();
    _energyRecords->clear();
    for (auto& [key, value] : profileData.at("stackables").at("energies").items()) {
        auto [type, templateId] = GameItemFactory::parseItemId(key);
        auto info = ZephEnergyInfo::manager().get(templateId);
        if (!info) continue;

        EnergyRecord record{key, type, templateId, value.value("max", 0), {}, value.value("regenTime", 0)};
        if (value.contains("nextTick"))
            record.nextTick = DateTime::fromUnixMilliseconds(value["nextTick"].get<std::int64_t>());
        // A cap or period that the profile lacks or gives as 0 comes from the table.
        if (record.max == 0) record.max = info->maxCap;
        if (record.regenTime == 0) record.regenTime = info->regenTime;
        _energyRecords->add(makePtr<const EnergyRecord>(std::move(record)));
        _inventoryHandles += observable::ChangeEventsExtension::monitor(
            *inventory().getStackableMap(type), templateId, [this, id = templateId] { updateEnergy(id); });
    }
    object().setActive(true);
}

void ZephEnergyController::updateMax(const std::string& templateId, int max, bool resetCurrentToMax) {
    auto found = _energyRecords->find(templateId);
    if (!found) return;
    auto record = makePtr<EnergyRecord>(**found);
    record->max = max;
    if (resetCurrentToMax && record->getCurrentAmount() < max)
        inventory().setStackableItemAmount(record->type, templateId, max);
    _energyRecords->update(record);
    // Fits the growth to the new cap: an amount below it gets a next tick if it had none, and one
    // that reaches it loses its tick.
    updateEnergy(*record);
}

void ZephEnergyController::updateEnergies() {
    for (auto& templateId : _energyRecords->keys()) updateEnergy(templateId);
}

void ZephEnergyController::updateEnergy(const std::string& templateId) {
    if (auto record = _energyRecords->find(templateId)) updateEnergy(**record);
}

void ZephEnergyController::updateEnergy(const EnergyRecord& record) {
    const DateTime none, now = ZephEngineBridge::SynchronizedTime::now();
    const int oldAmount = record.getCurrentAmount();
    int amount = oldAmount;
    DateTime next = record.nextTick;

    if (amount < record.max && record.regenTime > 0) {
        const TimeSpan period{record.regenTime * TimeSpan::MILLISECOND};
        if (next == none) {
            next = now + period;
        } else if (now >= next) {
            // The period that ended at `next`, and all since. A hair's breadth less than a whole one is one.
            double since = double((now - next).ticks) / double(period.ticks);
            // With a period of 60 s and now 150 s past next, since is 2.5 and periods is 3. Next
            // moves on by 180 s, to 30 s from now, so the part of a period already waited is kept.
            // An amount of 4 with a cap of 5 becomes min(7, 5) = 5.
            auto periods = 1 + static_cast<std::int64_t>(std::floor(since + 1e-10));
            next = next + TimeSpan{period.ticks * periods};
            amount = static_cast<int>(std::min<std::int64_t>(amount + periods, record.max));
        }
    }
    // A full energy has no next tick, so a whole new period starts once some of it is spent.
    if (amount >= record.max) next = none;
    // Each growth moves or clears the tick, so an equal tick means that the amount is unchanged
    // too.
    if (next == record.nextTick) return;

    // First the record: the inventory tells of the new amount, and that leads here again.
    auto updated = makePtr<EnergyRecord>(record);
    updated->nextTick = next;
    _energyRecords->update(updated);
    if (amount != oldAmount) inventory().setStackableItemAmount(updated->type, updated->templateId, amount);
}

}
