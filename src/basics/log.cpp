/*
 * Delivers the messages of two logs. Those of LogUtil go through one shared set of sinks, which at
 * first print to the standard output; those of Log go straight to the error output. A LogCapture
 * diverts both: its constructor enters itself in `capture` and its own sinks in the shared set,
 * and its destructor puts back what it found. Captures can therefore nest, but have to end in the
 * reverse order of their creation.
 */
#include "basics/log.h"

#include <atomic>
#include <cstdio>
#include <memory>

namespace runtime {

namespace {

struct Sinks {
    LogUtil::Sink levels[3];
    LogUtil::ExceptionSink exception;
};

void printLine(std::FILE* out, std::string text) {
    text += '\n';
    std::fwrite(text.data(), 1, text.size(), out);  // one call, so that lines of several threads stay whole
    std::fflush(out);
}

// Read once per message and replaced as a whole, from any thread.
std::atomic<std::shared_ptr<const Sinks>>& sinks() {
    // Never deleted, so that code which runs while the program shuts down can still log.
    static auto& current = *new std::atomic<std::shared_ptr<const Sinks>>([] {
        auto print = [](const LogMessage& message) { printLine(stdout, toText(message)); };
        auto printError = [](const std::exception_ptr& error) { printLine(stdout, messageOf(error)); };
        return std::make_shared<const Sinks>(Sinks{{print, print, print}, printError});
    }());
    return current;
}

std::atomic<LogCapture*> capture{nullptr};

}

std::string toText(const LogMessage& message) {
    return std::visit([](const auto& value) { return toText(value); }, message);
}

// The pointer from load() lives until the call ends, so a sink may replace the sinks, itself
// included, while it runs.
void LogUtil::write(int level, const LogMessage& message) { sinks().load()->levels[level](message); }
void LogUtil::logException(const std::exception_ptr& error) { sinks().load()->exception(error); }

void LogUtil::setLoggers(Sink logger, Sink warningLogger, Sink errorLogger, ExceptionSink exceptionLogger) {
    sinks() = std::make_shared<const Sinks>(Sinks{
        {std::move(logger), std::move(warningLogger), std::move(errorLogger)}, std::move(exceptionLogger)});
}

void Log::info(std::string_view text) {
    if (auto* c = capture.load()) return c->add("log", std::string(text));
    printLine(stderr, std::string(text));
}

void Log::error(std::string_view text) {
    if (auto* c = capture.load()) return c->add("error", std::string(text));
    printLine(stderr, "error: " + std::string(text));
}

void Log::exception(const std::exception_ptr& error, std::string_view where) noexcept {
    // Building the text can itself throw, which noexcept would turn into the end of the program;
    // the last resort below writes a constant.
    try {
        std::string text = std::string(where) + (where.empty() ? "" : ": ") + toText(error);
        if (auto* c = capture.load()) return c->add("exception", std::move(text));
        printLine(stderr, "exception: " + text);
    } catch (...) {
        std::fputs("exception: no memory left to tell which\n", stderr);
    }
}

void Log::caught(std::string_view where) noexcept { exception(std::current_exception(), where); }

// `_lock` and `_lines` are declared before `_outer`, so they stand ready when the exchange lets
// other threads reach this capture.
LogCapture::LogCapture() : _outer(capture.exchange(this)), _sinks(sinks().load()) {
    auto to = [this](const char* level) {
        return [this, level](const LogMessage& message) { add(level, toText(message)); };
    };
    LogUtil::setLoggers(to("log"), to("warning"), to("error"),
                        [this](const std::exception_ptr& error) { add("exception", toText(error)); });
}

LogCapture::~LogCapture() {
    capture = _outer;
    sinks() = std::static_pointer_cast<const Sinks>(_sinks);
}

void LogCapture::add(std::string level, std::string text) {
    std::lock_guard guard(_lock);
    _lines.push_back({std::move(level), std::move(text)});
}

std::vector<LogCapture::Line> LogCapture::lines() const {
    std::lock_guard guard(_lock);
    return _lines;
}

int LogCapture::count(std::string_view part) const {
    std::lock_guard guard(_lock);
    int found = 0;
    // A line counts once however often it holds the part; an empty part is found in every line.
    for (auto& line : _lines) found += line.text.find(part) != std::string::npos;
    return found;
}

void LogCapture::clear() {
    std::lock_guard guard(_lock);
    _lines.clear();
}

}
