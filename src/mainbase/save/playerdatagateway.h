#pragma once
// The one way to the player's save and to the result of the last battle. Who changes something writes it:
//
//   playerSave().progress->setPlayerLevel(2);
//   savePlayerData();
#include "basics/names.h"

namespace Tavik {

class DungeonSaveData;
class PlayerSaveData;
struct IPlayerSaveData;

class PlayerDataGateway {
public:
    virtual ~PlayerDataGateway() = default;

    // None before the main menu is first entered.
    static const Ptr<PlayerDataGateway>& instance();
    static const Ptr<PlayerDataGateway>& setInstance(Ptr<PlayerDataGateway> gateway);
    // Loads the save when there is no gateway yet. Throws the reason when that fails; there is no gateway
    // then, and nothing was written.
    static PlayerDataGateway& getOrCreateInstance();

    // The same two objects for as long as the gateway lives.
    virtual IPlayerSaveData& playerSaveData() = 0;
    virtual DungeonSaveData& dungeonSaveData() = 0;

    virtual void loadPlayerData() = 0;
    virtual void loadDungeonData() = 0;

    // Each takes over what it is given and writes a whole entry. They throw when that fails.
    virtual void savePlayerData(const PlayerSaveData& newSaveData) = 0;
    virtual void saveDungeonData(const DungeonSaveData& newSaveData) = 0;
    virtual void savePlayerData() = 0;
};

// Short forms for the one gateway. They throw while there is none.
inline IPlayerSaveData& playerSave() { return PlayerDataGateway::instance()->playerSaveData(); }
inline void savePlayerData() { PlayerDataGateway::instance()->savePlayerData(); }
inline void savePlayerDataIf(bool isWanted) {
    if (isWanted) savePlayerData();
}

}
