#pragma once
// Month cards: a reward at once, and one to claim on every day that the card lasts. It also keeps the bonuses
// that last some days, such as freedom from adverts.
#include "mainbase/rewards/localrewarddispatcher.h"
#include "mainbase/services/mainbaseservices.h"
#include "mainbase/services/serviceevent.h"

namespace Tavik {

class SubscriptionService : public IMainBaseService,
                            public IServiceEventOnPlayerLoggedIn,
                            public IServiceEventOnPlayerDailyLoggedIn {
public:
    struct UI;  // opens the cards' popup; see screens/offers/monthcardpopup.h

    SubscriptionService();  // from now on the timed bonuses have a place, and the adverts ask it

    static Ptr<SubscriptionData> getSubscriptionData();  // none while there is no save
    static ReactiveProperty<bool>& anySubscriptionRewardClaimable();
    static void updateRewardClaimStatusProp();
    static bool checkAdsFreePermission();

    // Adds the card's days to its end, also to one that has passed since the last login. A card that a login
    // has found over begins now.
    static bool subscribe(const std::string& subsId, LocalRewardDispatcher::Result& rewardResult);
    // False, with the reason in the log, unless the card is in effect and today's reward is still there.
    static bool claimSubscriptionDailyReward(const std::string& subsId,
                                             LocalRewardDispatcher::Result& rewardResult);

    void register_(PlayerDataGateway& playerDataGateway) override;
    // Ends what is over.
    void onPlayerLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;
    void onPlayerDailyLoggedIn(const LoginRecord& oldRecord, const LoginRecord& newRecord) override;
};

}
