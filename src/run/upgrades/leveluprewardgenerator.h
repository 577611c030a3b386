#pragma once
// Draws the choices of a level-up or of a chest: final forms first, then heroes and supplies by chance, and
// pick-ups where that has not been enough. No hero and no supply is offered twice in one set.
//
//   List<LevelUpSelectionSlotDesc> choices = LevelUpRewardGenerator::generate(team, *stagePool, 3);
#include <set>

#include "data/battle/stages/stageequipmentpoolinfo.h"
#include "run/upgrades/levelupselectionslotdesc.h"

namespace Tavik {

class EquipmentSlots;

struct LevelUpRewardGenerator {
    using Slot = LevelUpSelectionSlotDesc;
    using Slots = List<Slot>;
    using Ids = std::set<std::string>;  // what the set offers so far

    struct CharacterGenerator {
        using Heroes = List<UnitTeam::CharacterInstance>;
        using Pairs = List<CharacterEquipmentStatePair>;

        // The heroes on the field whose weapon is at its last level, mixed.
        static void fillAllSlots_Evo(Slots& slots, const UnitTeam& team, Ids& selectedIds, int maxSlotCount);
        // A better weapon for one on the field, or one who waits. Not valid when there is nobody.
        static Slot tryGenNewMemberCharacter(const UnitTeam& team, const Ids& selectedIds);
        // Adds all who are not offered yet and whose weapon has not taken on its final form.
        static void genValidCharacterDrawPool(const Heroes& active, const Heroes& pending,
                                              const Ids& currentOffers, Pairs& pool);
        static bool tryGetRandomCharacter(const Pairs& pool, CharacterEquipmentStatePair& drawn);
        static bool canGenNewMember(const UnitTeam&, const StageEquipmentPoolInfo&) { return true; }
    };

    struct SupplyGenerator {
        using Items = List<StageEquipmentPoolItem>;

        // One level above what the team holds of it. Not valid when there is none to be had.
        static Slot tryGenSupply(const UnitTeam& team, const StageEquipmentPoolInfo& poolInfo,
                                 const Ids& currentOffer);
        // Adds those that are not offered yet and can grow or, if they are new, would find a place.
        static void genValidEquipmentDrawPool(const EquipmentSlots& eqSlot,
                                              const StageEquipmentPoolInfo& poolInfo,
                                              const Ids& currentOffers, Items& pool);
        // Whether no place would be left if all that is offered were taken, as it is from a chest.
        static bool isEquipmentFullAfterOffer(const EquipmentSlots& eqSlot, const Items& items,
                                              const Ids& currentOffers);
        static bool tryGetWeightedRandomSupply(const Items& pool, StageEquipmentPoolItem& drawn);
        static bool canGenSupply(const UnitTeam&, const StageEquipmentPoolInfo&) { return true; }
    };

    struct PickupGenerator {
        // Health, then gold, as far as there is room. Throws when the table lacks them.
        static void fillAllSlots(Slots& slots, int maxSlotCount);
    };

    CharacterGenerator character;
    SupplyGenerator supply;
    PickupGenerator pickup;

    // A whole set, of at most so many choices.
    static Slots generate(const UnitTeam& team, const StageEquipmentPoolInfo& drawPool, int maxSlotCount);

    // One try for each free place; one that fails leaves the set shorter.
    static void fillAllSlots_TeamMember_Supply(Slots& slots, const UnitTeam& team,
                                               const StageEquipmentPoolInfo& drawPool, Ids& selectedIds,
                                               int maxSelectSlotCount);
    static bool randomTrue(float rate);
};

}
