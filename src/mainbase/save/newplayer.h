#pragma once
// What a new player starts with; data/config/gameconfig.h has the lists.

namespace Tavik {

struct PlayerDataHelperFunction {
    // Makes the first save and hands it to the gateway, which writes it. Throws when the tables have no
    // chapter 1 with a stage.
    static void createNewPlayerData();
};

}
