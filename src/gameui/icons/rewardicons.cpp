/*
 * Builds a list of reward icons from product rewards or from reward records. Both overloads of
 * setRewards() empty the list and bring each entry into one common form, and addIcon() then finds
 * its display, fills a new icon and adds it. What the icon was made from stays in its cacheInfo,
 * where the callbacks can read it.
 */
#include "gameui/icons/rewardicons.h"

#include "core/text/localizationkey.h"

namespace Tavik {

// Account experience has the picture of essence, so a word tells them apart.
static std::string captionOf(ProductRewardCommandType type) {
    bool isExperience = type == ProductRewardCommandType::GiveAccountExp;
    return isExperience ? LocalizationKey{"ui_common_experience_short"}.localized() : "";
}

void SquareIconElementNew::setClickCallback(IconCallback callback) {
    // The handler keeps its own copy of the callback, and an empty one makes a click do nothing.
    UIE_Button_Select.setLeftClick([this, callback] {
        if (callback) callback(*this);
    });
}

RewardSquareIconElementListNew::RewardSquareIconElementListNew(Parent parent, std::string_view path)
    : StaticUISequence(parent, path) {
    initDefaultSequence();
}

void RewardSquareIconElementListNew::setRewards(const Rewards& infos, IconCallback onItemSet,
                                                IconCallback onItemClicked) {
    clearSequence();
    // Empty entries are skipped but still counted: with the second of three rewards empty, the
    // icons get the indexes 0 and 2.
    for (int i = 0; i < std::ssize(infos); ++i)
        if (auto& info = infos[i])
            addIcon(i, {info->rewardType, info->getItemId(), info->getQuantity(), info->getGrade()},
                    onItemSet, onItemClicked);
}

void RewardSquareIconElementListNew::setRewards(const List<RewardRecord>& records, IconCallback onItemSet,
                                                IconCallback onItemClicked) {
    clearSequence();
    // The count goes up for each record, even if addIcon() then finds no display for it.
    for (int i = 0; auto& record : records)
        addIcon(i++, {record.rewardType, record.itemId(), record.count(), record.grade()}, onItemSet,
                onItemClicked);
}

void RewardSquareIconElementListNew::addIcon(int index, SquareIconElementNew::CacheInfo reward,
                                             const IconCallback& onItemSet,
                                             const IconCallback& onItemClicked) {
    auto display = SquareIconUtil::getRewardItemDisplay(reward.rewardType, reward.itemId, reward.quantity,
                                                        reward.fullGrade);
    // A reward without a display adds no icon, so the list can be shorter than the rewards and a
    // position in it may differ from `index`.
    if (!display) return;
    auto icon = makePtr<SquareIconElementNew>(index);
    icon->setDisplay(*display);
    icon->setProperty("caption", captionOf(reward.rewardType));
    // Moved from just now, since the display and the caption had to be read from it first; it must
    // be in place before onItemSet runs.
    icon->cacheInfo = std::move(reward);
    if (onItemSet) onItemSet(*icon);
    // The handler is set just when there is a callback, so the button otherwise keeps what
    // onItemSet may have given it.
    if (onItemClicked) icon->setClickCallback(onItemClicked);
    addElement(icon);
}

}
