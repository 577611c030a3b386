#pragma once
// The services of the long game. There is one of each for the whole run:
//
//   MainBaseServices::wallet().useGold(100);
//   MainBaseServices::getService<GachaService>().purchaseGacha(request);
#include "mainbase/services/mainbaseservice.h"

namespace Tavik {

class AchievementService;
class AdventureService;
class ArmouryService;
class CharacterUpgradeService;
class DormitoryService;
class EnergyService;
class GearUpgradeService;
class InventoryService;
class MissionService;
class PlayerProgressService;
class PlayerTeamService;
class PurchaseService;
class RewardService;
class ShopService;
class WalletService;

class MainBaseServices {
public:
    // Both go through the services in their fixed order, and stop at one that throws.
    static void initializeServices(PlayerDataGateway& playerDataGateway);
    static void unregisterServices();
    static bool areRegistered();  // from the first of these calls to the second: the main menu is up

    // Throws KeyNotFoundException unless T is the exact class of a service.
    template <class T> static T& getService() { return dynamic_cast<T&>(find(typeid(T), typeName<T>())); }
    static AchievementService& achievement();
    static AdventureService& adventure();
    static ArmouryService& armoury();
    static CharacterUpgradeService& characterUpgrade();
    static DormitoryService& dormitory();
    static EnergyService& energy();
    static GearUpgradeService& gearUpgrade();
    static InventoryService& inventory();
    static MissionService& mission();
    static PlayerProgressService& playerProgress();
    static PlayerTeamService& playerTeam();
    static RewardService& reward();
    static ShopService& shop();
    static WalletService& wallet();

    static IPlayerSaveData& playerData() { return playerSave(); }

private:
    static IMainBaseService& find(const std::type_info& type, std::string_view typeName);
};

// The services that go on during battles. They are initialised before the others.
class PersistentServices {
public:
    static void initializeServices(PlayerDataGateway& playerDataGateway);
    template <class T> static T& getService() { return dynamic_cast<T&>(find(typeid(T), typeName<T>())); }
    static PurchaseService& purchaseService();

private:
    static IPersistentService& find(const std::type_info& type, std::string_view typeName);
};

}
