#pragma once
// The rules by which characters gain levels and grades. What they forbid throws an InvalidOperationException,
// whose message the player gets to see.
#include "data/records/characterrecord.h"

namespace Tavik {

class DormitoryService;
class WalletService;

struct CharacterGradeUpgrader {
    static void validateLevelForLevelUp(const DormitoryService& dormitory, const CharacterRecord& character);
    // The essence and the gold for the next level, -1 when there is none, and whether there is enough of
    // each.
    static std::pair<bool, bool> validateResourcesForLevelUp(const WalletService& wallet,
                                                             const CharacterRecord& character, int& exp,
                                                             int& cost);
    static void tryConsume(WalletService& wallet, std::int64_t exp, std::int64_t cost);  // both or neither

    // Empty records among the materials do not count.
    static void validateMaterialsForUpgrade(const CharacterRecord& core,
                                            const List<CharacterRecord>& materials);
    static void upgradeCharacterGrade(CharacterRecord& core);
};

}
