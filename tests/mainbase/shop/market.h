#pragma once
// The long game with all that a shop needs from outside: the store, adverts, a network and the world's clock.
#include "mainbase/economy.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

class Market : public Economy {
public:
    Market();

    StoreSdk& store = StoreSdk::instance();
    bool isWorldClockReachable = true;
    std::int64_t deviceLag = 0;  // how many seconds the device is behind the world
    List<PromotionDisplay> offersShown;

    static ShopService& shop() { return MainBaseServices::shop(); }
    static void letServicesAnswer();  // runs frames for some seconds

    // A new run of the game, from what is stored: it logs in, and connects to the store again.
    void startGame();
    void comeBackFromBattle();

    // Waits for the store or the advert.
    VoPurchase::Result buy(const std::string& productId, int amount = 1);
    VoPurchase::MessageType refusalOf(const std::string& productId, int amount = 1);  // which changes nothing

    // From now on the tables give nothing at a login.
    static void dropLoginRewards();

private:
    RegistrationGroup _handles;
};

}
