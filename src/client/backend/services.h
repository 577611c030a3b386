#pragma once
// What the game asks its back end. On a service stage without an address it gives the answers itself: nothing
// needs an update, and every login succeeds.
#include "client/backend/endpoints.h"
#include "client/backend/protocol.h"
#include "client/errors/errors.h"
#include "core/names.h"

namespace Tavik {

class SystemService {
public:
    struct Endpoints {
        static std::string checkGameStatus() {
            return APIEndpoint::serviceURL() + "/systemService/checkGameStatus";
        }
        static std::string checkConnectivity() {
            return APIEndpoint::serviceURL() + "/systemService/checkConnectivity";
        }
    };

    struct CheckGameStatusParam {
        std::string platform, version;
        List<std::string> architectures;
        std::optional<std::string> executableHash;
        std::string executableVersion, executableType = "Client";
        void fields(FieldList& f);
    };

    struct GameStatusData {
        std::string cdnUrl;           // one more web storage
        std::string clientUpdateUrl;  // where it is not empty, the game must be updated from there
        std::string targetArchitecture;
        int minHotPatchBuildNo = 0;     // from 1 on the patch is forced
        int targetHotPatchBuildNo = 0;  // from 1 on it is fetched in the background
        std::string hotPatchVersion;
        int localGameDataBuildNo = 0, assetBundleBuildNo = 0;
        void fields(FieldList& f);
    };

    static Future<GameStatusData> checkGameStatus(const CheckGameStatusParam& param, ErrorResolution option);
    static Future<bool> checkConnectivity();  // true on any answer; needs a login
};

struct UserProfileData {
    std::string userId;
    void fields(FieldList& f) { f("userId", userId); }
};

struct ExperimentData {
    void fields(FieldList&) {}
};

// The answer to a login.
struct AuthenticationResultData {
    AuthenticationResultData() = default;
    explicit AuthenticationResultData(Ptr<const runtime::Json> answer);  // an empty one holds nothing

    Ptr<const runtime::Json> profileData;  // all that came
    std::string sessionToken;
    std::optional<UserProfileData> profile;
    std::optional<ExperimentData> experiment;
    std::int64_t timestamp = 0;  // of the server, in Unix milliseconds

    // As a server would give it.
    static AuthenticationResultData of(const std::string& userId, const std::string& sessionToken,
                                       std::int64_t timestamp);
    std::string toText() const;  // the JSON, with stars for the token: this goes into logs
};

class AuthenticationService {
public:
    struct Endpoints {
        static std::string devAuth() { return APIEndpoint::serviceURL() + "/authenticationService/devAuth"; }
    };

    static Future<AuthenticationResultData> devAuth(const std::optional<std::string>& userId,
                                                    const std::optional<std::string>& experimentId);
};

}
