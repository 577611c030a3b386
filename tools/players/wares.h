#pragma once
// Finds things in the shops of a started Game, whatever the tables have put where:
//
//   auto gift = Wares::find(Category::DailyShop, CostType::DailyClick);
//   game.tap("ShopPage", Wares::bringIntoView(game, *gift));
#include "data/rewards/shop/productinfo.h"
#include "players/game.h"

namespace Tavik::Wares {

// The first on offer that now costs this. Throws where there is none.
Info<IProductInfo> find(VoProduct::Category category, VoProduct::CostType costType);
int priceOf(const IProductInfo& product);
int timesBought(const IProductInfo& product);
// How much of a currency, named as in the tables, is among the rewards.
std::int64_t amountIn(const Rewards& rewards, std::string_view currency);

// The path of its card: on the shop's page, or on its tab of the bargains.
std::string cardOf(const IProductInfo& product);
// Scrolls there, and tells the path of its price.
std::string bringIntoView(Game& game, const IProductInfo& product);

}
