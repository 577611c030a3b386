#pragma once
// The scenery behind the gacha page, in which the first hero of the chosen banner stands.
#include "core/futures/control.h"
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

NAMED_ENUM(GachaBackGroundState, std::int32_t, Gear, Common_Character, CharacterPickUp_One,
           CharacterPickUp_Two);

class GachaBackground : public StateControlElement<GachaBackGroundState> {
public:
    GachaBackground(Parent parent, std::string_view path);

    // Shows the first of them when its portrait has loaded, in a state that has a place for one.
    void setCharacterIcon(const List<std::string>& characterIds);
    void setCharacterIcon(SpriteElement& iconElement, const std::string& characterId);

    UIElement gear{*this, "gear"}, normal{*this, "normal"}, pickup{*this, "pickup"};
    SpriteElement characterPickUp_Two_Icon_1{normal, "character"},
        characterPickUp_One_Icon{pickup, "character"};

private:
    void onChangeState(GachaBackGroundState state) final;
    FutureControl<Ptr<Sprite>> _portrait{this};
};

}
