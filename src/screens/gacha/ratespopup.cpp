/*
 * Fills the popup with blocks of rewards by grade, each with its rate. The chosen tab decides the
 * source: a reward group for the plain draw, a reward box for a guarantee. Both yield the same
 * kind of list, so one path builds the blocks and their cards. The banner is kept from
 * setGahcaDropInfo() until the popup hides, and the tabs work only in between.
 */
#include "screens/gacha/ratespopup.h"

#include "core/text/localnumber.h"
#include "data/roster/characters/charactercardinfo.h"
#include "data/roster/characters/charactercardutil.h"
#include "data/roster/gearinfo.h"
#include "data/roster/grades.h"
#include "data/roster/itemrules.h"
#include "screens/gear/gearinfopreviewpopup.h"
#include "screens/heroes/characterinfopopup.h"
#include "screens/router/popups.h"

namespace Tavik {

using RateGroup = RewardGroupInfo::GachaRateGroup;

static std::string rateText(float rate) { return localNumber(formatNumber(rate, "P2")); }

// Only heroes and gear go by a name here.
static std::string nameOf(const RewardInfo& reward) {
    // Gear that the manager doesn't know falls through to the empty name at the end, as do all
    // other reward types.
    if (reward.rewardType == ProductRewardCommandType::GiveGear)
        if (auto& gear = GearInfo::manager().get(reward.getItemId()))
            return LocalizationKey{gear->displayName}.localized();
    if (reward.rewardType == ProductRewardCommandType::GiveCharacter)
        if (auto& hero = CharacterCardInfo::manager().get(reward.getItemId()))
            return hero->getLocalizedName();
    return {};
}

void GachaDropRateCardElement::set(const RateGroup::GachaRate& gachaRate) {
    squareUIIconElement.resetView();
    squareUIIconElement.setRewardInfo(*gachaRate.info);
    setProperty("rate", rateText(gachaRate.rate));
    setProperty("name", nameOf(*gachaRate.info));
}

// ---- a grade

// To follow the grade's name: everywhere else a hero's grade goes by his rank.
static std::string rankIn(const RateGroup& group) {
    // The first hero found settles it, since the rank depends on the group's grade alone. A block
    // without heroes gets no rank.
    for (auto [itemId, rate] : group.name_Rate_Dict)
        if (rate.info->rewardType == ProductRewardCommandType::GiveCharacter)
            return " · " + CharacterCardUtil::getGradeLocalizedName(group.grade);
    return {};
}

void GachaRateDetailGroup::setGachaRateGroup(const RateGroup& rateGroup) {
    gradeColor.setCurrentState(GradeRules::getMainGrade_SingleDigit(rateGroup.grade));
    setProperty("rate", rateText(rateGroup.groupRate));
    setProperty("name", GameConfig::Item::getGradeLocalizedName(rateGroup.grade));
    setProperty("rank", rankIn(rateGroup));
    setGachaRateGroupContent(rateGroup);
}

void GachaRateDetailGroup::setGachaRateGroupContent(const RateGroup& rateGroup) {
    // The old cards' listeners go before the cards do, so filling a block again leaves no
    // registration behind for a card that is gone.
    _registrationGroup.unregister();
    list.clearSequence();
    for (auto [itemId, rate] : rateGroup.name_Rate_Dict) {
        auto card = makePtr<GachaDropRateCardElement>();
        card->set(rate);
        _registrationGroup += card->onSelectClicked().register_(onItemClick);
        list.addElement(card);
    }
}

void GachaRateDetailGroup::onItemClick(SquareUIIconElement& value) {
    auto& content = value.contentInfo;
    // Gear is previewed at the lowest grade, whatever the grade of the block it was tapped in.
    // Content that is neither gear nor a hero opens nothing.
    if (content.type == SquareUIIconElement::ContentType::Gear)
        showMenuPopup<GearInfoPreviewPopup>().show(GearInfo::manager().get(content.itemId),
                                                   GradeRules::LOWEST);
    if (content.type == SquareUIIconElement::ContentType::Character)
        showMenuPopup<CharacterInfoPopup>().show(CharacterCardInfo::manager().get(content.itemId));
}

// ---- the popup

GachaDetailPopup::GachaDetailPopup() {
    // The order counts: setGuaranteeTab() takes the tab at position i + 1 for guarantee pool i,
    // with the plain draw at position 0.
    tabs.setSequence({GachaDropGroup::Normal, GachaDropGroup::Guarantee1, GachaDropGroup::Guarantee2});
    tabs.setOnTabClick({this, &GachaDetailPopup::changeGachaDropGroup});
    for (auto* button : {&closeButton, &blocking})
        button->setLeftClick([this](const Sender& sender) { onClickClose(sender); });
}

void GachaDetailPopup::setGahcaDropInfo(const Info<VoGachaInfo>& gachaDisplayInfo) {
    // The banner has to be stored first, because setGuaranteeTab() reads it and
    // changeGachaDropGroup() does nothing without it.
    _gachaInfo = gachaDisplayInfo;
    setGuaranteeTab();
    tabs.select(GachaDropGroup::Normal);
}

void GachaDetailPopup::setGuaranteeTab() {
    auto& pools = _gachaInfo->guaranteePools;
    // Runs over the tabs, not the pools, and reads a pool only where one exists. With a single
    // pool, the tab at position 1 shows its draw count and the one at position 2 is hidden.
    for (int i = 0; auto* tab = tabs.tryGetElement(i + 1); ++i) {
        tab->setEnabled(i < std::ssize(pools));
        if (tab->enabled()) tab->setProperty("count", toText(pools[i].triggerDrawCount));
    }
}

void GachaDetailPopup::changeGachaDropGroup(GachaDropGroup group) {
    if (!_gachaInfo) return;  // it is on its way out
    details.clearSequence();
    if (group == GachaDropGroup::Normal) showNormalDropRate();
    if (group == GachaDropGroup::Guarantee1) showGuaranteeDropRate1();
    if (group == GachaDropGroup::Guarantee2) showGuaranteeDropRate2();
    // The layout is refreshed once the blocks are in, and only then is the list scrolled, as its
    // height depends on them.
    refreshLayoutGroupElement.refreshLayout();
    scrollRectDetails.scrollToTop();
}

void GachaDetailPopup::showNormalDropRate() {
    if (auto& group = RewardGroupInfo::manager().get(_gachaInfo->rewardGroupId)) setDetail(*group);
}

// The pool must be an index into guaranteePools; setGuaranteeTab() hides the tabs that would lead
// past its end.
void GachaDetailPopup::showGuaranteeDropRate(int pool) {
    if (auto& box = RewardBoxInfo::manager().get(_gachaInfo->guaranteePools[pool].rewardBoxId))
        setDetail(*box);
}

void GachaDetailPopup::setDetail(const RewardGroupInfo& rewardGroupInfo) {
    addGrades(rewardGroupInfo.getRewardItemDropRateGroupByGrade());
}

void GachaDetailPopup::setDetail(const RewardBoxInfo& rewardBoxInfo) {
    addGrades(rewardBoxInfo.getDropRateGroups());
}

// Only appends. The list was emptied in changeGachaDropGroup(), so an unknown reward id leaves it
// blank and doesn't keep the rates of the former tab.
void GachaDetailPopup::addGrades(const List<RateGroup>& groups) {
    for (auto& group : groups) {
        auto block = makePtr<GachaRateDetailGroup>();
        block->setGachaRateGroup(group);
        details.addElement(block);
    }
}

void GachaDetailPopup::hidePanel() {
    AnimatedPopupPanelElement::hidePanel();
    // From here on a change of tab returns early, so the rates on view stay as they are while the
    // popup closes.
    _gachaInfo = {};
}

void GachaDetailPopup::onAnimFinish(const std::string& animationName) {
    AnimatedPopupPanelElement::onAnimFinish(animationName);
    scrollRectDetails.scrollToTop();
}

}
