/*
 * Carries out level-ups and merges on the stored characters and keeps the marks that show what is
 * possible. An action reads the stored record, lets the rules refuse inside `attempt`, and only
 * then changes wallet, dormitory and achievements. Changes to the dormitory or the currencies come
 * back through the handlers set up in register_, which renew the marks. Quick merges hold back the
 * notification of each single merge and renew the marks once at the end.
 */
#include "mainbase/roster/characterupgradeservice.h"

#include "data/roster/characters/charactercardutil.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/roster/charactergradeupgrader.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/services/mainbasescreens.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

using Characters = CharacterUpgradeService::Characters;
using Rules = CharacterGradeUpgrader;

namespace {

WalletService& wallet() { return MainBaseServices::wallet(); }

void toast(const std::string& text) { MainBaseScreens::current().showToast(text, 0.5f); }

// False when the step is refused.
bool attempt(const std::function<void()>& step, bool isShowMessage = true) {
    // Catches only the exception that the rules use for a refusal; anything else passes through to
    // the caller.
    try {
        step();
        return true;
    } catch (const InvalidOperationException& refusal) {
        if (isShowMessage) toast(refusal.message());
        return false;
    }
}

// Looks the character up by its key and throws when it is gone. Call it inside `attempt`, or where
// the character is known to exist.
CharacterRecord stored(const CharacterRecord& character) {
    auto found = MainBaseServices::dormitory().getDormmate(character.key);
    if (!found.isValid()) throw InvalidOperationException("!Character not exist");
    return found;
}

// Null stands for the whole dormitory. The result is a copy, so changing it leaves the stored
// records alone.
Characters theseOrAll(const Characters* characters) {
    auto& all = MainBaseServices::dormitory().getAllDormmates();
    return characters ? *characters : Characters(all.begin(), all.end());
}

bool canPayForLevels(std::int64_t price) {
    return wallet().getTotalEssence() >= price && wallet().isGoldSufficient(price);
}

bool isBelowCap(int level, int grade) { return level < CharacterCardUtil::getGradeLevelMaxCap(grade); }

bool isAbleToLevelUp(const CharacterRecord& character) {
    // The second part of the cost is the gold. It is tested against both currencies, because a
    // level takes as much essence as gold.
    return character.isValid() && isBelowCap(character.level, character.grade) &&
           canPayForLevels(
               CharacterLevelInfo::getCostBetweenLevel(character.level, character.level + 1).second);
}

}

void CharacterUpgradeService::register_(PlayerDataGateway&) {
    // Dropping the old registrations first keeps a repeated call from having each change handled
    // twice.
    _serviceRegistrations.unregister();
    _serviceRegistrations += MainBaseServices::dormitory().dormitoryChangedObservable().register_(
        [this](auto&) { handleDormitoryChanged(); });
    _serviceRegistrations +=
        wallet().currencyChangedEvent().register_([this](auto& record) { handleCurrencyChanged(record); });
}

// --- levels

bool CharacterUpgradeService::isLevelMax(const CharacterRecord& character, bool isShowMessage) const {
    // True for whatever refusal the level rules give, so a character that is not in the dormitory
    // counts as well.
    return !attempt([&] { Rules::validateLevelForLevelUp(MainBaseServices::dormitory(), character); },
                    isShowMessage);
}

std::pair<bool, bool> CharacterUpgradeService::checkEnoughResources(const CharacterRecord& character,
                                                                    int& exp, int& cost) const {
    return Rules::validateResourcesForLevelUp(wallet(), character, exp, cost);
}

void CharacterUpgradeService::validateResourcesForLevelUp(const CharacterRecord& character, int& exp,
                                                          int& cost) const {
    // `exp` and `cost` are filled in before the check, so the caller has the price even when this
    // throws.
    auto [hasEssence, hasGold] = checkEnoughResources(character, exp, cost);
    if (!hasEssence || !hasGold) throw InvalidOperationException("!Essence or gold not enough");
}

bool CharacterUpgradeService::tryLevelUpAndSave(CharacterRecord& character) {
    if (!MainBaseServices::areRegistered()) return false;
    return attempt([&] {
        // Replaces the caller's record at once, so it is up to date even when a later check
        // refuses the level.
        character = stored(character);
        Rules::validateLevelForLevelUp(MainBaseServices::dormitory(), character);
        int exp = 0, cost = 0;
        validateResourcesForLevelUp(character, exp, cost);
        // `cost` is enough here, as the rules put the same number into `exp`.
        raiseLevel(character, 1, cost);
    });
}

bool CharacterUpgradeService::tryLevelUpToMaxAndSave(CharacterRecord& character) {
    if (!MainBaseServices::areRegistered()) return false;
    return attempt([&] {
        character = stored(character);
        Rules::validateLevelForLevelUp(MainBaseServices::dormitory(), character);
        int level = character.level;
        std::int64_t price = 0;
        // Adds up levels while the total can still be paid. With 100 of each currency and steps of
        // 30, 40 and 50, it stops after two levels at a price of 70, since the third would bring
        // it to 120.
        for (Info<CharacterLevelInfo> row; isBelowCap(level, character.grade); ++level) {
            if (!CharacterLevelInfo::manager().tryGetValue(level, row))
                throw InvalidOperationException("!Level Max Reached");
            if (!canPayForLevels(price + row->expToNextLevel)) break;
            price += row->expToNextLevel;
        }
        // When not even one level can be paid, the price is still 0. tryConsume refuses that, so
        // the player sees a toast and nothing changes.
        raiseLevel(character, level - character.level, price);
    });
}

void CharacterUpgradeService::raiseLevel(CharacterRecord& character, int levels, std::int64_t price) {
    OneWrite write;
    // Comes before the other changes because it can throw: a refusal then leaves level,
    // achievement and dormitory as they were.
    Rules::tryConsume(wallet(), price, price);
    character.level += levels;
    MainBaseServices::achievement().increment("characterLevelUpCount", levels);
    MainBaseServices::dormitory().updateCharacterRec(character, /*notify=*/true);
    character = stored(character);  // with its new marks
    savePlayerData();
}

// --- merges

bool CharacterUpgradeService::tryMerge(CharacterRecord& core, const Characters& materials, bool notify) {
    if (!MainBaseServices::areRegistered()) return false;
    // Holds the stored versions of the materials. The check and the refund use these, so an
    // outdated level in the caller's list cannot alter what is paid back.
    Characters spent;
    bool isAllowed = attempt([&] {
        for (auto& material : materials)
            spent.push_back(material.isValid() ? stored(material) : CharacterRecord());
        // Up to here nothing has been changed, which lets a refusal simply return false.
        Rules::validateMaterialsForUpgrade(stored(core), spent);
    });
    if (!isAllowed) return false;

    OneWrite write;
    getRefundItemsFromCharacterMaterials(spent);
    MainBaseServices::dormitory().removeCharacters(spent);
    // Read again after the removal, so that whatever this changed in the core's record is not
    // overwritten with old values. The rules have made sure that the core is not among the
    // materials.
    core = stored(core);
    Rules::upgradeCharacterGrade(core);
    // Has to follow both the removal and the new grade: the mark is about the next step, and the
    // spent characters can no longer serve for it.
    core.setUpgradable(isAbleToUpgrade(core, CharacterGradeConfigInfo::getNextGradeConfig(core.grade)));
    MainBaseServices::dormitory().updateCharacterRec(core, notify);
    MainBaseServices::achievement().increment("characterMergeCount", 1);
    MainBaseServices::achievement().raiseTo("characterGrade", core.grade);
    return true;
}

bool CharacterUpgradeService::tryMergeAndSave(CharacterRecord& core, const Characters& materials) {
    OneWrite write;
    if (!tryMerge(core, materials, /*notify=*/true)) return false;
    savePlayerData();
    return true;
}

void CharacterUpgradeService::tryQuickMergeAndSave(const List<CharacterMergeSet>& sets,
                                                   List<RewardRecord>& rewardList) {
    OneWrite write;
    // A copy, because tryMerge brings the core up to date and the reward line needs its new grade.
    // A set that is refused does not stop the ones after it.
    for (auto set : sets) {
        if (tryMerge(set.core, {set.firstMaterials, set.secondMaterials}, /*notify=*/false))
            rewardList.emplace_back(set.core.cardId, ProductRewardCommandType::GiveCharacter, /*count=*/1,
                                    set.core.grade, /*level=*/1);
        else
            toast(set.core.cardId + " CharacterMergeInteractor.QuickMergeFail");
    }
    savePlayerData();
    // Makes up for the merges above, which ran with `notify` off, by working out the marks once
    // for the final state.
    handleDormitoryChanged();
}

void CharacterUpgradeService::getRefundItemsFromCharacterMaterials(const Characters& materials) {
    int essence = 0, gold = 0;
    for (auto& material : materials) {
        if (!material.isValid()) continue;
        // A material at level 5 gives back what the way from 1 to 5 costs. Empty records, such as
        // the unused second place of a quick merge, are skipped.
        auto [itsEssence, itsGold] = CharacterLevelInfo::getCostBetweenLevel(1, material.level);
        essence += itsEssence;
        gold += itsGold;
    }
    wallet().addCurrency(Currency::ESSENCE, essence);
    wallet().addCurrency(Currency::GOLD, gold);
}

// --- what could be done

List<CharacterMergeSet> CharacterUpgradeService::findQuickMergeSet(const Characters* allCharacters,
                                                                   bool checkUsed) const {
    return CharacterMerges::findQuickMergeSet(theseOrAll(allCharacters), checkUsed);
}

bool CharacterUpgradeService::isAbleToUpgrade(const CharacterRecord& core, const CharacterUpgradeConfig& step,
                                              const Characters* candidates) const {
    return CharacterMerges::isAbleToUpgrade(core, step, theseOrAll(candidates));
}

List<int> CharacterUpgradeService::findAllAbleToUpgrade(const Characters* allCharacters) const {
    auto all = theseOrAll(allCharacters);
    // The list serves as cores and as candidates at once; isMaterial keeps a core from counting as
    // its own material.
    return ListExtensions::selectIndex(all, [&](auto& core) {
        return CharacterMerges::isAbleToUpgrade(
            core, CharacterGradeConfigInfo::getNextGradeConfig(core.grade), all);
    });
}

List<int> CharacterUpgradeService::findAllAbleToLevelUp(const Characters* allCharacters) const {
    OrderedMap<int, List<int>> byLevel;
    // Gathers places by level: with levels 3, 5 and 3 at places 0, 1 and 2, places 0 and 2 end up
    // side by side. Characters with a negative place are left out.
    for (auto& character : theseOrAll(allCharacters))
        if (character.indexOfDormitory >= 0 && isAbleToLevelUp(character))
            byLevel.obtain(character.level).push_back(character.indexOfDormitory);
    List<int> all;
    for (auto [level, places] : byLevel) all.insert(all.end(), places.begin(), places.end());
    return all;
}

// --- badges

void CharacterUpgradeService::handleDormitoryChanged() {
    auto all = theseOrAll(nullptr);
    auto upgradable = findAllAbleToUpgrade(&all);
    for (int place = 0; place < std::ssize(all); ++place) {
        // Relies on the places from findAllAbleToUpgrade being in ascending order. Both marks are
        // set or cleared here, in contrast to the currency handler.
        all[place].setUpgradable(std::ranges::binary_search(upgradable, place));
        all[place].setAbleToLevelUp(isAbleToLevelUp(all[place]));
        // This method itself handles changes of the dormitory, so a write that announced a change
        // from here would call it again.
        playerSave().dormitory->unsafeUpdateRecord(place, all[place]);
    }
    _anyCharacterAbleToUpgrade.setValue(!findQuickMergeSet(&all, /*checkUsed=*/true).empty());
}

void CharacterUpgradeService::handleCurrencyChanged(const CurrencyRecord& record) {
    // Levels are paid with these two, so a change in another currency cannot make one affordable.
    if (record.key != Currency::ESSENCE && record.key != Currency::GOLD) return;
    for (int place : findAllAbleToLevelUp()) {
        auto character = MainBaseServices::dormitory().getDormmate(place);
        // Characters already marked are passed over, which spares the dormitory a needless update.
        if (character.isAbleToLevelUp) continue;
        character.setAbleToLevelUp(true);
        playerSave().dormitory->updateRecord(character);
    }
}

}
