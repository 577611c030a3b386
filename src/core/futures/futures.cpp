/*
 * Makes the three shared futures once, on first use, and hands out copies; also hooks a log
 * message onto a future's failure.
 */
#include "core/futures/futures.h"

#include "basics/log.h"
#include "basics/names.h"

namespace ZephEngine::futures {

Future<std::any> success() {
    // Never deleted, so it stays valid while other static objects are destroyed at exit.
    static const auto& shared = *new Future(success(std::any()));
    return shared;
}

Future<bool> sTrue() {
    static const auto& shared = *new Future(success(true));
    return shared;
}

Future<bool> sFalse() {
    static const auto& shared = *new Future(success(false));
    return shared;
}

void logMessageOnFailure(FutureCore& future, const std::string& message, bool asException) {
    future.on(FutureCore::On::Failure, [message, asException](FutureCore&) {
        if (asException)
            LogUtil::logException(Exception(message));
        else
            LogUtil::logError(message);
    });
}

}
