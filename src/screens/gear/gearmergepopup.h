#pragma once
// The screen on which gear is merged. First it lists all that has a next grade; once the player has chosen a
// piece, it lists what could go into it.
//
//   auto& popup = menuPopup<GearMergeFSPopup>();
//   popup.setArmouryData(playerSave().armoury.value());
//   _handles += popup.backButtonClickedEvent().registerOnce(...);
//   popup.showPanel();
#include "mainbase/save/parts/armourydata.h"
#include "screens/gear/mergepreview.h"
#include "screens/lists/gearlist.h"
#include "screens/parts/celebration.h"
#include "ui/element/sequence.h"
#include "ui/panel/panel.h"

namespace Tavik {

class GearMergeFSPopup final : public PopupPanelElement {
public:
    // A slot for a material.
    class GearMaterialIcon : public UIElement {
    public:
        explicit GearMaterialIcon(int slotIndex);
        IVoEvent<SquareUIIconElement&>& onSelectClicked() { return _icon.onSelectClicked(); }

        void setGearIcon(const GearRecord& gearRecord) { fill(gearRecord, gearRecord.grade); }
        void setItemIcon(const Info<ItemInfo>& itemInfo, int fullGrade) { fill(itemInfo, fullGrade); }
        // What it wants: that very gear in gray, or any of the grade.
        void setMaterialGearType(const Info<GearInfo>& gearInfo, const GearGradeInfo& gradeInfo);
        void setEmpty() { fill({}, 0); }
        void fill(const GearMaterial& material, int fullGrade);

    private:
        StateControlElement<int> _prompt{*this, "materialPrompt"};
        SquareUIIconElement _icon{*this, "materialGearIcon"};
    };

    GearMergeFSPopup();
    ~GearMergeFSPopup() override { _building.stop(); }
    void hidePanel() override;
    PanelType panelType() const override { return PanelType::FullScreen; }

    void setArmouryData(Ptr<ArmouryData> armoury) { _armouryData = std::move(armoury); }  // for the next show
    void initGearList(Ptr<ArmouryData> armoury);                         // lists what can be chosen
    IVoEvent<>& backButtonClickedEvent() { return _backButtonClicked; }  // when the player has left

private:
    using SortingType = NewGearListElement::GearRecordSortingType;

    void onPanelShown(const Ptr<StateParam>& stateParam, int prevState) override;
    void onBack();
    void onSort();
    void onListIconClicked(SquareUIIconElement& icon);

    void resetSelection();
    void select(const GearRecord& gear);
    void removeMaterial(int slot);
    void showMaterials();
    void listMaterials();
    void buildList(List<GearRecord> gears, NewGearListElement::SetIconCallback mark, int startIndex = 0);
    const Info<GearInfo>& selectedInfo() const;

    void askToMerge();
    void mergeGear();
    void quickMerge();

    StateControlElement<std::string> _top{*this, "top"};
    SquareUIIconElement _selectedIcon{_top, "selectedGearIcon"},
        _upgradedIcon{_top, "upgradeGearPreviewIcon"};
    StaticUISequence<GearMaterialIcon> _slots{_top, "materialGearIcons"};
    GearMergeGains _gains{_top};
    LabelElement _requiresText{_top, "requires", "text"};
    StateControlElement<int> _requiresGradeColor{_top, "requires"};

    ScrollRectElement _gearListScroll{*this, "gearListScroll"};
    NewGearListElement _gearList{_gearListScroll, "gearList"};
    Ptr<SquareUIIconElement> _specialItemIcon;  // heads the materials, where the player has such an item
    UIElement _emptyList{*this, "emptyList"};

    ButtonElement _blocking{*this, "blocking"}, _backButton{*this, "backButton"};
    ButtonElement _mergeButton{*this, "mergeButton"}, _quickMergeButton{*this, "quickMergeButton"};
    ButtonElement _sortButton{*this, "sortButton"};
    Celebration _celebration{*this};

    Ptr<ArmouryData> _armouryData;
    std::optional<GearMergeParam> _param;  // none until a piece is chosen
    SortingType _sortingType = SortingType::grade;
    RoutineHandle _building;
    VoEvent<> _backButtonClicked;
    Registration _replacements, _confirmation;
    RegistrationGroup _taps;
};

}
