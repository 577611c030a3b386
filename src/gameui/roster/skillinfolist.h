#pragma once
// What the skills of a character or a piece of gear do, line by line. Each line bears the colour of the grade
// that unlocks it, and is dim until then. For an id that is in no table the list is empty.
#include "ui/element/displays.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

struct UISkillInfoListItem : UIElement {
    using UIElement::UIElement;
    StateControlElement<ActiveInactiveState> skillDescTextStateControl{*this, "skillDescText"};
    TextElement skillDescText{*this, "skillDescText"};
    SpriteElement gradeImage{*this, "gradeImage"};

    void setSkill(std::string_view text, int grade, bool isActive, bool isGear);
};

struct UICharacterSkillInfoList : UIElement {
    using UIElement::UIElement;
    StaticUISequence<UISkillInfoListItem> skillItemList{*this, "skillItemList"};

    void setCharacterSkillSet(const std::string& characterId, int grade);  // a line for each skill
    void setCharacterUltimateSkill(const std::string& characterId);
};

struct UIGearSkillInfoList final : StaticUISequence<UISkillInfoListItem> {
    UIGearSkillInfoList(Parent parent = {}, std::string_view path = {}) : StaticUISequence(parent, path) {}

    void setGearSkill(const std::string& gearId, int grade);  // a line for each level of its skill
};

}
