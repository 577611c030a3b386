#pragma once
// The light icon of rewards, UI/Parts/RewardIcon, and a list of them, UI/Parts/RewardList:
//
//   RewardSquareIconElementListNew rewards{*this, "rewardList"};
//   rewards.setRewards(product.rewards, {}, SquareIconUtil::tryShowInfoPopUpOnClick);
#include <any>

#include "data/rewards/rewardrecord.h"
#include "gameui/icons/squareiconutil.h"
#include "ui/element/sequence.h"
#include "ui/element/states.h"

namespace Tavik {

class SquareIconElementNew : public UIElement {
public:
    using IconCallback = Callback<SquareIconElementNew&>;
    struct CacheInfo {
        ProductRewardCommandType rewardType{};
        std::string itemId;
        int quantity = 0, fullGrade = 0;
        std::any userData = {};
    };

    SquareIconElementNew(Parent parent = {}, std::string_view path = {}, int index = 0)
        : UIElement(parent, path), index(index) {}
    explicit SquareIconElementNew(int index) : SquareIconElementNew({}, {}, index) {}

    void setDisplay(const SquareIconDisplayInfo_Item& info) {
        setProperty("SquareIconDisplayInfo_Item", info);
    }
    void setClickCallback(IconCallback callback);

    int index;
    CacheInfo cacheInfo;  // the reward that it shows; the list fills it in
    ButtonElement UIE_Button_Select{*this, "UIE_Button_Select"};
};

class RewardSquareIconElementListNew : public StaticUISequence<SquareIconElementNew> {
public:
    using IconCallback = SquareIconElementNew::IconCallback;
    RewardSquareIconElementListNew(Parent parent = {}, std::string_view path = {});

    // New icons for the rewards that have a display; the index of each is its place among all rewards.
    // `onItemSet` sees it before the view does.
    void setRewards(const Rewards& infos, IconCallback onItemSet = {}, IconCallback onItemClicked = {});
    void setRewards(const List<RewardRecord>& records, IconCallback onItemSet = {},
                    IconCallback onItemClicked = {});

private:
    void addIcon(int index, SquareIconElementNew::CacheInfo reward, const IconCallback& onItemSet,
                 const IconCallback& onItemClicked);
};

}
