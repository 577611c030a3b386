#pragma once
// All that the game remembers of the player: an id and fourteen parts.
//
//   save.wallet->getCurrency(key, record);    // a part is changed in place, and stored by the next write
//   _handles += save.armoury.register_(...);  // hears of a part that is replaced, or says it has changed
#include "data/records/subscriptiondata.h"
#include "mainbase/save/parts/achievementdata.h"
#include "mainbase/save/parts/adventuredata.h"
#include "mainbase/save/parts/armourydata.h"
#include "mainbase/save/parts/dormitorydata.h"
#include "mainbase/save/parts/energydata.h"
#include "mainbase/save/parts/gachadata.h"
#include "mainbase/save/parts/inventorydata.h"
#include "mainbase/save/parts/missiondata.h"
#include "mainbase/save/parts/progressdata.h"
#include "mainbase/save/parts/purchasedata.h"
#include "mainbase/save/parts/shopdata.h"
#include "mainbase/save/parts/teamdata.h"
#include "mainbase/save/parts/walletdata.h"
#include "mainbase/save/playerdatagateway.h"
#include "reactive/property.h"

namespace Tavik {

class SaveDocument;

// Holds one part, a fresh one at first. Only the save itself can replace it.
template <class Part> class SavePart final : public ReactiveProperty<Ptr<Part>> {
    using Property = ReactiveProperty<Ptr<Part>>;

public:
    SavePart() : Property(makePtr<Part>()) {}
    Part& operator*() const { return *this->value(); }
    Part* operator->() const { return &**this; }

private:
    friend class PlayerSaveData;
    using Property::refValue, Property::setValue, Property::setValueAndForceFire;
};

// The save as services and screens see it.
struct IPlayerSaveData {
    SavePart<ProgressData> progress;
    SavePart<TeamData> selectedTeam;
    SavePart<AchievementData> achievement;
    SavePart<AdventureData> adventure;
    SavePart<ArmouryData> armoury;
    SavePart<DormitoryData> dormitory;
    SavePart<GachaData> gacha;
    SavePart<InventoryData> inventory;
    SavePart<MissionData> mission;
    SavePart<PurchaseData> purchase;
    SavePart<WalletData> wallet;
    SavePart<ShopData> shop;
    SavePart<EnergyData> energy;
    SavePart<SubscriptionData> subscription;
};

class PlayerSaveData : public IPlayerSaveData {
public:
    static constexpr std::int32_t version = 1;

    explicit PlayerSaveData(std::string playerId);
    // A part that the document lacks stays fresh. Throws without an id, and for a part that cannot be read.
    explicit PlayerSaveData(const SaveDocument& document);
    void GetObjectData(SaveDocument& document) const;

    const std::string& playerId() const { return _playerId; }
    // Takes the id and the very parts of the other one, and tells the listeners of each.
    void copyFrom(const PlayerSaveData& other);

    bool operator==(const PlayerSaveData& other) const { return this == &other; }
    std::string toText() const;

private:
    template <class Part> static void tryLoadFromJson(const SaveDocument& document, std::string_view name,
                                                      SavePart<Part>& property);

    std::string _playerId;
};

}
