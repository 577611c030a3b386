#pragma once
// The last question before gear is merged: what the piece gains, what is used up, and what comes back.
#include "screens/gear/mergepreview.h"
#include "screens/parts/confirmationpopup.h"
#include "ui/element/sequence.h"

namespace Tavik {

class GearMergeInfoPopup final : public ConfirmationPopup {
public:
    GearMergeInfoPopup();
    void handleBackButtonClicked() { hidePanel(); }

    void setInfo(const GearRecord& selectedGearRecord, const Info<GearInfo>& gearInfo);
    void setUpgradeInfo(const GearRecord& record, const GearInfo& gearInfo, const GearGradeInfo& gradeInfo) {
        _gains.show(record, gearInfo, gradeInfo);
    }
    void setMaterialInfo(const List<GearMaterial>& selectedMaterials, int fullGrade);
    void setRefund(const List<GearMaterial>& selectedMaterials, GearType gearType);  // what their levels cost

private:
    SquareUIIconElement _before{*this, "gearDisplay"}, _after{*this, "upgradeToGearIcon"};
    StaticUISequence<SquareUIIconElement> _materials{*this, "materialGears"}, _refund{*this, "refundPart"};
    GearMergeGains _gains{*this};
};

}
