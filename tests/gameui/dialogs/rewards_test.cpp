// The popups that show rewards.
#include "gameui/rewards/itempopups.h"
#include "gameui/rewards/rewardsconfirmpopup.h"
#include "gameui/sharedscreens.h"
#include "runtime/time/time.h"
#include "ui/panel/registry.h"

namespace Tavik::test {

constexpr auto POPUP = RewardsConfirmPopup::PATH;

struct RewardsPopup : SharedScreens {
    // Each tells its place by its count.
    static List<RewardRecord> rewards(int count) {
        List<RewardRecord> all;
        // Amounts run from 1, so "x21" marks the first reward of the second page.
        for (int i = 0; i < count; ++i)
            all.push_back(
                RewardRecord::createCurrencyRewardRecord(GameConfig::CurrencyKey::Type::SoftCurrency, i + 1));
        return all;
    }
    RewardsConfirmPopup& show(int count) {
        return RewardsConfirmPopup::showReward("MainBase", GameStateID::UI_Main_Home, rewards(count));
    }
    int iconsAtFullSize() {
        // An icon that is still popping in has another scale, so the exact comparison with 1
        // counts finished icons only.
        auto icons = entriesOf(game.at(POPUP, "rewardList"));
        return int(std::ranges::count_if(
            icons, [](auto* cell) { return cell->child(0).transform().localScale().x == 1; }));
    }
    void confirm() {
        game.tap(POPUP, "btnConfirm");
        game.step(2);
    }
};

TEST_F(RewardsPopup, IconsPopInOneAfterTheOtherAndATapSkipsThenTurnsThePageThenCloses) {
    // The game's time stands still here, yet the icons must go on appearing.
    Time::setTimeScale(0);
    // With 20 icons to a page, 45 rewards make pages of 20, 20 and 5.
    auto& popup = show(45);
    game.pass(0.75);
    EXPECT_EQ(iconsAtFullSize(), 3);
    // Some icons are still waiting, so this tap completes the page and does not turn it. The count
    // must hold afterwards, with no waiting pop-in shrinking an icon again.
    confirm();
    EXPECT_EQ(iconsAtFullSize(), 20);
    game.pass(0.3);
    EXPECT_EQ(iconsAtFullSize(), 20);

    confirm();
    game.pass(0.25);
    EXPECT_EQ(iconsAtFullSize(), 1);
    EXPECT_EQ(game.text(POPUP, "rewardList/0"), "x21");
    // Long enough for the second page to finish, so the next tap, this time on an icon, turns to
    // the last five.
    game.pass(4);
    game.tapAt(game.rect(POPUP, "rewardList/7").center());
    game.pass(1.5);
    EXPECT_EQ(game.text(POPUP, "rewardList"), "x41 x42 x43 x44 x45");
    confirm();
    EXPECT_FALSE(popup.enabled());
}

TEST_F(RewardsPopup, ATapWhileTheLastIconComesLetsTheNextPageBeginAnew) {
    show(40);
    // Icon 19, the last on the page, begins after 19 intervals, so the tap falls into its pop-in.
    // That animation must not carry over to the first icons of the next page.
    game.pass(19 * RewardsConfirmPopup::SECONDS_PER_ICON + 0.1);
    confirm();
    game.pass(0.25);
    EXPECT_EQ(game.text(POPUP, "rewardList/0"), "x21");
    EXPECT_EQ(iconsAtFullSize(), 1);
}

TEST_F(RewardsPopup, NewRewardsAndAHideEndThePopInsThatWait) {
    auto& popup = show(20);
    popup.setHeaderType(RewardsConfirmPopup::HeaderType::Result);
    game.log.expect("Invalid header type: None");
    // None is refused with a log entry, and the header set just before stays: "You got" below.
    popup.setHeaderType(RewardsConfirmPopup::HeaderType::None);
    game.pass(0.3);
    popup.setRewards(
        Rewards{makePtr<RewardInfo>(*RewardInfo::fromText("GiveGear(Core2, grade=41)")),
                makePtr<RewardInfo>(*RewardInfo::fromText("GiveCharacter(character_2, grade=20)"))});
    game.pass(1);
    EXPECT_EQ(iconsAtFullSize(), 2);
    EXPECT_EQ(game.text(POPUP, "headerElement"), "You got");

    // Hidden with pop-ins still waiting. Shown again, the popup has neither icons nor the old
    // header, and one tap closes it because there is nothing to skip.
    popup.setRewards(rewards(20));
    popup.hidePanel();
    game.pass(5, 0.1);
    RewardsConfirmPopup::show("MainBase", GameStateID::UI_Main_Home);
    game.pass(0.3);
    EXPECT_EQ(game.text(POPUP), "Rewards OK");
    confirm();
    EXPECT_FALSE(popup.enabled());
}

TEST_F(RewardsPopup, AListOfContentsClosesByEachOfItsButtons) {
    // Shown anew for each button, since the one before has closed it.
    for (auto* button : {"closeButton", "UI_common_popup_button", "blocking"}) {
        auto& popup =
            UIPanelElementManager::showPopupPanel<ItemIconPopup>("Common", GameStateID::UI_Main_Home);
        popup.itemList.setRewards(rewards(2));
        game.pass(0.3);
        EXPECT_EQ(game.text(popup.PATH, "itemList"), "x1 x2");
        game.tap(popup.PATH, button);
        EXPECT_FALSE(popup.enabled());
    }
}

}
