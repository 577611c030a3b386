/*
 * Initializes each platform bridge in the list; the social one reports the activation once its SDK
 * has called back.
 */
#include "platform/services/socialplatform.h"

#include "platform/services/outside/sdks.h"

namespace Tavik {

List<Ptr<IPlatformBridge>>& TavikPlatform::bridges() {
    static auto& bridges = *new List<Ptr<IPlatformBridge>>;
    return bridges;
}

void TavikPlatform::initialize(const PlatformInitParam& param) {
    // Every call adds another bridge and initializes the earlier ones again, hence once a run.
    bridges().push_back(VoSocialBridge::createInstance());
    for (auto& bridge : bridges()) bridge->initialize(param);
}

void VoSocialBridge::initialize(const PlatformInitParam&) { SocialSdk::initialize(onInitComplete); }

void VoSocialBridge::onInitComplete() { SocialSdk::reportActivation(); }

}
