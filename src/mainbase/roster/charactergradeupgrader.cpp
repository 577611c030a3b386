/*
 * Checks levels, resources and merge materials against the rules, and takes payment for levels.
 * The validate methods change no record, so a caller can run them before it touches anything.
 * Payment and the grade step come afterwards, and storing the changed character is left to the
 * caller.
 */
#include "mainbase/roster/charactergradeupgrader.h"

#include "data/roster/characters/charactercardutil.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

static void require(bool isMet, const std::string& refusal) {
    if (!isMet) throw InvalidOperationException(refusal);
}

void CharacterGradeUpgrader::validateLevelForLevelUp(const DormitoryService& dormitory,
                                                     const CharacterRecord& character) {
    constexpr int HIGHEST_LEVEL = 100;
    // Existence comes first, then the cap of the grade, then the general limit. Both limits are
    // exclusive: a character at level 99 may still rise if its grade allows it, one at 100 may
    // not.
    require(!dormitory.checkIfNotExist(character), "!Character not exist");
    require(character.level < CharacterCardUtil::getGradeLevelMaxCap(character.grade),
            formatText("!G{0} Max Level Reached", character.grade));
    require(character.level < HIGHEST_LEVEL, "!Max Level Reached");
}

std::pair<bool, bool> CharacterGradeUpgrader::validateResourcesForLevelUp(const WalletService& wallet,
                                                                          const CharacterRecord& character,
                                                                          int& exp, int& cost) {
    Info<CharacterLevelInfo> next;
    CharacterLevelInfo::manager().tryGetValue(character.level + 1, next);
    exp = cost = next ? next->expToNextLevel : -1;
    return {next && wallet.getTotalEssence() >= exp, next && wallet.isGoldSufficient(cost)};
}

void CharacterGradeUpgrader::tryConsume(WalletService& wallet, std::int64_t exp, std::int64_t cost) {
    // Both balances are checked before either is touched. Amounts of 0 or less are refused, which
    // also catches the -1 that stands for no next level.
    require(exp > 0 && cost > 0 && wallet.getTotalEssence() >= exp && wallet.isGoldSufficient(cost),
            "!Not enough resources");
    wallet.useEssence(exp);
    wallet.useGold(cost);
}

void CharacterGradeUpgrader::validateMaterialsForUpgrade(const CharacterRecord& core,
                                                         const List<CharacterRecord>& materials) {
    const std::string TOO_FEW = "!Material not enough", WRONG = "!Material not match";
    auto step = CharacterGradeConfigInfo::getNextGradeConfig(core.grade);
    require(step.valid(), "Grade Max Reached");
    if (step.needSameCard) {
        // The size is checked before the indexing. An empty record among the first `costCount`
        // places is refused here, as its card does not match.
        require(std::ssize(materials) >= step.costCount, TOO_FEW);
        for (int i = 0; i < step.costCount; ++i) require(materials[i].cardId == core.cardId, WRONG);
    }
    // Counts valid records, not places: for a step that costs 1, a list of one character and one
    // empty record is enough.
    require(std::ranges::count_if(materials, &CharacterRecord::isValid) >= step.costCount, TOO_FEW);
    for (auto& material : materials) {
        if (!material.isValid()) continue;
        // A character listed twice would be counted twice but could be given up only once, hence
        // the demand for a count of 1.
        require(material.grade == step.costGrade, WRONG);
        // Materials are gone afterwards: neither the core nor a member of the team may be one.
        require(material != core && !material.inTeam() && std::ranges::count(materials, material) == 1,
                WRONG);
    }
}

void CharacterGradeUpgrader::upgradeCharacterGrade(CharacterRecord& core) {
    core.grade = CharacterCardUtil::getNextGrade(core.grade);
}

}
