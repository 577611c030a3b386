#pragma once
// Tells the social platforms that the game has been started.
#include "core/names.h"

namespace Tavik {

struct PlatformInitParam {
    bool isDebug = false;
};

class IPlatformBridge {
public:
    virtual ~IPlatformBridge() = default;
    virtual void initialize(const PlatformInitParam& param) = 0;
};

class TavikPlatform {
public:
    // Once a run.
    static void initialize(const PlatformInitParam& param);
    static List<Ptr<IPlatformBridge>>& bridges();
};

class VoSocialBridge final : public IPlatformBridge {
public:
    static Ptr<VoSocialBridge> createInstance() { return makePtr<VoSocialBridge>(); }
    void initialize(const PlatformInitParam& param) override;
    static void onInitComplete();  // reports that the game has been opened
};

}
