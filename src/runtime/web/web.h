#pragma once
// Requests over the web. Another thread carries them out, many at once; the answers come on the main thread.
//
//   _call = WebCall::send({.address = "https://example.org/time", .timeLimit = 30});
//   listening += _call->onCompleted([this] { if (!_call->hasError()) read(_call->body()); });
//
// An address may also be a file's path, or "file://" and the path.
#include <atomic>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "runtime/time/operation.h"

namespace runtime {

struct WebHeader {
    std::string name, value;
};

struct WebRequest {
    std::string address = {};
    std::string method = "GET";  // or HEAD, POST, PUT
    std::vector<WebHeader> headers = {};
    std::optional<std::string> body = {};
    float timeLimit = 0;  // seconds; 0 for none
    // Bytes of a server's answer, unpacked. A longer one is broken off, as a connection error.
    std::size_t sizeLimit = 256 << 20;
};

enum class WebOutcome { InProgress, Success, ConnectionError, ProtocolError };

class WebCall final : public Operation, public std::enable_shared_from_this<WebCall> {
public:
    // Throws ArgumentException for a method or header with a line break in it.
    static std::shared_ptr<WebCall> send(WebRequest request);

    // Ends the call. It still answers, with a connection error.
    void abort();

    const WebRequest& request() const { return _request; }
    float progress() const override { return isDone() ? 1 : _progress.load(); }

    // From here on: as it stands when the call is done. A status of 400 and above is a protocol error, no
    // answer at all a connection error.
    WebOutcome outcome() const { return _answer.outcome; }
    bool hasError() const { return _answer.outcome > WebOutcome::Success; }
    int status() const { return _answer.status; }  // 0 when there was no answer
    const std::string& error() const { return _answer.error; }
    const std::string& address() const { return _answer.address; }  // after all redirections
    const std::string& body() const { return _answer.body; }

private:
    friend class WebThread;
    struct Answer {
        WebOutcome outcome = WebOutcome::InProgress;
        int status = 0;
        std::string error, address, body;
    };
    explicit WebCall(WebRequest request) : _request(std::move(request)) {}
    static Answer readLocal(const std::string& path);
    static void finish(std::shared_ptr<WebCall> call, Answer answer);  // from any thread

    const WebRequest _request;
    std::atomic<float> _progress = 0;
    std::atomic<bool> _aborted = false;
    Answer _answer;
};

}
