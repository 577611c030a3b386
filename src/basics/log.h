#pragma once
// The two logs. LogUtil is the game's: four levels, each handed to a sink that the game can replace.
// Log is the runtime's own, on the error output; what nobody else can catch ends there.
//
// docs/choosing.md tells which log to use.
#include <exception>
#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "basics/text.h"

namespace runtime {

// A message reaches its sink unchanged: a text, or the exception itself.
using LogMessage = std::variant<std::string, std::exception_ptr>;
std::string toText(const LogMessage& message);

class LogUtil {
public:
    using Sink = std::function<void(const LogMessage&)>;
    using ExceptionSink = std::function<void(const std::exception_ptr&)>;

    // Each calls the sink of its level, on the caller's thread; what the sink throws reaches the caller.
    static void log(const auto& message) { write(0, wrap(message)); }
    static void logWarning(const auto& message) { write(1, wrap(message)); }
    static void logError(const auto& message) { write(2, wrap(message)); }
    static void logException(const std::exception_ptr& error);
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    static void logException(const E& error) { logException(makeError(error)); }

    // Replaces all four. Until then each message is a line on the standard output.
    static void setLoggers(Sink logger, Sink warningLogger, Sink errorLogger, ExceptionSink exceptionLogger);

private:
    friend class LogCapture;
    template <class T> static LogMessage wrap(const T& message) {
        if constexpr (std::is_same_v<T, std::exception_ptr>)
            return message;
        else if constexpr (std::is_base_of_v<std::exception, T>)
            return makeError(message);
        else
            return toText(message);
    }
    static void write(int level, const LogMessage& message);
};

class Log {
public:
    static void info(std::string_view text);
    static void error(std::string_view text);
    static void exception(const std::exception_ptr& error, std::string_view where = {}) noexcept;
    // For a catch block that ends an exception's way: tells what was thrown and where.
    [[gnu::cold]] static void caught(std::string_view where) noexcept;
};

// Collects what both logs are given while it lives, in place of their sinks. For tests.
class LogCapture {
public:
    struct Line {
        std::string level;  // "log", "warning", "error" or "exception"
        std::string text;
    };
    LogCapture();
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<Line> lines() const;
    // How many lines contain the text.
    int count(std::string_view part = {}) const;
    bool has(std::string_view part) const { return count(part) > 0; }
    void clear();

private:
    friend class Log;
    void add(std::string level, std::string text);
    mutable std::mutex _lock;
    std::vector<Line> _lines;
    LogCapture* _outer;
    std::shared_ptr<const void> _sinks;
};

}
