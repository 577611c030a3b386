/*
 * Passes the framework's messages to one logger that can be exchanged at run time. The static
 * methods of `TavikDebug` look it up at each call and drop the message if there is none, so
 * logging is possible before any setup.
 */
#pragma once
// The log of the game's framework. Until a logger is set, nothing is written.
#include "core/names.h"

namespace Tavik {

class ILogger {
public:
    virtual ~ILogger() = default;
    virtual void log(const runtime::LogMessage& message) = 0;
    virtual void warning(const runtime::LogMessage& message) = 0;
    virtual void error(const runtime::LogMessage& message) = 0;
    virtual void exception(const std::exception_ptr& exception) = 0;
};

// Lets only errors and exceptions through, to the runtime's own log.
class TavikLogger : public ILogger {
public:
    void log(const runtime::LogMessage&) override {}
    void warning(const runtime::LogMessage&) override {}
    void error(const runtime::LogMessage& message) override { runtime::Log::error(toText(message)); }
    void exception(const std::exception_ptr& exception) override { runtime::Log::exception(exception); }
};

class TavikDebug {
public:
    // Replaces the former logger; a null one turns logging off again.
    static void setLogger(Ptr<ILogger> logger) { current() = std::move(logger); }
    static const Ptr<ILogger>& logger() { return current(); }

    static void log(const std::string& message) {
        // Holds its own copy of the pointer, so a logger that calls `setLogger` while it writes
        // does not change the one in use here.
        if (auto logger = current()) logger->log(message);
    }
    static void error(const std::string& message) {
        if (auto logger = current()) logger->error(message);
    }
    static void exception(const std::exception_ptr& exception) {
        if (auto logger = current()) logger->exception(exception);
    }

private:
    static Ptr<ILogger>& current() {
        // Created at the first use and never destroyed, so code that runs while the program shuts
        // down can still log.
        static auto& logger = *new Ptr<ILogger>;
        return logger;
    }
};

}
