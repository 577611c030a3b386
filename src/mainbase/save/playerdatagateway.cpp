/*
 * Holds the one gateway and gathers save requests. While a OneWrite lives, savePlayerData only
 * marks a write as due, and the outermost destructor carries it out; saveDungeonData doesn't wait
 * for that.
 */
#include "mainbase/save/playerdatagateway.h"

#include "mainbase/save/localplayerdatagateway.h"
#include "mainbase/save/refusedsave.h"

namespace Tavik {

static Ptr<PlayerDataGateway>& current() {
    static auto* const gateway = new Ptr<PlayerDataGateway>;
    return *gateway;
}

const Ptr<PlayerDataGateway>& PlayerDataGateway::instance() { return current(); }

const Ptr<PlayerDataGateway>& PlayerDataGateway::setInstance(Ptr<PlayerDataGateway> gateway) {
    return current() = std::move(gateway);
}

PlayerDataGateway& PlayerDataGateway::getOrCreateInstance() {
    if (!instance()) LocalPlayerDataGateway::create();
    return *instance();
}

static int openWrites = 0;
static bool isWriteDue = false;

bool leaveToOneWrite() { return isWriteDue = openWrites > 0; }

void savePlayerData() {
    if (!leaveToOneWrite()) playOnIfRefused([] { PlayerDataGateway::instance()->savePlayerData(); });
}

void saveDungeonData() {
    auto& gateway = *PlayerDataGateway::instance();
    playOnIfRefused([&] { gateway.saveDungeonData(gateway.dungeonSaveData()); });
}

OneWrite::OneWrite(bool isWanted) : _isWanted(isWanted), _wasDueBefore(isWriteDue) { ++openWrites; }

OneWrite::~OneWrite() noexcept(false) {
    // Requests made inside an unwanted scope are forgotten, but one made before it still stands.
    if (!_isWanted) isWriteDue = _wasDueBefore;
    // The count must reach 0 before the save below, or that would only mark itself as due again.
    if (--openWrites > 0) return;
    savePlayerDataIf(std::exchange(isWriteDue, false) && std::uncaught_exceptions() == _exceptionsBefore);
}

}
