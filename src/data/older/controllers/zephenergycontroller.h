#pragma once
// Lets the energies of the engine's inventory grow again, one after each period of server time, up to a cap.
#include "basics/json.h"
#include "core/schedule/timergate.h"
#include "data/older/controllers/controllerinfos.h"
#include "reactive/older/map.h"
#include "runtime/component.h"
#include "runtime/names.h"

namespace ZephGameEngine {

namespace observable = ZephEngine::observable;

class ZephEnergyController final : public SceneComponent {
public:
    struct EnergyRecord {
        std::string uniqueKey, type, templateId;  // "energy-stamina", "energy", "stamina"
        int max = 0;
        DateTime nextTick;  // when the next one has grown; the first moment of all while nothing grows
        int regenTime = 0;  // milliseconds for one; 0 and below: nothing grows

        int getCurrentAmount() const;
    };
    using Record = Ptr<const EnergyRecord>;

    // Made at the first call, and again when its object was destroyed.
    static ZephEnergyController& instance();

    // Takes the records of a player's profile, in place of all former ones. Throws for a profile without an
    // object "stackables.energies"; there are no records then.
    void initialize(const runtime::Json& profileData);

    // With `resetCurrentToMax`, a lower amount rises to the new cap at once.
    void updateMax(const std::string& templateId, int max, bool resetCurrentToMax);
    // These bring amounts up to date. It happens by itself once in a second of game time.
    void updateEnergy(const std::string& templateId);
    void updateEnergies();

    observable::Map<std::string, Record>& energyMap() { return *_energyRecords; }

    void onCreated() override;
    void onFrame() override;

private:
    void updateEnergy(const EnergyRecord& record);

    Ptr<observable::KeyedSet<std::string, Record>> _energyRecords =
        makePtr<observable::KeyedSet<std::string, Record>>([](const Record& r) { return r->templateId; });
    ZephEngine::TimerGate _timerGate{1};
    RegistrationGroup _inventoryHandles;
};

}
