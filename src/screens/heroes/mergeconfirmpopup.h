#pragma once
// The last question before heroes are merged: what the core gains, who is used up, and what comes back.
#include "gameui/icons/squareuiiconelement.h"
#include "screens/lists/charactercard.h"
#include "screens/parts/confirmationpopup.h"
#include "ui/element/sequence.h"

namespace Tavik {

class CharacterMergeConfirmPopup final : public ConfirmationPopup {
public:
    CharacterMergeConfirmPopup();

    void setInfo(const CharacterRecord& selectedRec);
    void setMaterialInfo(const List<CharacterRecord>& selectedMaterials);

    Ref<RectTransform> confirmButtonRect;  // where tutorials point

private:
    void showRefund(int essence, int gold);

    CharacterListCardUI _before{*this, "upgradeFromDisplay"}, _after{*this, "upgradeToCharacterIcon"};
    StaticUISequence<CharacterListCardUI> _materials{*this, "materialCharacters"};
    StaticUISequence<SquareUIIconElement> _refund{*this, "refundPart"};
    SpriteElement _gradeImage{*this, "gradeImage"};
};

}
