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

// Short forms for the one gateway. They throw while there is none. A device that does not take the save stops
// nobody: refusedsave.h tells what happens then.
inline IPlayerSaveData& playerSave() { return PlayerDataGateway::instance()->playerSaveData(); }
void savePlayerData();
void saveDungeonData();
inline void savePlayerDataIf(bool isWanted) {
    if (isWanted) savePlayerData();
}

// Makes one write, at its end, of all that the two functions above are asked for while it lives. So a game
// that is killed in the middle of a trade has stored all of it or nothing: never the price without the goods.
// Of several, the outermost one writes; one that ends by an exception does not.
//
// One that is not wanted leaves the write out, for who stores the save later: `OneWrite write(autoSave);`
class OneWrite {
public:
    explicit OneWrite(bool isWanted = true);
    ~OneWrite() noexcept(false);
    OneWrite(const OneWrite&) = delete;
    OneWrite& operator=(const OneWrite&) = delete;

private:
    const bool _isWanted, _wasDueBefore;
    const int _exceptionsBefore = std::uncaught_exceptions();
};

}
