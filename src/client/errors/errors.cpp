/*
 * Turns failures into texts for the player and into messages for the log. The exception types keep
 * the raw facts, such as response code and address, while the wording is looked up by key when it
 * is needed.
 */
#include "client/errors/errors.h"

#include <nlohmann/json.hpp>

#include "client/backend/protocol.h"
#include "core/names.h"

namespace Tavik {

std::string ErrorResolutionExtension::getErrorMessage(ErrorResolution options) {
    using enum ErrorResolution;
    bool retry = isFlagExist(options, Retry);
    const char* key = retry ? "ERROR_RESOLUTION_RETRY" : "ERROR_RESOLUTION_IGNORE";
    // Either restart flag leads here, and Retry outranks Ignore. Retry | SoftRestart = 6 gives the
    // retry-or-restart text, HardRestart alone the restart text.
    if (isFlagExist(options, SoftRestart) || isFlagExist(options, HardRestart))
        key = retry                          ? "ERROR_RESOLUTION_RETRY_OR_RESTART"
              : isFlagExist(options, Ignore) ? "ERROR_RESOLUTION_IGNORE_OR_RESTART"
                                             : "ERROR_RESOLUTION_RESTART";
    return LocalizationKey{key}.localized();
}

std::string ZephException::getLocalized(const std::string& messageName, int code) {
    std::string text = LocalizationKey{ErrorMessage::getLocalizationKey(messageName)}.localized();
    // Code 0 is still shown; only negative codes are left out.
    return code >= 0 ? formatText("({0}) {1}", code, text) : text;
}

WebRequestException::WebRequestException(std::int64_t responseCode, std::string url, std::string error)
    : ZephException(formatText("responseCode: {0}, url: {1}, error: {2}", responseCode, url, error)),
      responseCode(responseCode),
      url(std::move(url)),
      error(std::move(error)) {}

static std::string reasonIn(const std::string& body) {
    try {
        // JSON without a "message" gives an empty reason, which the constructor below replaces. A
        // body that cannot be parsed is logged and becomes the reason as a whole.
        return ProtoExtension::getString(runtime::parseJson(body, "answer"), "message").value_or("");
    } catch (const std::exception&) {
        LogUtil::logException(std::current_exception());
        return body;
    }
}

ZephServerException::ZephServerException(std::int64_t responseCode, std::string url, const std::string& body)
    : responseCode(responseCode), url(std::move(url)), serverMessage(reasonIn(body)) {
    if (serverMessage.empty()) serverMessage = "SERVER_UNKNOWN_ERROR";
    // The message needs the final reason, which is known only after the base was built, so the
    // base is assigned anew. It reads this->url because the parameter has been moved from.
    Exception::operator=(Exception(formatText("url: {0}, responseCode: {1}, serverMessage: {2}", this->url,
                                              responseCode, serverMessage)));
}

WebRequestAbortedException::WebRequestAbortedException() : OperationCanceledException("Web request aborted") {
    PromiseLogging::mute(typeid(WebRequestAbortedException));
}

RestartGameException::RestartGameException(ErrorResolution resolution)
    : Exception("Restart game: " + std::string(enumName(resolution))), resolution(resolution) {}

}
