#pragma once
// Runs the screens on which heroes are merged. The player picks a core, then the materials that his next
// grade takes, and confirms; or he lets many merges of equal heroes be made at once.
//
//   CharacterMergeFsPopup* popup = nullptr;
//   MainBaseUIRouter::characterMerge().openPopupAsync({}, stateId, popup).onComplete(...);
//   page.adjustCanvasForFullScreenPanel(popup);
//
// Heroes are named by their place in the dormitory, which is also the `index` of their cards.
#include "core/names.h"
#include "core/states/stateid.h"
#include "data/roster/characters/charactercardsorter.h"
#include "mainbase/roster/charactermerges.h"

namespace Tavik {

class CharacterListCardUI;
class CharacterMergeConfirmPopup;
class CharacterMergeFsPopup;
class CharacterQuickMergePopup;
class DormitoryData;

class CharacterMergeInteractor {
public:
    // With that hero as the core, or with none for an empty record. False when the player has left the
    // screen.
    Future<bool> openPopupAsync(const CharacterRecord& characterRecord, const StateID& currentState,
                                CharacterMergeFsPopup*& popup);
    void deactivate();  // lets go of everything; a future that is still open fails

    CharacterRecord getSelected() const { return characterAt(_selectedIndex); }  // empty: none
    List<CharacterRecord> selectedMaterials() const;                             // two, empty or not

    // ---- Choosing

    void handleDormitoryChanged(const DormitoryData& data);
    void handleSortChanged(RosterSorter::SortType sortType);
    void updateQuickMergeButtonDot(bool value);
    void onListCardSelected(int cardIndex, bool isEquipping);
    void onMaterialCardClicked(int slot);
    void onCoreCardClicked(int index);
    void onBackButtonClicked();  // drops the core; without one it leaves

    // ---- One merge

    void onMergeButtonClicked();
    void handleConfirmMergeButtonClicked();
    void handleConfirmMergePopupHid();
    void handlePopupClosed(bool isConfirm);

    // ---- Many

    void onQuickMergeButtonClicked();
    void handleConfirmQuickMergeButtonClicked();
    void handleQuickMergePopupHide();

private:
    static constexpr int NOBODY = -1;

    void listenToPopup();
    void leave();
    void fillList();
    void resetSelected(const CharacterRecord& core);
    void setMaterial(int index);
    void showMaterials();
    void sortingCharacterList();
    int arrangeAsCore(CharacterListCardUI& card) const;
    int arrangeAsMaterial(CharacterListCardUI& card, const CharacterUpgradeConfig& step) const;
    void gradeAll();

    CharacterRecord characterAt(int index) const;
    CharacterUpgradeConfig nextStep() const;
    int slotOf(int index) const;

    CharacterMergeFsPopup* _mergeFsPopup = nullptr;
    CharacterMergeConfirmPopup* _mergeConfirmPopup = nullptr;
    CharacterQuickMergePopup* _quickMergePopup = nullptr;
    const StateID* _currentState = nullptr;
    std::optional<Promise<bool>> _left;

    List<CharacterRecord> _characters;
    CharacterCardSorter _sorter;
    int _selectedIndex = NOBODY;
    std::array<int, 2> _selectedMaterialIndices{NOBODY, NOBODY};
    List<CharacterMergeSet> _mergeList;  // what the quick merge has proposed
    bool _isQuickMerging = false;

    RegistrationGroup _mergeRegistrations, _mergeConfirmRegistrations, _mergeQuickRegistrations;
};

}
