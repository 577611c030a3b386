#pragma once
// A character's skills in his details, with a switch that shows his ultimate in their place.
#include "data/roster/characters/charactercardinfo.h"
#include "gameui/roster/skillinfolist.h"
#include "ui/choice/segments.h"

namespace Tavik {

class SkillInfoListUIElement : public UIElement {
public:
    SkillInfoListUIElement(Parent parent = {}, std::string_view path = {});

    StatefulSegmentElement skillTypeSegment{*this, "skillTypeSegment", 2};
    UICharacterSkillInfoList skillInfoList{*this, "skillInfoList"};
    UICharacterSkillInfoList ultimateSkillInfoList{*this, "ultimateSkillInfoList"};
    StateControlElement<CharacterUltimateType> UIE_UltimateTypeTag{ultimateSkillInfoList,
                                                                   "UIE_UltimateTypeTag"};

    // For its popup to call when it shows and hides. It always begins with the skills.
    void onEnable();
    void onDisable() { _utilDisableRegs.unregister(); }

    void handleSkillTypeChanged(int value);
    void setInfo(const CharacterCardInfo& info, int skillUnlockGrade);

private:
    RegistrationGroup _utilDisableRegs;
};

}
