#include "client/backend/requestclient.h"

#include "client/backend/services.h"
#include "client/errors/errorhandler.h"
#include "client/platformcontroller.h"
#include "core/time/asyncoperations.h"
#include "flow/settings.h"
#include "runtime/device/device.h"

namespace Tavik {

using runtime::WebCall, runtime::WebRequest;

// Far more than any answer of the back end, and little enough to parse.
constexpr std::size_t LONGEST_JSON = 8 << 20;

// Lets the player decide: Retry gives what `again` begins, every other answer the failure itself.
template <class T, class Again>
static Future<T> askToRetry(const std::exception_ptr& failure, ErrorResolution option, Again again) {
    if (option == ErrorResolution::NoHandle) return futures::failure<T>(failure);
    return futures::tryFlatmap(ErrorHandler::handleError(failure, option), [=](ErrorResolution answer) {
        return answer == ErrorResolution::Retry ? again() : futures::failure<T>(failure);
    });
}

bool NetworkConnectionChecker::isCarrierDataConnected() {
    return Device::reachability() == runtime::Reachability::Carrier;
}

Future<bool> NetworkConnectionChecker::checkConnectivity(ErrorResolution option) {
    if (PlatformController::isNetworkOnline()) return futures::success(isCarrierDataConnected());
    return askToRetry<bool>(makeError(NetworkConnectionException()), option,
                            [option] { return checkConnectivity(option); });
}

Future<bool> NetworkConnectionChecker::checkConnectivity(bool webRequestCheck, ErrorResolution option) {
    return webRequestCheck ? SystemService::checkConnectivity() : checkConnectivity(option);
}

Future<bool> WebRequestClient::ensureConnection(ErrorResolution option) {
    return NetworkConnectionChecker::checkConnectivity(
        option == ErrorResolution::NoHandle ? option : ErrorResolution::Retry);
}

Future<std::string> WebRequestClient::makeRequest(HTTPRequest method, const std::string& endpoint,
                                                  const Payload& payload, ErrorResolution option) {
    auto send = [=, this](bool) {
        auto sent =
            webRequest(method, endpoint, payload).andThen([this](auto& result) { logResponse(result); });
        auto recovered = futures::recoverWith(sent, [=, this](const std::exception_ptr& failure) {
            return tryRecoverFailedRequest(failure, method, endpoint, payload, option);
        });
        return recovered.flatmap(resolveInMainThread);
    };
    auto connection = ensureConnection(option);
    // A request that cannot be built throws; to who has had to wait, only the future can tell it.
    return connection.isSuccess() ? send(true) : futures::tryFlatmap(connection, send);
}

Future<std::string> WebRequestClient::webRequest(HTTPRequest method, const std::string& endpoint,
                                                 const Payload& payload) {
    auto call = WebCall::send(createHttpRequest(method, endpoint, payload));
    return AsyncOperationExtension::future(call).flatmap([this](const Ptr<WebCall>& done) {
        return done->hasError() ? futures::failure<std::string>(createException(*done))
                                : futures::success(done->body());
    });
}

Future<std::string> WebRequestClient::resolveInMainThread(std::string bytes) {
    Promise<std::string> later;
    MainThreadExecutor::submit([later, bytes = std::move(bytes)] { later.resolve(bytes); });
    return later.future();
}

Future<std::string> WebRequestClient::tryRecoverFailedRequest(const std::exception_ptr& exception,
                                                              HTTPRequest method, const std::string& endpoint,
                                                              const Payload& payload,
                                                              ErrorResolution option) {
    return askToRetry<std::string>(exception, option,
                                   [=, this] { return makeRequest(method, endpoint, payload, option); });
}

WebRequest WebRequestClient::createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                               const Payload& payload) {
    return {.address = endpoint,
            .method = std::string(enumName(method)),
            .body = payload,
            .timeLimit = GameSettings::current().requestSeconds};
}

std::exception_ptr WebRequestClient::createException(const WebCall& request) {
    return makeError(WebRequestException(request.status(), request.request().address, request.error()));
}

Future<std::string> JsonWebRequestClient::makeRequestJson(HTTPRequest method, const std::string& endpoint,
                                                          const std::string& json, ErrorResolution option) {
    LogUtil::log(json);
    auto answer = WebRequestClient::makeRequest(method, endpoint, json.empty() ? Payload() : json, option);
    return futures::map(answer, [](const std::string& text) {
        if (text.empty()) LogUtil::logWarning("Received NULL Response");
    });
}

Future<Ptr<const runtime::Json>> JsonWebRequestClient::makeRequestTree(HTTPRequest method,
                                                                       const std::string& endpoint,
                                                                       const std::string& json,
                                                                       ErrorResolution option) {
    return futures::tryMap(makeRequestJson(method, endpoint, json, option), Protocol::parse);
}

void JsonWebRequestClient::logResponse(const Validation<std::string>& result) {
    if (result.hasException()) LogUtil::logException(result.exception());
}

WebRequest JsonWebRequestClient::createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                                   const Payload& payload) {
    WebRequest request = WebRequestClient::createHttpRequest(method, endpoint, payload);
    request.headers.push_back({"Content-Type", "application/json; charset=UTF-8"});
    request.sizeLimit = LONGEST_JSON;
    return request;
}

List<Future<std::string>> QueuableJsonWebRequestClient::pendingRequestFutures() const {
    List<Future<std::string>> pending;
    for (auto& request : requestQueue) pending.push_back(request.future());
    return pending;
}

void QueuableJsonWebRequestClient::clearQueuedRequests() {
    for (auto& request : std::exchange(requestQueue, {}))
        request.promise.reject(makeError(WebRequestAbortedException()));
}

WebRequest ZephServerRequestClient::createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                                      const Payload& payload) {
    if (trimText(_authorizationToken).empty()) throw Exception("NO_AUTHORIZATION_TOKEN");
    WebRequest request = JsonWebRequestClient::createHttpRequest(method, endpoint, payload);
    request.headers.push_back({"Authorization", getAuthorizationToken()});
    return request;
}

std::exception_ptr ZephServerRequestClient::createException(const WebCall& request) {
    if (request.outcome() != runtime::WebOutcome::ProtocolError)
        return WebRequestClient::createException(request);
    return makeError(ZephServerException(request.status(), request.request().address, request.body()));
}

PublicServerRequestClient& PublicServerRequestClient::instance() {
    static auto& client = *[] {
        auto* made = new PublicServerRequestClient;
        made->setAuthorizationToken(GameSettings::current().publicAuthorization);
        return made;
    }();
    return client;
}

UserServerRequestClient& UserServerRequestClient::instance() {
    static auto& client = *new UserServerRequestClient;
    return client;
}

std::string UserServerRequestClient::getAuthorizationToken() const {
    auto time = SynchronizedTime::now().unixMilliseconds() ^ GameSettings::current().userAuthorizationMask;
    return formatText("{0}&{1}", ZephServerRequestClient::getAuthorizationToken(), time);
}

}
