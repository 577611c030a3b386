/*
 * Fills the damage table card by card. initialize has to come first, as it gives the lists their
 * cards; setupStat then hands the weapons to setCardInfo one after the other and empties the cards
 * that are left.
 */
#include "run/screens/stats/playerstatview.h"

#include "core/text/localnumber.h"
#include "run/screens/cards/itemdisplay.h"

namespace Tavik {

using Kind = DungeonItemUIType;

static constexpr int WEAPON_CARDS = 8, SUPPORT_CARDS = 2;

void DungeonPlayerStatViewUI::WeaponStatCard::setWeaponDamageStat(Kind state) {
    contentView.setCurrentState(state);
    damageBarImage.setCurrentState(state);
}

void DungeonPlayerStatViewUI::WeaponStatCard::setPercentage(float damagePercentage) {
    // A share of 0.25 fills a quarter of the bar.
    damageBar.setFill(damagePercentage);
    contentView.setProperty("damagePercentage", localNumber(formatNumber(damagePercentage, "P1")));
}

void DungeonPlayerStatViewUI::initialize() {
    closeButton.setLeftClick(closeClicked);
    weaponStatList.initSequence(WEAPON_CARDS);
    supportStatList.initSequence(SUPPORT_CARDS,
                                 [](int index) { return makePtr<SupportCharacterStatElement>(index); });
}

// The lead's main weapon, then those of the others, then whatever else the lead carries.
void DungeonPlayerStatViewUI::setupStat(const DungeonPlayerStatParam& param) {
    int used = 0;
    auto show = [&](const PLayerDamageStat& stat, Kind carrier) {
        // Once the cards are used up, further weapons are dropped. The order of the calls below
        // decides which: the lead's additional ones come last and go first.
        if (used == weaponStatList.size()) return;
        WeaponStatCard& card = weaponStatList[used++];
        setCardInfo(card, stat, param.totalDamage, carrier);
        // setCardInfo has just chosen between weapon and final, so this has to come after it to
        // win. A companion's weapon keeps his look even at EVO_LEVEL.
        if (carrier == Kind::support_left || carrier == Kind::support_right)
            card.setWeaponDamageStat(carrier);
    };
    auto &own = param.pLayerDamageStats, &supports = param.supDamageStats;
    if (!own.empty()) show(own[0], Kind::mainCharacter);
    // The first entry is the left companion; whatever follows counts as the right one.
    for (int i = 0; i < std::ssize(supports); ++i)
        show(supports[i], i == 0 ? Kind::support_left : Kind::support_right);
    for (int i = 1; i < std::ssize(own); ++i) show(own[i], Kind::weapon);
    while (used < weaponStatList.size()) weaponStatList[used++].setEmpty();
}

void DungeonPlayerStatViewUI::setCardInfo(WeaponStatCard& card, const IEquipmentLevelInfo& equipmentLevelInfo,
                                          float damage, float totalDamageStat, Kind iconType) {
    card.setName(equipmentOf(equipmentLevelInfo)->displayName());
    card.setWeaponIcon(DungeonItemCardImpl::asHeld(equipmentLevelInfo).iconPath);
    // Before any damage is done the total is 0, and the share is set to 0 instead of dividing by
    // it. 300 of 1200 gives 0.25.
    card.setPercentage(totalDamageStat == 0 ? 0 : damage / totalDamageStat);
    card.setTypeIcon(iconType);
    card.setWeaponDamageStat(equipmentLevelInfo.level == EVO_LEVEL ? Kind::final : Kind::weapon);
    card.showContent();
}

}
