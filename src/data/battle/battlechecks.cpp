/*
 * Checks the battle tables and reports the rows that break their rules. Skills come first, then
 * each monster and pickup by itself, then what concerns the pickup table as a whole, and last the
 * stages. A Place carries the report along with the spot that a finding belongs to.
 */
#include "data/battle/battlechecks.h"

#include "basics/names.h"
#include "data/battle/monsterinfo.h"
#include "data/battle/pickupsinfo.h"
#include "data/battle/skillchecks.h"
#include "data/battle/stages/stagechecks.h"

namespace Tavik {

namespace {

void checkMonster(const MonsterInfo& monster, const Place& at) {
    at("assetPath").require(!monster.assetPath.empty(), "a template is needed");
}

void checkPickup(const PickupsInfo& pickup, const Place& at) {
    // Ids whose type is fixed. checkBattleTables() asks for the same four ids, so change both
    // lists together.
    static constexpr std::pair<std::string_view, PickupItemType> FIXED[] = {
        {"coin", PickupItemType::Gold},
        {"bigCoinBag", PickupItemType::Gold},
        {"richCoinBag", PickupItemType::Gold},
        {"healBox", PickupItemType::Food},
    };
    // A row with another id passes; one with the id "healBox" passes only as Food.
    for (auto& [id, type] : FIXED)
        at("type").require(pickup.pickupId != id || pickup.type == type, toText(type) + " expected");
    at("assetPath").require(!pickup.assetPath.empty(), "a template is needed");
    if (pickup.type == PickupItemType::Treasure)
        at("value").require(pickup.value == 1 || pickup.value == 2, "1 for items or 2 for gold expected");
}

// The one of the smallest value serves only amounts that are too large for the others.
void checkExperience(TableReport& report) {
    auto& pickups = PickupsInfo::manager();
    // An empty table passes here, while a filled one with a single Exp row does not.
    Place{report, std::string(PickupsInfo::DATA_PREFIX)}.require(
        pickups.count() == 0 || pickups.cacheExpInfos.size() >= 2, "two rows of the type Exp are needed");
}

}

void checkBattleTables(TableReport& report) {
    checkSkillTables(report);
    eachRow<MonsterInfo>(report, checkMonster);
    eachRow<PickupsInfo>(report, checkPickup);
    // checkPickup() sees only rows that exist, so a missing one has to be asked for by its id.
    requireRows<PickupsInfo>(report, {"coin", "bigCoinBag", "richCoinBag", "healBox"});
    checkExperience(report);
    checkStageTables(report);
}

}
