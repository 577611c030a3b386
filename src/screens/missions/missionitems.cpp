/*
 * Fills the rows of a mission list with title, progress, claim button and rewards. setMission()
 * writes the title and hands the rewards to the virtual setRewards(), which is where the kinds of
 * row differ: one shows icons, one takes the points out first and passes the rest to showIcons(),
 * one shows just a number. setProgress() decides whether the button can be used, and a click goes
 * out through onClaimRewardClicked with the row itself.
 */
#include "screens/missions/missionitems.h"

#include "data/rewards/missiongroupinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/itemrules.h"

namespace Tavik {

constexpr int REWARD_ICONS = 5;

// Players know grades by their names only.
static std::string inWords(std::uint32_t requirement, std::string_view objectiveKey) {
    if (objectiveKey == "characterGrade") return CharacterCardUtil::getGradeLocalizedName(int(requirement));
    if (objectiveKey == "gearGrade") return GameConfig::Item::getGradeLocalizedName(int(requirement));
    return toText(requirement);
}

IMissionListItem::IMissionListItem(int index) : missionGroupInfoIndex(index) {
    _claimRewardButton.setLeftClick([this] {
        if (_claimRewardButton.currentState() == ActiveInactiveState::active)
            onClaimRewardClicked.fire(*this);
    });
}

void IMissionListItem::setMission(const MissionInfo& missionInfo, std::uint32_t requirement) {
    setProperty("title", formatText(missionInfo.description.localized(),
                                    inWords(requirement, missionInfo.objectiveKey)));
    setRewards(missionInfo);
}

void IMissionListItem::setProgress(std::uint64_t progress, std::uint64_t totalProgress) {
    setProperty("progress", toText(progress));
    setProperty("totalProgress", toText(totalProgress));
    // At 3 of 4 the bar stands at 0.75 and the button is inactive; at 4 of 4 both are ready. The
    // click handler reads this state, so an earlier click fires nothing.
    _progressBar.setFill(float(progress) / float(totalProgress));
    _claimRewardButton.setCurrentState(progress < totalProgress ? ActiveInactiveState::inactive
                                                                : ActiveInactiveState::active);
}

MissionListItemElement::MissionListItemElement(int index) : IMissionListItem(index) {
    _itemList.initSequence(REWARD_ICONS, [](int place) { return makePtr<SquareUIIconElement>(place); });
}

void MissionListItemElement::setRewards(const MissionInfo& missionInfo) { showIcons(missionInfo.rewards); }

void MissionListItemElement::showIcons(const Rewards& rewards) {
    for (SquareUIIconElement& icon : _itemList) {
        // The icons are made once and reused: 2 rewards fill places 0 and 1, and places 2 to 4 are
        // switched off.
        bool isUsed = icon.index < std::ssize(rewards);
        if (isUsed) {
            icon.resetView();
            icon.setRewardInfo(*rewards[icon.index]);
        }
        icon.setEnabled(isUsed);
    }
}

void MissionWithPointListItemElement::setRewards(const MissionInfo& missionInfo) {
    // Hidden until a point reward turns up, as a mission may have none.
    _point.setEnabled(false);
    // A list of its own lets the icons close up: points, gold and gems give gold at place 0 and
    // gems at 1.
    Rewards others;
    for (auto& reward : missionInfo.rewards) {
        if (reward->rewardType != ProductRewardCommandType::GiveCurrency ||
            reward->getItemId() != "NewbieMissionPoint") {
            others.push_back(reward);
            continue;
        }
        _point.setText(toText(reward->getQuantity()));
        _point.setEnabled(true);
    }
    showIcons(others);
}

void MissionPointRewardListItem::setRewards(const MissionInfo& missionInfo) {
    auto& rewards = missionInfo.rewards;
    // Without rewards the row shows 0, and the empty list is not read.
    setProperty("rewardPoint", toText(rewards.empty() ? 0 : rewards[0]->getQuantity()));
}

}
