/*
 * Owns the battle's systems and drives them through their life. Those with work in every frame
 * stand in a second list as well, and both lists share ownership, so a system outlives its removal
 * from either while a call is still running in it.
 */
#include "battle/systems/unitsystemmanager.h"

#include "battle/entities/unitentitymanager.h"

namespace Tavik {

static void guarded(const auto& work) {
    try {
        work();
    } catch (...) {
        LogUtil::logError(std::current_exception());
    }
}

UnitSystemManager& UnitSystemManager::instance() {
    static auto& manager = *new UnitSystemManager;
    return manager;
}

void UnitSystemManager::initialize(UnitWorld world) {
    for (auto& system : createUnitSystems()) addSystem(system, world);
}

void UnitSystemManager::addSystem(Ptr<UnitSystem> system, UnitWorld world) {
    if (auto* face = dynamic_cast<IUnitUpdateSystem*>(system.get())) _updateSystems.push_back({system, face});
    // Listed before it is initialised, so `clear` also disposes a system whose `initialize` threw.
    _unitSystems.push_back(system);
    system->initialize(world);
}

void UnitSystemManager::start() { setAllEnabled(true); }

void UnitSystemManager::stop() { setAllEnabled(false); }

void UnitSystemManager::setAllEnabled(bool value) {
    // Walks a copy, since a system may add others or clear the list from within its hook.
    auto systems = _unitSystems;
    for (auto system = systems.rbegin(); system != systems.rend(); ++system) setEnable(**system, value);
}

void UnitSystemManager::setEnable(UnitSystem& system, bool value) {
    if (!system.isDisposed && system.enable != value) guarded([&] { system.setEnable(value); });
}

void UnitSystemManager::update(float deltaTime) {
    UnitEntityManager::releaseRetired();
    // A system may add others, who begin in the next frame, or end the battle and so take all away.
    for (std::size_t i = 0, count = _updateSystems.size(); i < std::min(count, _updateSystems.size()); ++i) {
        // The copy keeps the system alive if its own update clears the lists.
        Updated next = _updateSystems[i];
        if (next.system->enable && !next.system->isDisposed) guarded([&] { next.face->update(deltaTime); });
    }
}

void UnitSystemManager::clear() {
    _updateSystems.clear();
    while (!_unitSystems.empty()) {
        auto system = std::move(_unitSystems.back());
        // Taken off the list before `Dispose`, so a nested `clear` can't meet it again.
        _unitSystems.pop_back();
        system->Dispose();
    }
}

}
