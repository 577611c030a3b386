#pragma once
// Which build of the game and of its files is running, and the bridge that would patch it.
#include "core/names.h"

namespace Tavik {

struct ClientVersionController {
    static inline std::string version;
    static inline int localGameDataBuildNo = 0, assetBundleBuildNo = 0;  // 0 until a server has told them

    static void setVersion(std::string text) { version = std::move(text); }
    static void setBuildNo(int gameData, int bundles) {
        localGameDataBuildNo = gameData;
        assetBundleBuildNo = bundles;
    }
    static bool isWebAssetsUpdated(int gameData, int bundles) {
        return gameData != localGameDataBuildNo || bundles != assetBundleBuildNo;
    }
};

enum class BackgroundHotUpdateStatus { None, Downloading, Ready };

class IHotUpdateBridge {
public:
    virtual ~IHotUpdateBridge() = default;
    virtual Future<bool> forceHotUpdate(int buildNo, const std::string& version,
                                        const std::string& architecture) = 0;
    virtual void backgroundHotUpdate(int buildNo, const std::string& version,
                                     const std::string& architecture) = 0;
    virtual BackgroundHotUpdateStatus getBackgroundHotUpdateStatus(int buildNo) = 0;
};

// The game runs no code that it has downloaded, so this one refuses.
class DefaultHotUpdateBridge final : public IHotUpdateBridge {
public:
    static DefaultHotUpdateBridge& instance() {
        static auto& bridge = *new DefaultHotUpdateBridge;
        return bridge;
    }

    Future<bool> forceHotUpdate(int, const std::string&, const std::string&) override {
        return futures::failure<bool>(makeError(NotSupportedException("Hot update is not supported")));
    }
    void backgroundHotUpdate(int, const std::string&, const std::string&) override { refuse(); }
    BackgroundHotUpdateStatus getBackgroundHotUpdateStatus(int) override {
        refuse();
        return BackgroundHotUpdateStatus::None;
    }

private:
    static void refuse() { LogUtil::logError("Hot update not support"); }
};

}
