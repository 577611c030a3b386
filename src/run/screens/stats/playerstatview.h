/*
 * Describes the damage table and the card for one weapon. A card shows or hides its contentView
 * and not itself, so it can be emptied and filled again as often as setupStat runs. The look of a
 * card and the icon of its carrier are separate states: the first can say that a weapon is final,
 * while the second still tells whose it is.
 */
#pragma once
// Each weapon's share of all damage, in the pause and at the end of a run. There is room for eight.
#include "gameui/roster/teammembercard.h"
#include "run/screens/cards/itemcard.h"
#include "run/stage/dungeonplayerstatparam.h"

namespace Tavik {

class DungeonPlayerStatViewUI : public UIElement {
public:
    using UIElement::UIElement;
    using DungeonPlayerStatParam = Tavik::DungeonPlayerStatParam;
    using PLayerDamageStat = Tavik::PLayerDamageStat;

    struct WeaponStatCard : UIElement {
        // The members are built before this body runs, so contentView is there to be hidden. A new
        // card is thus empty until showContent.
        WeaponStatCard() { setEmpty(); }

        // Has to stay above the elements that take it as their parent, since members are built in
        // the order of their declaration. The same holds for damageBar and its image.
        StateControlElement<DungeonItemUIType> contentView{*this, "contentView"};
        SpriteElement icon{contentView, "icon"};
        StateControlElement<DungeonItemUIType> typeIcon{contentView, "typeIcon"};  // who carries it
        SpriteElement damageBar{contentView, "damageBar"};
        StateControlElement<DungeonItemUIType> damageBarImage{damageBar, "damageBarImage"};

        // Sets the frame and the bar together, so that the two don't differ.
        void setWeaponDamageStat(DungeonItemUIType state);
        void setTypeIcon(DungeonItemUIType state) { typeIcon.setCurrentState(state); }
        void setWeaponIcon(std::string_view iconPath) { icon.setSpriteName(iconPath); }
        void setName(std::string_view name) { contentView.setProperty("name", name); }
        void setPercentage(float damagePercentage);  // from 0 to 1
        void setEmpty() { contentView.setEnabled(false); }
        void showContent() { contentView.setEnabled(true); }
    };

    struct SupportCharacterStatElement : TeamMemberCardUI {
        using TeamMemberCardUI::TeamMemberCardUI;
        SpriteElement statBar{*this, "statBar"};
    };

    UIElement playerStatPart{*this, "playerStatDetail"};
    ButtonElement closeButton{*this, "closeButton"};
    StaticUISequence<WeaponStatCard> weaponStatList{*this, "weaponStatList"};
    StaticUISequence<SupportCharacterStatElement> supportStatList{*this, "supportStatList"};

    VoEvent<> closeClicked;

    void initialize();
    void setupStat(const DungeonPlayerStatParam& param);
    static void setCardInfo(WeaponStatCard& card, const IEquipmentLevelInfo& equipmentLevelInfo, float damage,
                            float totalDamageStat, DungeonItemUIType iconType);
    // Unpacks the record for the overload above. Its equipmentLevelInfo is dereferenced unchecked
    // and must not be null.
    static void setCardInfo(WeaponStatCard& card, const PLayerDamageStat& stat, float totalDamageStat,
                            DungeonItemUIType iconType) {
        setCardInfo(card, *stat.equipmentLevelInfo, stat.damage, totalDamageStat, iconType);
    }
};

}
