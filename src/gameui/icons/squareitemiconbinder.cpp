/*
 * Finds the parts of a light icon by the names of their objects and puts display values on them.
 * When the component is created, it walks its objects and fills its fields; after that, setDisplay
 * spreads one value over the setters for grade, rarity, count, pictures and gear. The binder
 * listens for three types of display and hands each to the overload that fits. Parts may be
 * missing, so the setters use helpers or test the reference first.
 */
#include "gameui/icons/squareitemiconbinder.h"

#include <algorithm>

#include "data/roster/gearinfo.h"
#include "gameui/icons/squareiconutil.h"
#include "ui/element/states.h"

namespace Tavik {

// ---- finding the parts

namespace {

using Icon = SquareItemIconUIComponent;

// The field is a template argument, so the lambda captures nothing and converts to the plain
// function pointer in `take`. Its result tells whether the object had such a part.
template <class T, Ref<T> Icon::*FIELD> UIEBindAttribute part(std::string_view name) {
    return {name, typeName<T>(),
            [](Icon& icon, const SceneObject& from) { return bool(icon.*FIELD = from.get<T>()); }};
}

std::vector<UIEBindAttribute> allParts() {
    using runtime::Label;
    // UIE_Gear_Type_Icon stands here twice because one object carries both an image and a colour.
    // Keep entries of one name side by side, since reportMissing merges just neighbours.
    return {
        part<Label, &Icon::UIE_Text_Item_Count>("UIE_Text_Item_Count"),
        part<ViewStatefulBinder, &Icon::UIE_Rarity_State>("UIE_Rarity_State"),
        part<VoStatefulUIImage, &Icon::UIE_MainGrade_Background>("UIE_MainGrade_Background"),
        part<VoStatefulUIImage, &Icon::UIE_MainGrade_Frame>("UIE_MainGrade_Frame"),
        part<VoStatefulUIImage, &Icon::UIE_SubGrade_Background>("UIE_SubGrade_Background"),
        part<Label, &Icon::UIE_SubGrade_Level_Text>("UIE_SubGrade_Level_Text"),
        part<RectTransform, &Icon::UIE_SubGrade_Level_Parent>("UIE_SubGrade_Level_Parent"),
        part<UI::ViewImageBinder, &Icon::UIE_Image_Icon_Item>("UIE_Image_Icon_Item"),
        part<UI::ViewImageBinder, &Icon::UIE_Image_Icon_Character>("UIE_Image_Icon_Character"),
        part<VoStatefulUIImage, &Icon::UIE_Gear_Type_Background>("UIE_Gear_Type_Background"),
        part<VoStatefulUIImage, &Icon::UIE_Gear_Type_Icon>("UIE_Gear_Type_Icon"),
        part<VoStatefulUIColor, &Icon::UIE_Gear_Type_Icon_Color>("UIE_Gear_Type_Icon"),
        part<Label, &Icon::UIE_Text_Gear_Lv>("UIE_Text_Gear_Lv"),
    };
}

void reportMissing(const std::vector<UIEBindAttribute>& parts) {
    std::string names;
    // `last` holds the name before this one, so a repeated neighbour is skipped: if both entries
    // of UIE_Gear_Type_Icon are missing, the name is logged once.
    for (std::string_view last; auto& missing : parts)
        if (std::exchange(last, missing.bindName) != missing.bindName)
            names.append(names.empty() ? "" : ", ").append(missing.bindName);
    LogUtil::logError("Cannot find component: " + names);
}

}

void UIEBindAttribute::bind(SquareItemIconUIComponent& component) {
    auto missing = allParts();
    auto takeFrom = [&](const SceneObject& object) {
        // erase_if calls this once for each entry left, so the binding inside runs once too. A
        // bound field leaves the list, and a later object of the same name cannot replace it.
        std::erase_if(missing, [&](const UIEBindAttribute& field) {
            if (field.bindName != object.name) return false;
            if (field.take(component, object)) return true;
            // The name fits but the part is not there. The entry stays, so a later object of this
            // name may still fill it.
            LogUtil::logError(formatText("Cannot find {0}: {1}", field.typeName, object.name));
            return false;
        });
    };
    component.object().visit(takeFrom, true);
    if (!missing.empty()) reportMissing(missing);
}

void SquareItemIconUIComponent::bindUIE() { UIEBindAttribute::bind(*this); }

// ---- showing

void SquareItemIconUIComponent::setDisplay(const SquareIconDisplayInfo_Item& info) {
    // One of the two pictures gets a blank name and hides, so an icon that is used again does not
    // keep the picture of the other kind.
    bool isCharacter = info.iconSlot == SquareIconDisplayInfo_Item::IconSlotType::Character;
    setMainGrade(info.mainGrade);
    setSubGrade(info.subGrade);
    setRarity(info.rarity);
    setCount(info.quantity);
    setItemImage(isCharacter ? "" : info.iconName);
    // Called for items too, because it drops the portrait load that a character shown before may
    // have left running.
    setCharacterImage(isCharacter ? info.iconName : "", isCharacter ? info.iconAsyncFn : nullptr);
    setGearType(info.gearType, info.mainGrade, std::nullopt);
}

void SquareItemIconUIComponent::setMainGrade(int mainGrade) {
    // The number itself names the state: grade 3 selects "3", and a ColorState goes the same way
    // as its integer.
    for (auto& part : {UIE_MainGrade_Background, UIE_MainGrade_Frame, UIE_SubGrade_Background})
        changePart(part, Tavik::toText(mainGrade));
}

void SquareItemIconUIComponent::setSubGrade(std::optional<int> subGrade) {
    // An empty optional compares below any number, so none and 0 both hide the step, while 2 shows
    // "2". The dereference below therefore has a value.
    bool hasSteps = subGrade > 0;
    showPart(UIE_SubGrade_Background, hasSteps);
    showPart(UIE_SubGrade_Level_Parent, hasSteps);
    if (hasSteps) writePart(UIE_SubGrade_Level_Text, Tavik::toText(*subGrade));
}

void SquareItemIconUIComponent::setRarity(const std::string& rarity) {
    if (UIE_Rarity_State) UIE_Rarity_State->changeState(rarity);
}

void SquareItemIconUIComponent::setCount(std::optional<int> count) {
    // A count of 0 is a value and is shown; an empty optional is what hides the label.
    showPart(UIE_Text_Item_Count, count.has_value());
    if (count) writePart(UIE_Text_Item_Count, SquareIconUtil::countText(*count));
}

static void showByName(const Ref<UI::ViewImageBinder>& picture, const std::string& name) {
    // Trimming serves the test alone, and the name is passed on as given. A blank one hides the
    // picture without changing its sprite.
    bool hasName = !trimText(name).empty();
    showPart(picture, hasName);
    if (picture && hasName) picture->doChangeSprite(name);
}

void SquareItemIconUIComponent::setItemImage(const std::string& name) {
    showByName(UIE_Image_Icon_Item, name);
}

void SquareItemIconUIComponent::setCharacterImage(const std::string& name,
                                                  const SquareIconDisplayInfo_Item::PictureLoader& asyncFn) {
    // Has to come first, or a load still running for an earlier display could replace the picture
    // chosen now.
    _characterImage.clear();
    showByName(UIE_Image_Icon_Character, name);
    // A name wins over the loader. The reference is tested here because the callback uses it
    // without a test.
    if (!trimText(name).empty() || !asyncFn || !UIE_Image_Icon_Character) return;
    _characterImage.setFuture(asyncFn(), [this](const Ptr<Sprite>& portrait) {
        UIE_Image_Icon_Character->doChangeSprite(portrait);
        // The blank name has hidden the picture above, so it must be shown again once the portrait
        // is in.
        showPart(UIE_Image_Icon_Character, true);
    });
}

void SquareItemIconUIComponent::setGearType(std::optional<GearType> gearType, int mainGrade,
                                            std::optional<int> level) {
    showPart(UIE_Gear_Type_Background, gearType.has_value());
    // The level is handled before the early return, so it can be shown or hidden without a gear
    // type.
    showPart(UIE_Text_Gear_Lv, level.has_value());
    if (level) writePart(UIE_Text_Gear_Lv, Tavik::toText(*level));
    if (!gearType) return;
    changePart(UIE_Gear_Type_Background, Tavik::toText(mainGrade));
    changePart(UIE_Gear_Type_Icon_Color, Tavik::toText(mainGrade));
    changePart(UIE_Gear_Type_Icon, stateText(*gearType));
}

// ---- the binder

void SquareItemIconBinder::fields(FieldList& f) {
    ViewBinder::fields(f);
    f("target", target);
}

// The name of the type is also the name of the property, so one template serves the three displays
// and overload resolution picks the setDisplay.
template <class Display> void SquareItemIconBinder::forward() {
    monitor<Display>(typeName<Display>(), [this](const Display& info) {
        if (target) target->setDisplay(info);
    });
}

void SquareItemIconBinder::monitorProperties() {
    ViewBinder::monitorProperties();
    forward<SquareIconDisplayInfo_Item>();
    forward<SquareIconDisplayInfo_Character>();
    forward<SquareGearDisplayInfo_Gear>();
}

}
