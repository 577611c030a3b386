/*
 * Draws one step of the talent tree and passes its taps on. The constructor sets what stays fixed
 * for the step, such as icon, gain and level mark, while show applies what depends on the account
 * and can be called again at each opening. The item decides nothing about buying: it fires events
 * with itself as argument, and their listener calls showInfo and showInfoUnlock on the node.
 */
#include "screens/talents/talentnode.h"

#include "core/text/numberextension.h"
#include "data/config/gamestrings.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

TalentNode::TalentNode(UIElement& item, std::string_view path) : StateControlElement(item, path) {
    info.setEnabled(false);
    canUpgradeTag.setEnabled(false);
}

void TalentNode::showInfo(const TalentStat& stat) {
    info.setProperty("headingText", GameStrings::Talent::getTalentStatTypeName(stat.statType));
    info.setProperty("desc", GameStrings::Talent::getTalentStatTypeValueDesc(stat.statType, stat.statValue));
    info.setEnabled(true);
}

void TalentNode::showInfoUnlock(int cost, bool available) {
    if (available) {
        // Red only when gold is really short: for a cost of 100, 99 gold gives red and 100 gives
        // white.
        const char* color = MainBaseServices::wallet().getTotalGoldCurrency() < cost ? "red" : "white";
        UI_common_popup_button.setProperty(
            "cost", formatText("<color={0}>{1}</color>", color, NumberExtension::toDisplayString(cost)));
    }
    UI_common_popup_button.setInteractable(available);
    UI_common_popup_button.setEnabled(available);
}

TalentTreeListItem::TalentTreeListItem(TalentRowInfo info) : row(std::move(info)) {
    mainTalent.button.setLeftClick([this] { onMainTalentNodeClick.fire(*this); });
    mainTalent.UI_common_popup_button.setLeftClick([this] { onMainTalentUnlockClick.fire(*this); });
    bigTalent.button.setLeftClick([this] { onBigTalentNodeClick.fire(*this); });
    bigTalent.UI_common_popup_button.setLeftClick([this] { onBigTalentUnlockClick.fire(*this); });

    // Reads from row, as info has already been moved from.
    const TalentInfo& talents = *row.talentInfo;
    // Places count from 0, so in a row of 3 talents the one at place 2 ends it. Only that item
    // carries the level mark, which level 0 never gets.
    bool endsItsRow = row.levelTalentIndex == talents.talentCount() - 1;
    mainTalentIcon.setCurrentState(row.talentStat.statType);
    mainTalent.setProperty("gain", toText(row.talentStat.statValue));
    bigTalent.setEnabled(false);
    if (endsItsRow && !talents.skill.empty()) bigTalentIcon.setCurrentState(talents.level);
    level.setProperty("level", formatText("{0:00}", talents.level));
    level.setEnabled(endsItsRow && talents.level > 0);
}

void TalentTreeListItem::show(int playerLevel, std::uint32_t unlocked, std::uint32_t skills) {
    bool isReached = playerLevel >= row.talentInfo->level;
    level.setCurrentState(isReached ? TalentActiveState::on : TalentActiveState::off);
    levelLineObj.setEnabled(playerLevel == row.talentInfo->level);
    // Numbers start at 1, so with 4 unlocked the nodes 1 to 4 are on and 5 is off.
    mainTalent.setOn(row.talentProgress <= unlocked);
    bigTalent.setOn(row.talentProgress <= skills);
    // Marks each reached node that is not bought yet, not just the next in line.
    mainTalent.canUpgradeTag.setEnabled(isReached && row.talentProgress > unlocked);
}

}
