#include "client/backend/services.h"

#include <nlohmann/json.hpp>

#include "client/backend/requestclient.h"

namespace Tavik {

using runtime::Json;

void SystemService::CheckGameStatusParam::fields(FieldList& f) {
    f("platform", platform)("version", version)("architectures", architectures);
    f("executableHash", executableHash)("executableVersion", executableVersion)("executableType",
                                                                                executableType);
}

void SystemService::GameStatusData::fields(FieldList& f) {
    f("cdnUrl", cdnUrl)("clientUpdateUrl", clientUpdateUrl)("targetArchitecture", targetArchitecture);
    f("minHotPatchBuildNo", minHotPatchBuildNo)("targetHotPatchBuildNo", targetHotPatchBuildNo);
    f("hotPatchVersion", hotPatchVersion);
    f("localGameDataBuildNo", localGameDataBuildNo)("assetBundleBuildNo", assetBundleBuildNo);
}

Future<SystemService::GameStatusData> SystemService::checkGameStatus(const CheckGameStatusParam& param,
                                                                     ErrorResolution option) {
    if (APIEndpoint::isOffline()) return futures::success(GameStatusData());
    return PublicServerRequestClient::instance().makeRequest<GameStatusData>(
        HTTPRequest::POST, Endpoints::checkGameStatus(), param, option);
}

Future<bool> SystemService::checkConnectivity() {
    if (APIEndpoint::isOffline()) return futures::sTrue();
    return UserServerRequestClient::instance()
        .makeRequestJson(HTTPRequest::POST, Endpoints::checkConnectivity(), "", ErrorResolution::Retry)
        .map([](const std::string&) { return true; });
}

AuthenticationResultData::AuthenticationResultData(Ptr<const Json> answer) : profileData(std::move(answer)) {
    if (!profileData) return;
    if (!profileData->is_object()) throw FormatException("The answer to a login must be an object.");
    sessionToken = ProtoExtension::getString(*profileData, "sessionToken").value_or("");
    profile = ProtoExtension::getObject<UserProfileData>(*profileData, "profile");
    experiment = ProtoExtension::getObject<ExperimentData>(*profileData, "experiment");
    timestamp = ProtoExtension::getLong(*profileData, "timestamp");
}

AuthenticationResultData AuthenticationResultData::of(const std::string& userId,
                                                      const std::string& sessionToken,
                                                      std::int64_t timestamp) {
    Json answer = {
        {"profile", {{"userId", userId}}}, {"sessionToken", sessionToken}, {"timestamp", timestamp}};
    return AuthenticationResultData(makePtr<const Json>(std::move(answer)));
}

std::string AuthenticationResultData::toText() const {
    Json shown = profileData ? *profileData : Json();
    if (shown.contains("sessionToken")) shown["sessionToken"] = "***";
    return shown.dump();
}

Future<AuthenticationResultData> AuthenticationService::devAuth(
    const std::optional<std::string>& userId, const std::optional<std::string>& experimentId) {
    if (APIEndpoint::isOffline())
        return futures::success(AuthenticationResultData::of(userId.value_or(""), "offline",
                                                             SynchronizedTime::now().unixMilliseconds()));

    struct Question {
        std::optional<std::string> userId, experimentId;
        void fields(FieldList& f) { f("userId", userId)("experimentId", experimentId); }
    };
    auto answer = PublicServerRequestClient::instance().makeRequestTree(
        HTTPRequest::POST, Endpoints::devAuth(), Protocol::toJson(Question{userId, experimentId}),
        ErrorResolution::Retry);
    return futures::tryMap(answer,
                           [](const Ptr<const Json>& json) { return AuthenticationResultData(json); });
}

}
