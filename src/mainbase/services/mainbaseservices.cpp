/*
 * Owns the two registries of services and leads them in and out of the main menu. Entering raises
 * a flag, hands tellPlayerModel to the older player model, registers the services in their order
 * and then fires the event that all are loaded; leaving lowers the flag and unregisters them. The
 * flag tells only whether the menu is up: the services themselves can be reached at other times
 * too, as the accessors search lists that are built at first use and stay.
 */
#include "mainbase/services/mainbaseservices.h"

#include "data/older/controllers/playermodel.h"
#include "mainbase/account/playerprogressservice.h"
#include "mainbase/adventure/adventureservice.h"
#include "mainbase/adventure/dungeonservice.h"
#include "mainbase/energy/energyservice.h"
#include "mainbase/gacha/gachaservice.h"
#include "mainbase/inventory/inventoryservice.h"
#include "mainbase/login/dailyloginservice.h"
#include "mainbase/missions/achievementservice.h"
#include "mainbase/missions/missionservice.h"
#include "mainbase/offers/lifetimeprivilegeservice.h"
#include "mainbase/offers/subscriptionservice.h"
#include "mainbase/purchase/purchaseservice.h"
#include "mainbase/rewards/rewardservice.h"
#include "mainbase/roster/armouryservice.h"
#include "mainbase/roster/characterupgradeservice.h"
#include "mainbase/roster/dormitoryservice.h"
#include "mainbase/roster/gearupgradeservice.h"
#include "mainbase/services/playermodel.h"
#include "mainbase/services/servicelist.h"
#include "mainbase/shop/shopservice.h"
#include "mainbase/team/playerteamservice.h"
#include "mainbase/wallet/walletservice.h"

namespace Tavik {

// The order in which they are registered and hear of events. It matters: a battle's rewards are paid before
// its stage counts as cleared, and the team stands before its characters are marked for upgrades.
static const auto& orderedServices() {
    // Built at the first call and never deleted, so references handed out by the accessors hold
    // until the program ends, even while other statics are being destroyed.
    static const auto* const services = new auto(
        ServiceList<IMainBaseService>::of<
            WalletService, ShopService, RewardService, PlayerProgressService, InventoryService, EnergyService,
            DormitoryService, ArmouryService, AdventureService, DungeonService, PlayerTeamService,
            MissionService, GearUpgradeService, GachaService, DailyLoginService, CharacterUpgradeService,
            AchievementService, SubscriptionService, LifetimePrivilegeService>("MainBaseServiceManager"));
    return *services;
}

// A list of its own keeps these services out of reach of unregisterServices, so the start of a
// battle does not end them.
static const auto& persistentServices() {
    static const auto* const services =
        new auto(ServiceList<IPersistentService>::of<PurchaseService>("PersistentServices"));
    return *services;
}

// Read through areRegistered by tellPlayerModel, which does nothing while it is false.
static bool isMainMenuUp = false;

void MainBaseServices::initializeServices(PlayerDataGateway& playerDataGateway) {
    // Raised before the first registration, so the player model can already be told while services
    // register. When one of them throws, the flag stays up and the services after it remain
    // unregistered.
    isMainMenuUp = true;
    ZephGameEngine::PlayerModel::setTeller(tellPlayerModel);
    for (auto& service : orderedServices()) service->register_(playerDataGateway);
    // Fired only after the whole loop, so a listener may use any other service, including those
    // registered after itself.
    ServiceEvent::onAllServicesLoaded();
}

void MainBaseServices::unregisterServices() {
    // Lowered first, so that nothing is told to the player model from services that are half taken
    // down. They leave in the same order in which they came, not in reverse.
    isMainMenuUp = false;
    for (auto& service : orderedServices()) service->unregister();
}

bool MainBaseServices::areRegistered() { return isMainMenuUp; }

IMainBaseService& MainBaseServices::find(const std::type_info& type, std::string_view typeName) {
    return orderedServices().get(type, typeName);
}

// These accessors stand here and not in the header because the dynamic_cast in getService needs
// the complete class, and the header only declares the names.
AchievementService& MainBaseServices::achievement() { return getService<AchievementService>(); }
AdventureService& MainBaseServices::adventure() { return getService<AdventureService>(); }
ArmouryService& MainBaseServices::armoury() { return getService<ArmouryService>(); }
CharacterUpgradeService& MainBaseServices::characterUpgrade() {
    return getService<CharacterUpgradeService>();
}
DormitoryService& MainBaseServices::dormitory() { return getService<DormitoryService>(); }
EnergyService& MainBaseServices::energy() { return getService<EnergyService>(); }
GearUpgradeService& MainBaseServices::gearUpgrade() { return getService<GearUpgradeService>(); }
InventoryService& MainBaseServices::inventory() { return getService<InventoryService>(); }
MissionService& MainBaseServices::mission() { return getService<MissionService>(); }
PlayerProgressService& MainBaseServices::playerProgress() { return getService<PlayerProgressService>(); }
PlayerTeamService& MainBaseServices::playerTeam() { return getService<PlayerTeamService>(); }
RewardService& MainBaseServices::reward() { return getService<RewardService>(); }
ShopService& MainBaseServices::shop() { return getService<ShopService>(); }
WalletService& MainBaseServices::wallet() { return getService<WalletService>(); }

// Leaves the main menu's flag alone and fires no event; each entry into the menu calls `init`
// again on the same objects.
void PersistentServices::initializeServices(PlayerDataGateway& playerDataGateway) {
    for (auto& service : persistentServices()) service->init(playerDataGateway);
}

PurchaseService& PersistentServices::purchaseService() { return getService<PurchaseService>(); }

IPersistentService& PersistentServices::find(const std::type_info& type, std::string_view typeName) {
    return persistentServices().get(type, typeName);
}

}
