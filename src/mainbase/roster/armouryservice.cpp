/*
 * Works on the gear collection inside the player's save: pieces are looked up by key, added,
 * replaced or removed there. The setters for equipping and locking change a record and pass it to
 * updateGear, which stores it and counts its grade for the achievement. Callers can put off the
 * save through autoSave.
 */
#include "mainbase/roster/armouryservice.h"

#include "core/datetimeutil.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/save/newkeys.h"

namespace Tavik {

static ReactiveCollection<GearRecord>& gears() { return playerSave().armoury->gears; }

static void countGrade(int grade) { MainBaseServices::achievement().raiseTo("gearGrade", grade); }

std::string ArmouryService::randomKey() { return NewKeys::guid(); }

GearRecord ArmouryService::getGear(const std::string& gearKey) const {
    // Stays a default record when the key is not found, which setGearEquipped recognises by
    // isValid.
    GearRecord gear;
    tryGetRow(gears(), &GearRecord::key, gearKey, gear);
    return gear;
}

bool ArmouryService::addGear(const std::string& gearId, int level, int grade, bool autoSave,
                             bool updateAchievement) {
    GearRecord gear{
        .key = randomKey(), .gearId = gearId, .level = level, .grade = grade, .getTime = DateTimeUtil::now()};
    return addGear(gear, autoSave, updateAchievement);
}

bool ArmouryService::addGear(const GearRecord& gear, bool autoSave, bool updateAchievement) {
    // Asks for the gateway and not for registered services, unlike removing and updating, so that
    // gear can arrive during a battle.
    if (!PlayerDataGateway::instance()) return false;
    if (checkGearExists(gear)) {
        LogUtil::logWarning(formatText("GearService.addGear({0}) : Gear already exists", gear));
        return false;
    }
    OneWrite write(autoSave);
    if (updateAchievement) {
        MainBaseServices::achievement().increment("gearReceiveCount", 1);
        countGrade(gear.grade);
    }
    gears().add(gear);
    savePlayerData();
    return true;
}

void ArmouryService::removeGear(const GearRecord& gear, bool autoSave) {
    if (!MainBaseServices::areRegistered()) return;
    if (!gears().remove(gear))
        LogUtil::logWarning(formatText("GearService.removeGear({0}) : Gear does not exist", gear));
    // Reached after a failed removal too, so the save is then still asked for.
    savePlayerDataIf(autoSave);
}

void ArmouryService::updateGear(const GearRecord& gear, bool autoSave) {
    if (!MainBaseServices::areRegistered()) return;
    if (!checkGearExists(gear)) return LogUtil::logError("Unable to find Gear " + gear.gearId);
    OneWrite write(autoSave);
    int grade = gear.grade;
    updateGear_Force(gear);
    countGrade(grade);
    savePlayerData();
}

void ArmouryService::updateGear_Force(const GearRecord& gear) {
    if (MainBaseServices::areRegistered() && checkGearExists(gear)) storeRow(gears(), gear);
}

void ArmouryService::setGearEquipped(const std::string& gearKey, bool isEquip) {
    if (auto gear = getGear(gearKey); gear.isValid()) setGearEquipped(gear, isEquip);
}

void ArmouryService::setGearEquipped(GearRecord gear, bool isEquip, bool autoSave) {
    // updateGear below runs with its default autoSave of true, so the caller's choice has to be
    // carried by this outer guard.
    OneWrite write(autoSave);
    gear.setStatusFlag(GearRecord::RecordStatus::Equip, isEquip);
    updateGear(gear);
}

void ArmouryService::toggleGearLock(GearRecord& gear, bool autoSave) {
    OneWrite write(autoSave);
    // The flag flips from the state in the caller's record, which is passed by reference and so
    // shows the new state afterwards.
    gear.setStatusFlag(GearRecord::RecordStatus::Locked, !gear.isLocked());
    updateGear(gear);
}

}
