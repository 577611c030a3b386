#include "players/days/chores.h"

#include "data/rewards/gachainfo.h"
#include "data/rewards/missiongroupinfo.h"
#include "data/rewards/shop/productrules.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/shop/shopservice.h"

namespace Tavik {

using VoProduct::Category, VoProduct::CostType;

namespace {

// A newcomer's groups open one a day, and go away after some more.
bool isOpen(const MissionGroupInfo& group) {
    if (group.type != MissionGroupType::Newbee) return true;
    return MainBaseServices::getService<DailyLoginService>().checkNewbieMissionAvailable() &&
           group.id.back() - '1' <= MainBaseServices::playerProgress().getTotalDaysSinceAccountCreated();
}

// An advert has to load before it can be asked for, and to be watched afterwards.
template <class Pay> auto payAndWait(Game& game, const ProductCost& cost, Pay pay) {
    constexpr double TO_LOAD = 2, LONG_FRAME = 0.25;
    constexpr int PATIENCE = 240;  // such frames
    if (cost.costType == CostType::Ads) game.pass(TO_LOAD, LONG_FRAME);
    auto payment = pay();
    for (int frame = 0; frame < PATIENCE && !payment.isCompleted(); ++frame) game.step(1, LONG_FRAME);
    return payment.value();
}

bool isBargain(const IProductInfo& product, const ProductCost& cost) {
    if (cost.costType == CostType::DailyClick || cost.costType == CostType::Ads) return true;
    if (cost.costType != CostType::HardCurrency || !cost.checkCurrencySufficient()) return false;
    bool invites = product.rewards[0]->getItemId() == "ticket_character";
    return product.category == Category::ChapterChest || (invites && product.discountTagValue > 0);
}

bool tryToBuy(Game& game, const IProductInfo& product) {
    auto cost = VoProduct::getUpdatedCost(product);
    auto buy = [&] { return MainBaseServices::shop().purchaseProduct(product.productId, 1); };
    return isBargain(product, cost) && payAndWait(game, cost, buy).transactionSuccess;
}

bool tryToDraw(Game& game, const VoGachaInfo& banner, const GachaCostInfo& way) {
    auto offer = GachaService::getCostInfo(way, /*showAds=*/true);
    auto& cost = offer.second;
    if (cost.costType != CostType::Ads && !cost.checkCurrencySufficient()) return false;
    if (cost.costType == CostType::HardCurrency && (banner.category != "character" || way.dropCount == 1))
        return false;
    auto draw = [&] {
        return MainBaseServices::getService<GachaService>().draw({banner.gachaId, way, offer.first});
    };
    return payAndWait(game, cost, draw).result == GachaService::GachaResult::State::Success;
}

}

void Chores::claimMissions() {
    auto& missions = MainBaseServices::mission();
    for (auto& group : MissionGroupInfo::manager().values()) {
        if (!isOpen(*group)) continue;
        missions.claimAllMissionRewardByMissionGroupId(group->id);
        Ptr<MissionGroupRecord> saved;
        missions.getOrCreateMissionGroupRecord(group->id, saved);
        for (int chest = 0; chest < std::ssize(group->pointMissions); ++chest) {
            MissionRecord record;
            saved->tryGetMissionRecord(group->pointMissions[chest].id, record);
            if (record.state != MissionRecordState::Claimed)
                missions.claimMissionGroupPointReward(group->id, chest);
        }
    }
}

void Chores::collectPatrols(Game& game, int staminaToKeep) {
    constexpr auto PATROL = "PatrolPopupUI", QUICK = "QuickRewardPopupUI", CLAIM = "UI_button_claim";
    if (!MainBaseServices::adventure().isPatrolUnlocked()) return;
    auto canSendQuickOne = [&] {
        VoPurchase::MessageType why{};
        return MainBaseServices::adventure().isQuickPatrolReady(why) &&
               MainBaseServices::energy().getEnergy(EnergyService::STAMINA) >=
                   staminaToKeep + GameConfig::Patrol::QUICK_STAMINA;
    };
    game.tap("HomePage", "UIE_Button_Patrol");
    game.pass(1);
    if (game.canTap(PATROL, CLAIM)) {
        game.tap(PATROL, CLAIM);
        game.takeRewards();
    }
    game.tap(PATROL, "UI_button_quick_earnings");
    while (canSendQuickOne()) {
        game.tap(QUICK, CLAIM);
        game.takeRewards();
    }
    game.closePopups();
}

void Chores::shop(Game& game) {
    for (auto shelf : {Category::SoftCurrency, Category::ChapterChest, Category::DiscountShop_Monthly,
                       Category::DiscountShop_Weekly, Category::DiscountShop_Daily, Category::DailyShop})
        for (auto& product : MainBaseServices::shop().getProductListByCategory(shelf, true))
            while (tryToBuy(game, *product)) continue;
}

void Chores::draw(Game& game) {
    for (auto& banner : VoGachaInfo::manager().values()) {
        if (banner->category != "character" && banner->category != "gear") continue;
        for (auto& way : banner->gachaCostInfos)
            while (tryToDraw(game, *banner, way)) continue;
    }
}

}
