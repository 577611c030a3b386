#pragma once
// Undoes what has gone into a piece of gear: all of its levels, or its last merge. Each tab shows what would
// come back.
#include "gameui/icons/squareuiiconelement.h"
#include "ui/choice/tabs.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class GearRecyclePopup final : public PopupPanelElement {
public:
    MEMBER_ENUM(RecycleMode, std::int32_t, levelDown, gradeDown);

    // Whether there is anything to undo.
    static bool hasLevels(const GearRecord& gear) { return gear.level > 1; }
    static bool hasGrades(const GearRecord& gear) { return gear.grade > 10; }

    GearRecyclePopup();
    void hidePanel() override;
    void show(const GearRecord& gearRecord, RecycleMode mode);  // and follows the piece from then on
    void displayMode(RecycleMode mode);

    // The lower parts of the two tabs.
    struct GearLevelDownView : UIElement {
        explicit GearLevelDownView(UIElement& popup);
        VoEvent<> gearLevelDownButtonClickedEvent;
        ButtonElement gearLevelDownButton{*this, "gearLevelDownButton"};
    };
    struct GearGradeDownView : UIElement {
        explicit GearGradeDownView(UIElement& popup);
        VoEvent<> gearGradeDownButtonClickedEvent;
        ButtonElement gearGradeDownButton{*this, "gearGradeDownButton"};
    };

private:
    void updateContent(const GearRecord& record, RecycleMode mode);
    void showRefund();
    void levelDown();
    void gradeDown();

    ButtonElement _backButton{*this, "backButton"}, _blocking{*this, "blocking"};
    SquareUIIconElement _gearIcon{*this, "gearIcon"};
    TabsGroupElement<RecycleMode> _tabs{*this, "tabs"};
    GearLevelDownView _levelDownPart{*this};
    GearGradeDownView _downGradePart{*this};
    StateControlElement<ActiveInactiveState> _levelDownTabText{*this, "levelDownTabText"};
    StateControlElement<ActiveInactiveState> _gradeDownTabText{*this, "gradeDownTabText"};
    StaticUISequence<SquareUIIconElement> _refund{*this, "refundItemList"};
    UIElement _nothingToUndo{*this, "nothingToUndo"};

    GearRecord _gearRecord;
    RecycleMode _recycleMode = RecycleMode::levelDown;
    Registration _following;
    RegistrationGroup _taps;
};

}
