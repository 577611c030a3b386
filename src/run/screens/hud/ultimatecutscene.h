#pragma once
// The lead's portrait and the name of his ultimate, which sweep over the field when he casts it.
#include "ui/element/displays.h"

namespace Tavik {

class UltimateCutscenePanel : public UIElement {
public:
    static constexpr auto ultimateNameTextLabel = "ultimateName";

    UltimateCutscenePanel(Parent parent, std::string_view path) : UIElement(parent, path, Enable::Off) {}
    ~UltimateCutscenePanel() override { animationReg.dispatch(); }

    SpriteElement UIE_Image_Character_Portrait{*this, "character"};

    void show();                  // it hides by itself
    void setCharacterPortrait();  // once a battle, so that the picture is loaded in time

private:
    TaskCancelAction animationReg;
    FutureControl<Ptr<Sprite>> _portrait{this};
};

}
