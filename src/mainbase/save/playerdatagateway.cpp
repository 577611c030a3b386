#include "mainbase/save/playerdatagateway.h"

#include "mainbase/save/localplayerdatagateway.h"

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

}
