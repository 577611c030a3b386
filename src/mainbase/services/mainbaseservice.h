#pragma once
// What the registries ask of their services. A service keeps nothing that belongs into the save: it looks
// there at every call, so that wallet and energy also work in battle.
#include "mainbase/save/playersavedata.h"

namespace Tavik {

// Registered at every entry into the main menu, and unregistered when a battle starts.
class IMainBaseService {
public:
    virtual ~IMainBaseService() = default;
    virtual void register_(PlayerDataGateway&) {}
    virtual void unregister() {}
};

// Told of every entry into the main menu, and never unregistered.
class IPersistentService {
public:
    virtual ~IPersistentService() = default;
    virtual void init(PlayerDataGateway& playerDataGateway) = 0;
};

}
