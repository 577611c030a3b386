#pragma once
// Keeps the player's gear. During a battle it takes in new pieces, since the store may deliver a purchase
// then, and changes nothing else.
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class ArmouryService : public IMainBaseService {
public:
    IVoEvent<Ptr<ArmouryData>>& armouryChangedEvent() { return playerSave().armoury; }
    void forceFireUpdateEvent() { playerSave().armoury.notifyChanged(); }

    IReadOnlyReactiveCollection<GearRecord>& getAllGears() const { return playerSave().armoury->gears; }
    bool checkGearExists(const GearRecord& gear) const { return getAllGears().contains(gear); }
    GearRecord getGear(const std::string& gearKey) const;  // an empty record when there is none

    // A new piece.
    bool addGear(const std::string& gearId, int level, int grade, bool autoSave = true,
                 bool updateAchievement = true);
    // False, and a warning in the log, when its key is there already.
    bool addGear(const GearRecord& gear, bool autoSave = true, bool updateAchievement = true);
    void removeGear(const GearRecord& gear, bool autoSave = true);

    // Both replace the piece with the same key; the second neither counts its grade nor complains.
    void updateGear(const GearRecord& gear, bool autoSave = true);
    void updateGear_Force(const GearRecord& gear);

    void setGearEquipped(const std::string& gearKey, bool isEquip);  // saves
    void setGearEquipped(GearRecord gear, bool isEquip, bool autoSave = true);
    void toggleGearLock(GearRecord& gear, bool autoSave = true);

    static std::string randomKey();
};

}
