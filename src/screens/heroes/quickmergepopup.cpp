/*
 * Lists the proposed merges as rows with a toggle, each showing a core, his materials and the
 * grade he would reach. The interactor fills the rows and, on confirmation, reads their toggles
 * and indices before it hides the popup.
 */
#include "screens/heroes/quickmergepopup.h"

#include "data/roster/characters/charactercardutil.h"
#include "screens/heroes/mergepreview.h"

namespace Tavik {

CharacterQuickMergeListItem::CharacterQuickMergeListItem(int index) : index(index) {
    _materials.initSequence(2);
    // Each merge starts out accepted; the player switches off those he does not want.
    _toggle.setCurrentValue(true);
}

void CharacterQuickMergeListItem::setCoreCharacter(const CharacterRecord& characterRecord) {
    if (!characterRecord.isValid()) return;
    int nextGrade = CharacterCardUtil::getNextGrade(characterRecord.grade);
    _rarity.setCurrentState(CharacterCardUtil::getMainGrade_SingleDigit(nextGrade));
    showPlainly(_core, characterRecord);
}

void CharacterQuickMergeListItem::setMaterialCharacters(const CharacterRecord& first,
                                                        const CharacterRecord& second) {
    showMaterial(_materials[0], first);
    showMaterial(_materials[1], second);
}

void CharacterQuickMergePopup::addItem(const CharacterMergeSet& set) {
    // The size before adding is the row's index: the first row gets 0, the second 1.
    auto row = makePtr<CharacterQuickMergeListItem>(detailListSeq.size());
    row->setCoreCharacter(set.core);
    row->setMaterialCharacters(set.firstMaterials, set.secondMaterials);
    detailListSeq.addElement(row);
}

void CharacterQuickMergePopup::hidePanel() {
    clearItems();
    ConfirmationPopup::hidePanel();
}

}
