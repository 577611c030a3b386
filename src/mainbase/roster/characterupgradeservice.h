#pragma once
// Raises characters: a level for essence and as much gold, a grade by merging others into them. What is
// refused shows a toast, answers false and changes nothing.
//
// A record that is handed in only names a character: what counts is the stored one, and the caller's is
// brought up to date.
#include "data/rewards/rewardrecord.h"
#include "mainbase/roster/charactermerges.h"
#include "mainbase/services/mainbaseservices.h"

namespace Tavik {

class CharacterUpgradeService : public IMainBaseService {
public:
    using CharacterMergeSet = Tavik::CharacterMergeSet;
    using Characters = List<CharacterRecord>;

    void register_(PlayerDataGateway& playerDataGateway) override;
    void unregister() override { _serviceRegistrations.unregister(); }

    // --- levels

    bool isLevelMax(const CharacterRecord& character, bool isShowMessage) const;
    // What the next level costs, and whether there is enough essence and enough gold.
    std::pair<bool, bool> checkEnoughResources(const CharacterRecord& character, int& exp, int& cost) const;
    // The same, but it throws InvalidOperationException unless there is.
    void validateResourcesForLevelUp(const CharacterRecord& character, int& exp, int& cost) const;
    bool tryLevelUpAndSave(CharacterRecord& character);
    bool tryLevelUpToMaxAndSave(CharacterRecord& character);  // as far as the wallet and the grade allow

    // --- merges. What the levels of the materials have cost comes back.

    bool tryMerge(CharacterRecord& core, const Characters& materials, bool notify);
    bool tryMergeAndSave(CharacterRecord& core, const Characters& materials);
    // Adds a line to `rewardList` for each core that has risen.
    void tryQuickMergeAndSave(const List<CharacterMergeSet>& sets, List<RewardRecord>& rewardList);
    void getRefundItemsFromCharacterMaterials(const Characters& materials);

    // --- what could be done, among these characters or else among all

    List<CharacterMergeSet> findQuickMergeSet(const Characters* allCharacters, bool checkUsed) const;
    bool isAbleToUpgrade(const CharacterRecord& core, const CharacterUpgradeConfig& step,
                         const Characters* candidates = nullptr) const;
    List<int> findAllAbleToUpgrade(const Characters* allCharacters = nullptr) const;  // places in that list
    List<int> findAllAbleToLevelUp(const Characters* allCharacters = nullptr) const;  // in the dormitory

    // --- badges: the two marks of each character, and whether there is a quick merge

    IReadOnlyReactiveProperty<bool>& anyCharacterAbleToUpgrade() { return _anyCharacterAbleToUpgrade; }
    void handleDormitoryChanged();
    void triggerCharacterUpgradeCheck() { handleDormitoryChanged(); }
    void handleCurrencyChanged(const CurrencyRecord& record);  // sets marks, but takes none away

private:
    void raiseLevel(CharacterRecord& character, int levels, std::int64_t price);

    ReactiveProperty<bool> _anyCharacterAbleToUpgrade;
    RegistrationGroup _serviceRegistrations;
};

}
