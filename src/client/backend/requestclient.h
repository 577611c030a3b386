#pragma once
// Requests to the back end and to public services. Each layer adds one thing to the one before it.
//
//   PublicServerRequestClient::instance().makeRequest<Status>(HTTPRequest::POST, url, question, Retry);
//
// The option of a request names the ways on that the player is offered when it fails; with NoHandle the
// failure goes straight to the caller. A client must outlive its requests.
#include "client/backend/protocol.h"
#include "client/errors/errors.h"
#include "core/names.h"
#include "runtime/web/web.h"

namespace Tavik {

NAMED_ENUM(HTTPRequest, int, GET, HEAD, POST, PUT);

class NetworkConnectionChecker {
public:
    static bool isCarrierDataConnected();
    // Succeeds with isCarrierDataConnected once there is a way into the internet.
    static Future<bool> checkConnectivity(ErrorResolution option);
    // With `webRequestCheck` it asks the server, and succeeds with true on any answer.
    static Future<bool> checkConnectivity(bool webRequestCheck, ErrorResolution option);
};

// Checks the connection, sends, and lets the player decide what comes of a failure. Bodies are plain bytes.
class WebRequestClient {
public:
    using Payload = std::optional<std::string>;
    virtual ~WebRequestClient() = default;

    Future<std::string> makeRequest(HTTPRequest method, const std::string& endpoint, const Payload& payload,
                                    ErrorResolution option);
    // Whatever the option offers, a missing connection can only be tried again.
    Future<bool> ensureConnection(ErrorResolution option);
    // One request, without the check and without the player.
    Future<std::string> webRequest(HTTPRequest method, const std::string& endpoint, const Payload& payload);
    static Future<std::string> resolveInMainThread(std::string bytes);

protected:
    virtual Future<std::string> tryRecoverFailedRequest(const std::exception_ptr& exception,
                                                        HTTPRequest method, const std::string& endpoint,
                                                        const Payload& payload, ErrorResolution option);
    virtual void logResponse(const Validation<std::string>& /*result*/) {}
    virtual runtime::WebRequest createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                                  const Payload& payload);
    virtual std::exception_ptr createException(const runtime::WebCall& request);
};

// Speaks JSON. An empty answer is warned of, and gives an empty text or a T as it is at first; one that is no
// T fails the future.
class JsonWebRequestClient : public WebRequestClient {
public:
    // An empty text sends no body.
    Future<std::string> makeRequestJson(HTTPRequest method, const std::string& endpoint,
                                        const std::string& json, ErrorResolution option);
    template <class T> Future<T> makeRequestJson(HTTPRequest method, const std::string& endpoint,
                                                 const std::string& json, ErrorResolution option) {
        return futures::tryMap(makeRequestJson(method, endpoint, json, option),
                               [](const std::string& answer) { return Protocol::fromJson<T>(answer); });
    }
    // Without a T the answer comes as its text.
    template <class T = std::string, class Question>
    Future<T> makeRequest(HTTPRequest method, const std::string& endpoint, const Question& payload,
                          ErrorResolution option) {
        if constexpr (std::is_same_v<T, std::string>)
            return makeRequestJson(method, endpoint, toJsonString(payload), option);
        else
            return makeRequestJson<T>(method, endpoint, toJsonString(payload), option);
    }
    // The answer as it was parsed, for who reads it himself.
    Future<Ptr<const runtime::Json>> makeRequestTree(HTTPRequest method, const std::string& endpoint,
                                                     const std::string& json, ErrorResolution option);

    // Empty for an empty optional or Ptr, which thus sends no body.
    static std::string toJsonString(const auto& payload) {
        if constexpr (requires { *payload; }) {
            if (!payload) return {};
        }
        return Protocol::toJson(payload);
    }

protected:
    void logResponse(const Validation<std::string>& result) override;
    runtime::WebRequest createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                          const Payload& payload) override;
};

// Keeps requests that are put off, and can drop them all.
class QueuableJsonWebRequestClient : public JsonWebRequestClient {
public:
    struct DelayedRequest {
        Promise<std::string> promise;
        Future<std::string> future() const { return promise.future(); }
    };
    List<DelayedRequest> requestQueue;

    int pendingRequestCount() const { return int(requestQueue.size()); }
    List<Future<std::string>> pendingRequestFutures() const;
    void clearQueuedRequests();  // those that are not complete fail with WebRequestAbortedException
};

// Talks to the game's own server. Without a token each request throws "NO_AUTHORIZATION_TOKEN".
class ZephServerRequestClient : public QueuableJsonWebRequestClient {
public:
    void setAuthorizationToken(std::string token) { _authorizationToken = std::move(token); }

protected:
    virtual std::string getAuthorizationToken() const { return _authorizationToken; }
    runtime::WebRequest createHttpRequest(HTTPRequest method, const std::string& endpoint,
                                          const Payload& payload) override;
    std::exception_ptr createException(const runtime::WebCall& request) override;

private:
    std::string _authorizationToken;
};

// For what needs no login. Its token comes from the settings.
class PublicServerRequestClient final : public ZephServerRequestClient {
public:
    static PublicServerRequestClient& instance();
};

// For the player who has logged in. The login sets its token, and each request adds the time to it.
class UserServerRequestClient final : public ZephServerRequestClient {
public:
    static UserServerRequestClient& instance();

private:
    std::string getAuthorizationToken() const override;
};

}
