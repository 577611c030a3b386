#pragma once
// The square picture of anything that the player can own, with its grade, level, count and tags. Its view is
// UI/Parts/SquareIcon. Lists that only show rewards take the lighter one of rewardicons.h.
//
//   icon.resetView();
//   icon.setGearRecord(gear);
//   icon.setEquipped(gear.isEquipped());
//   _handles += icon.onSelectClicked().register_([this](SquareUIIconElement& tapped) { ... });
//
// An id that is in no table is logged, and shows an empty box.
#include "data/records/gearrecord.h"
#include "data/rewards/rewardrecord.h"
#include "gameui/tooltips/tooltipelements.h"
#include "ui/element/displays.h"
#include "ui/element/states.h"

namespace Tavik {

struct CharacterCardInfo;
struct GearInfo;
struct ItemInfo;

// The value of "setGearRecord".
using ShownGear = std::pair<GearRecord, Info<GearInfo>>;

class SquareUIIconElement : public UIElement {
public:
    MEMBER_ENUM(ContentType, std::int32_t, None, Gear, Item, Currency, Character);
    MEMBER_ENUM(IconBlockingState, std::int32_t, none, active, selected);
    struct ContentInfo {
        std::string itemId;
        int quantity = 0;
        ContentType type = ContentType::None;
        bool operator==(const ContentInfo&) const = default;
    };

    SquareUIIconElement(Parent parent = {}, std::string_view path = {}, int index = -1);
    explicit SquareUIIconElement(int index) : SquareUIIconElement({}, {}, index) {}

    int index;  // for its owner
    void setIndex(int value) { index = value; }
    ContentInfo contentInfo;

    IVoEvent<SquareUIIconElement&>& onSelectClicked() { return _onSelectClicked; }
    // What was pressed; true after a second of pressing, and false at every release.
    IVoEvent<Ref<SceneComponent>, bool, SquareUIIconElement&>& onLongPressed() { return _onLongPressed; }

    // Takes away count, level, tags and marks. Picture and grade stay until the next content replaces them.
    void resetView();

    // ---- What it shows

    void setItem(const std::string& itemId, int count);
    void setItem(const Info<ItemInfo>& itemInfo, int count);
    void setCurrency(GameConfig::CurrencyKey::Type type, int count);
    void setGearInfo(const std::string& gearId, int fullGrade);
    void setGearInfo(const Info<GearInfo>& gearInfo, int fullGrade);
    void setGearRecord(const GearRecord& gearRecord);  // with its level and lock
    void setGearRecord(const GearRecord& gearRecord, const Info<GearInfo>& gearInfo);
    void setCharacterInfo(const std::string& characterId, int fullGrade);
    void setCharacterInfo(const Info<CharacterCardInfo>& characterCardInfo, int fullGrade);
    // Boxes, blueprints, experience and energy; any other type is an empty box with its count.
    void setSpecialProductIcon(ProductRewardCommandType rewardType, const std::string& itemId, int count);
    void setRewardInfo(const RewardInfo& rewardInfo);
    void setRewardRecord(const RewardRecord& rewardRecord);

    // ---- Its parts, one by one

    void setIconOnly(const std::string& iconName);
    void showItemPart(bool enable) { setProperty("setItemPartEnable", enable); }
    void setCount(int count, bool showCountLessThanOne = false);           // "x12"; else nothing below 2
    void setGrades(int mainGradeSingleDigit, int subGradeSingleDigit);     // -1: a thing without steps
    void setBackGroundColor(int color);                                    // a GameStyle::ColorState
    void setGearLevelText(int level) { setProperty("setLvText", level); }  // below 0: none

    // ---- What lies over it

    void setSelected(bool isSelected) { selectedMark.setEnabled(isSelected); }
    // `active` dims it, `selected` dims and ticks it. `none` leaves a tick where it is.
    void setBlockingEnable(IconBlockingState state);
    void setBlockingEnable(bool enable) { setProperty("setBlockingEnable", enable); }
    void setTickEnable(bool enable);
    void setAttentionTagEnable(bool enable) { setProperty("setAttentionTagEnable", enable); }
    void setBanner(std::string_view text) { setProperty("setBanner", text); }
    void setEquipped(bool isEquipped);

    void setDefaultProperties() override {}

    UIElement selectedMark{*this, "selectedMark"};
    SpriteElement itemIcon{*this, "itemIcon"}, characterIcon{*this, "characterIcon"};
    StateControlElement<std::string> itemRareFrame{*this, "itemRareFrame"}, rarity{*this, "rarity"};
    ButtonElement selectButton{*this, "selectButton"};
    ToolTipAnchorElement UIE_Anchor_ToolTip{*this, "UIE_Anchor_ToolTip"};

private:
    void showPlainThing(const std::string& iconName, ContentInfo content, int mainGrade);
    void showEmptyBox();
    void showRarity(std::string key);
    void hideCharacter();

    VoEvent<SquareUIIconElement&> _onSelectClicked;
    VoEvent<Ref<SceneComponent>, bool, SquareUIIconElement&> _onLongPressed;
    FutureControl<Ptr<Sprite>> _portrait{this};
};

}
