#pragma once
// The view of a light icon. Its file names no references: each part is found by the name of its object.
#include "gameui/icons/iconparts.h"
#include "gameui/icons/squareicondisplayinfo.h"
#include "ui/graphics/spritebinder.h"

namespace Tavik {

class SquareItemIconUIComponent : public SceneComponent {
public:
    void onCreated() override { bindUIE(); }
    void bindUIE();

    void setDisplay(const SquareIconDisplayInfo_Item& info);
    void setDisplay(const SquareIconDisplayInfo_Character&) {}
    void setDisplay(const SquareGearDisplayInfo_Gear&) {}

    void setMainGrade(int mainGrade);
    void setSubGrade(std::optional<int> subGrade);
    void setRarity(const std::string& rarity);
    void setCount(std::optional<int> count);
    void setItemImage(const std::string& name);  // a blank name hides it
    // By its name, or else as the function loads it. Only the one that was asked for last is shown.
    void setCharacterImage(const std::string& name, const SquareIconDisplayInfo_Item::PictureLoader& asyncFn);
    void setGearType(std::optional<GearType> gearType, int mainGrade, std::optional<int> level);

    Ref<runtime::Label> UIE_Text_Item_Count, UIE_SubGrade_Level_Text, UIE_Text_Gear_Lv;
    Ref<ViewStatefulBinder> UIE_Rarity_State;
    Ref<VoStatefulUIImage> UIE_MainGrade_Background, UIE_MainGrade_Frame, UIE_SubGrade_Background;
    Ref<RectTransform> UIE_SubGrade_Level_Parent;
    Ref<UI::ViewImageBinder> UIE_Image_Icon_Item, UIE_Image_Icon_Character;
    Ref<VoStatefulUIImage> UIE_Gear_Type_Background, UIE_Gear_Type_Icon;
    Ref<VoStatefulUIColor> UIE_Gear_Type_Icon_Color;  // on the object "UIE_Gear_Type_Icon"

private:
    FutureControl<Ptr<Sprite>> _characterImage{this};
};

// Ties one field of that component to the object of a name.
struct UIEBindAttribute {
    std::string_view bindName, typeName;
    bool (*take)(SquareItemIconUIComponent& component,
                 const SceneObject& from);  // false: it has no such part

    // Fills all fields from the first objects that fit, inactive ones too. Logs what it cannot find.
    static void bind(SquareItemIconUIComponent& component);
};

class SquareItemIconBinder : public ViewBinder {
public:
    Ref<SquareItemIconUIComponent> target;
    void fields(FieldList& f);

    void onCreated() override { takeOwn(target); }
    void monitorProperties() override;

private:
    template <class Display> void forward();
};

}
