/*
 * Shows what merging a hero changes and what the materials give back. The constructor sets up two
 * material slots and two refund icons, which the later methods reach by index. The hero and his
 * materials are filled in by separate calls that do not depend on each other.
 */
#include "screens/heroes/mergeconfirmpopup.h"

#include "data/config/gamestyle.h"
#include "data/roster/characters/characterlevelinfo.h"
#include "screens/heroes/mergepreview.h"

namespace Tavik {

CharacterMergeConfirmPopup::CharacterMergeConfirmPopup() {
    _materials.initSequence(2);
    for (int index : {0, 1}) _refund.addElement(index);
    keepRectOf(confirmButton, confirmButtonRect);
}

void CharacterMergeConfirmPopup::setInfo(const CharacterRecord& selectedRec) {
    // A blank or unknown id leaves the popup as it was.
    if (trimText(selectedRec.cardId).empty()) return;
    auto& info = CharacterCardInfo::manager().get(selectedRec.cardId);
    if (!info) return;
    MergePreview preview(selectedRec);
    auto &before = preview.before, &after = preview.after;
    showPlainly(_before, before.record);
    showPlainly(_after, after.record);
    setProperty("nameText", info->getLocalizedName());
    setProperty("statText", formatText("G{0}", after.record.grade));
    setProperty("level", toText(before.levelCap));
    setProperty("toLevel", toText(after.levelCap));
    setProperty("hp", toText(before.hp));
    setProperty("toHp", toText(after.hp));
    setProperty("atk", toText(before.attack));
    setProperty("toAtk", toText(after.attack));

    auto skills = preview.skillChanges();
    setProperty("skillDesc", skills);
    // The grade picture belongs to the skill text and goes away when the step changes no skill.
    _gradeImage.setEnabled(!skills.empty());
    _gradeImage.setColor(GameStyle::GradeColor::getCharacterColor32(after.record.grade));
}

void CharacterMergeConfirmPopup::setMaterialInfo(const List<CharacterRecord>& selectedMaterials) {
    int essence = 0, gold = 0;
    // Runs over the slots, not the list. With one material the second slot gets an empty record,
    // which replaces what an earlier call put there, and a third material would be ignored.
    for (int i = 0; i < _materials.size(); ++i) {
        auto material = i < std::ssize(selectedMaterials) ? selectedMaterials[i] : CharacterRecord();
        showMaterial(_materials[i], material);
        if (material.cardId.empty()) continue;
        // The refund is the cost of raising the material from level 1 to its present one, added up
        // over the slots.
        auto [itsEssence, itsGold] = CharacterLevelInfo::getCostBetweenLevel(1, material.level);
        essence += itsEssence;
        gold += itsGold;
    }
    showRefund(essence, gold);
}

void CharacterMergeConfirmPopup::showRefund(int essence, int gold) {
    using enum GameConfig::CurrencyKey::Type;
    // With 0 essence and 300 gold the row shows just its second icon, and with nothing to return
    // the whole row is hidden.
    _refund.setEnabled(essence != 0 || gold != 0);
    _refund[0].setEnabled(essence != 0);
    _refund[0].setCurrency(Essence, essence);
    _refund[1].setEnabled(gold != 0);
    _refund[1].setCurrency(SoftCurrency, gold);
}

}
