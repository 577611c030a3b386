#pragma once
// The ways in which a player can prove who he is. There is one, for development: he just says so.
#include "client/backend/services.h"

namespace Tavik {

struct LoginParam {
    virtual ~LoginParam() = default;
    std::string userId;
};

struct DevLoginParam : LoginParam {
    std::optional<std::string> experimentId;
};

class ILoginBridge {
public:
    virtual ~ILoginBridge() = default;
    virtual Future<AuthenticationResultData> login(const LoginParam& param) = 0;
};

class DevLoginBridge final : public ILoginBridge {
public:
    Future<AuthenticationResultData> login(const LoginParam& param) override {
        if (param.userId.empty()) {
            LogUtil::logError("User ID is null.");
            return futures::failure<AuthenticationResultData>("User ID is null.");
        }
        auto* dev = dynamic_cast<const DevLoginParam*>(&param);
        return AuthenticationService::devAuth(param.userId, dev ? dev->experimentId : std::nullopt);
    }
};

namespace AuthenticateMethod {
constexpr auto DEVELOPMENT = "Development";
// Whether the player has to sign in with a platform first.
inline bool isExternalLoginRequired(const std::string& /*method*/) { return false; }
}

}
