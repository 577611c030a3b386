#pragma once
// Keeps the save on the device, as two entries of the preferences.
//
// A player may lose a battle, never his progress. A stored text that cannot be read, in whole or in part, is
// only ever replaced after a copy of it lies under a key of its own: "GRUVA_PlayerData_unreadable1", "..2".
#include "mainbase/save/dungeonsavedata.h"
#include "mainbase/save/playerdatagateway.h"
#include "mainbase/save/playersavedata.h"

namespace Tavik {

class LocalPlayerDataGateway : public PlayerDataGateway {
public:
    static constexpr std::string_view PLAYER_KEY = "GRUVA_PlayerData", DUNGEON_KEY = "GRUVA_DungeonData";

    // Installs a gateway and loads both entries. When that throws, none is installed.
    static Ptr<LocalPlayerDataGateway> create();
    // For a player whose save cannot be read and who wants to begin anew: leaves only copies of both entries.
    static void setAside();

    IPlayerSaveData& playerSaveData() override { return _playerSaveData; }
    DungeonSaveData& dungeonSaveData() override { return _dungeonSaveData; }

    // Starts a new player when there is no entry, and after a SaveFormatException. Any other damage throws.
    void loadPlayerData() override;
    // A result that cannot be read is logged, and there is none.
    void loadDungeonData() override;

    void savePlayerData(const PlayerSaveData& newSaveData) override;
    // Inside a OneWrite it reaches the device together with the player's entry.
    void saveDungeonData(const DungeonSaveData& newSaveData) override;
    void savePlayerData() override;

    // Tells of each write of the player's entry, when it is done.
    static VoEvent<>& playerDataSaved();

private:
    void startNewPlayer();

    PlayerSaveData _playerSaveData{""};
    DungeonSaveData _dungeonSaveData;
    bool _isLoaded = false;
};

// Whether a OneWrite is open. It then writes at its end, and so stores all entries that are set by then.
bool leaveToOneWrite();

}
