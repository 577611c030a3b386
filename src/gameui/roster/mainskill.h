#pragma once
// A character's weapon in his details: its icon, its name, what it does, and how he fights with it.
#include "ui/element/displays.h"

namespace Tavik {

struct CharacterCardInfo;

struct MainSkillUIElement : UIElement {
    using UIElement::UIElement;
    SpriteElement mainWeaponIcon{*this, "skillbar_icon_skill"};

    void setWeapon(const CharacterCardInfo& info);  // changes nothing where his weapon is in no table
};

}
