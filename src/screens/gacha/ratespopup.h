#pragma once
// Tells how likely each reward of a banner is: in a plain draw, and in those that its guarantees make.
//
//   showMenuPopup<GachaDetailPopup>().setGahcaDropInfo(banner);
#include "data/rewards/gachainfo.h"
#include "data/rewards/rewardboxinfo.h"
#include "gameui/icons/squareuiiconelement.h"
#include "ui/choice/tabs.h"
#include "ui/element/sequence.h"
#include "ui/panel/animatedpopup.h"
#include "ui/widgets/refreshlayout.h"

namespace Tavik {

// One reward.
struct GachaDropRateCardElement : UIElement {
    void set(const RewardGroupInfo::GachaRateGroup::GachaRate& gachaRate);
    IVoEvent<SquareUIIconElement&>& onSelectClicked() { return squareUIIconElement.onSelectClicked(); }

    SquareUIIconElement squareUIIconElement{*this, ""};
};

// The rewards of one grade. A tap on a hero or a piece of gear opens its preview.
class GachaRateDetailGroup : public UIElement {
public:
    void setGachaRateGroup(const RewardGroupInfo::GachaRateGroup& rateGroup);
    void setGachaRateGroupContent(const RewardGroupInfo::GachaRateGroup& rateGroup);
    static void onItemClick(SquareUIIconElement& value);

    StateControlElement<int> gradeColor{*this, "gradeColor"};
    StaticUISequence<GachaDropRateCardElement> list{*this, ""};

private:
    RegistrationGroup _registrationGroup;
};

class GachaDetailPopup final : public AnimatedPopupPanelElement {
public:
    MEMBER_ENUM(GachaDropGroup, std::int32_t, Normal, Guarantee1, Guarantee2);

    GachaDetailPopup();
    void setGahcaDropInfo(const Info<VoGachaInfo>& gachaDisplayInfo);  // begins at the plain draw
    void hidePanel() override;

    TabsGroupElement<GachaDropGroup> tabs{*this, "CommonUITabBar"};
    ButtonElement closeButton{*this, "closeButton"}, blocking{*this, "blocking"};
    StaticUISequence<GachaRateDetailGroup> details{*this, "details"};
    RefreshLayoutGroupElement refreshLayoutGroupElement{*this, "details"};
    ScrollRectElement scrollRectDetails{*this, ""};

private:
    void setGuaranteeTab();
    void changeGachaDropGroup(GachaDropGroup group);
    void showNormalDropRate();
    void showGuaranteeDropRate1() { showGuaranteeDropRate(0); }
    void showGuaranteeDropRate2() { showGuaranteeDropRate(1); }
    void showGuaranteeDropRate(int pool);
    void setDetail(const RewardGroupInfo& rewardGroupInfo);
    void setDetail(const RewardBoxInfo& rewardBoxInfo);
    void addGrades(const List<RewardGroupInfo::GachaRateGroup>& groups);
    void onClickClose(const Sender&) { hidePanel(); }
    void onAnimFinish(const std::string& animationName) override;

    Info<VoGachaInfo> _gachaInfo;
};

}
