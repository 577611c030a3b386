/*
 * Sends web requests through libcurl on a single background thread, and reads local files on a
 * worker instead. A call is checked on the sender's thread, queued under a lock, and picked up by
 * the loop in serve, which owns every running transfer. However a call ends, by answer, failure or
 * abort, its result goes through WebCall::finish, which posts it to the main thread, where the
 * first one to arrive counts. Transfers stopped by the shutdown of the thread are dropped without
 * an answer.
 */
#include "runtime/web/web.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <thread>

#include "basics/error.h"
#include "basics/text.h"
#include "runtime/device/workers.h"
#include "runtime/runtime.h"
#include "runtime/store/files.h"

namespace runtime {

// Carries out all calls. It sleeps while nothing happens.
class WebThread {
public:
    // The thread starts with the first use, so a program that sends nothing over the web has none.
    static WebThread& get() {
        static WebThread thread;
        return thread;
    }

    void add(std::shared_ptr<WebCall> call) {
        {
            std::lock_guard guard(_lock);
            _fresh.push_back(std::move(call));
        }
        wake();
    }
    // May be called from any thread, unlike the other calls on the multi handle. A wake-up that
    // comes before the poll is kept and makes that poll return at once, so a call queued in
    // between is not slept through.
    void wake() { curl_multi_wakeup(_multi); }

private:
    using Answer = WebCall::Answer;
    struct Transfer {
        std::shared_ptr<WebCall> call;
        CURL* curl = nullptr;
        curl_slist* headers = nullptr;
        std::string body;
        bool hasAllHeaders = false;  // of the last answer, where one leads to another
        bool isTooLong = false;
        char reason[CURL_ERROR_SIZE] = "";

        ~Transfer() {
            // The handle goes first, because it still refers to the header list.
            curl_easy_cleanup(curl);
            curl_slist_free_all(headers);
        }
    };

    WebThread() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        _thread = std::thread([this] { serve(); });
    }
    ~WebThread() {
        // The flag must be set before the wake-up, or the loop could go back to sleep and hold up
        // the join. The multi handle is cleaned up only after the thread has left it.
        _ending = true;
        wake();
        _thread.join();
        curl_multi_cleanup(_multi);
    }

    void serve() {
        while (!_ending) {
            startFresh();
            int running;
            curl_multi_perform(_multi, &running);
            takeFinished();
            // Comes after startFresh, so a call aborted while it was still queued is dropped in
            // the same round.
            dropAborted();
            curl_multi_poll(_multi, nullptr, 0, 60'000, nullptr);
        }
        // Each handle has to leave the multi handle before its Transfer cleans it up.
        for (auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->curl);
        _running.clear();
    }

    void startFresh() {
        std::vector<std::shared_ptr<WebCall>> fresh;
        {
            std::lock_guard guard(_lock);
            // Swapping keeps the lock short: setting up the transfers does not hold up a thread
            // that is adding calls.
            fresh.swap(_fresh);
        }
        for (auto& call : fresh) {
            // On the heap, since curl keeps pointers to the Transfer and its error buffer, which
            // must not move when the list grows.
            auto transfer = std::make_unique<Transfer>();
            transfer->call = std::move(call);
            transfer->curl = curl_easy_init();
            prepare(*transfer);
            curl_multi_add_handle(_multi, transfer->curl);
            _running.push_back(std::move(transfer));
        }
    }

    // Curl hands over one header line at a time. A redirect followed by a cut-off answer sets the
    // flag at the first blank line and clears it at the next status line, so end can tell that the
    // last headers are incomplete.
    static std::size_t takeHeader(char* bytes, std::size_t, std::size_t count, void* transfer) {
        std::string_view line(bytes, count);
        bool& hasAll = static_cast<Transfer*>(transfer)->hasAllHeaders;
        if (line.starts_with("HTTP/")) hasAll = false;
        if (line == "\r\n" || line == "\n") hasAll = true;
        return count;
    }

    // Any other result than `count` ends the transfer with an error.
    static std::size_t takeBody(char* bytes, std::size_t, std::size_t count, void* transfer) {
        auto& t = *static_cast<Transfer*>(transfer);
        // Checked before appending, so the body never grows past the limit. With a limit of 10 and
        // 8 bytes held, 2 more are taken and 3 more end the transfer. The flag lets end tell this
        // from other write errors.
        t.isTooLong = t.body.size() + count > t.call->request().sizeLimit;
        if (t.isTooLong) return 0;
        try {
            t.body.append(bytes, count);
            return count;
        } catch (const std::bad_alloc&) {
            return 0;
        }
    }

    static void prepare(Transfer& t) {
        // Curl does not copy the body given as POSTFIELDS. It stays valid because the request is
        // const and the Transfer holds the call.
        auto& request = t.call->request();
        auto set = [&](CURLoption option, auto value) { curl_easy_setopt(t.curl, option, value); };
        set(CURLOPT_URL, request.address.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 20L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_ACCEPT_ENCODING, "");  // whatever it can unpack
        set(CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeLimit * 1000));
        set(CURLOPT_ERRORBUFFER, t.reason);

        // A POST or PUT without a body still sends an empty one.
        bool sends = request.body || request.method == "POST" || request.method == "PUT";
        if (sends) {
            set(CURLOPT_POSTFIELDSIZE_LARGE,
                static_cast<curl_off_t>(request.body ? request.body->size() : 0));
            set(CURLOPT_POSTFIELDS, request.body ? request.body->data() : "");
        }
        // POSTFIELDS already makes curl send a POST, so only other methods need naming: a PUT
        // does, and so does a GET with a body. HEAD needs NOBODY, or curl would wait for a body
        // that does not come.
        if (request.method == "HEAD")
            set(CURLOPT_NOBODY, 1L);
        else if (request.method != (sends ? "POST" : "GET"))
            set(CURLOPT_CUSTOMREQUEST, request.method.c_str());

        auto add = [&](const std::string& line) { t.headers = curl_slist_append(t.headers, line.c_str()); };
        bool typed = false;
        for (auto& [name, value] : request.headers) {
            // "Name;" is curl's way to send a header without a value; "Name:" would leave the
            // header out.
            add(name + (value.empty() ? ";" : ": " + value));
            typed |= equalsIgnoringCase(name, "Content-Type");
        }
        // Otherwise curl would label the body as form data.
        if (sends && !typed) add("Content-Type: application/octet-stream");
        set(CURLOPT_HTTPHEADER, t.headers);

        set(CURLOPT_HEADERDATA, &t);
        set(CURLOPT_HEADERFUNCTION, takeHeader);
        set(CURLOPT_WRITEDATA, &t);
        set(CURLOPT_WRITEFUNCTION, takeBody);
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFODATA, &t);
        set(
            CURLOPT_XFERINFOFUNCTION,
            +[](void* transfer, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
                // The total is 0 while the size is unknown, and progress then stays where it was.
                // 50 of 200 bytes give 0.25.
                if (total > 0) static_cast<Transfer*>(transfer)->call->_progress = float(now) / float(total);
                return 0;
            });
    }

    void takeFinished() {
        int left;
        while (auto* message = curl_multi_info_read(_multi, &left))
            if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
    }

    void end(CURL* curl, CURLcode result) {
        // Always found: handles enter and leave the multi handle together with their entry in
        // _running.
        auto at = std::find_if(_running.begin(), _running.end(), [&](auto& t) { return t->curl == curl; });
        auto transfer = std::move(*at);
        _running.erase(at);

        Answer answer;
        long status = 0;
        const char* address = nullptr;
        curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
        curl_easy_getinfo(curl, CURLINFO_EFFECTIVE_URL, &address);
        // The address belongs to the curl handle, so it is copied before the Transfer goes.
        answer.address = address ? address : transfer->call->request().address;
        answer.body = std::move(transfer->body);
        answer.status = static_cast<int>(status);
        // Comes before the general check, because curl reports the refused body only as a failed
        // write.
        if (transfer->isTooLong) {
            answer.outcome = WebOutcome::ConnectionError;
            answer.error =
                formatText("The answer has more than {0} bytes", transfer->call->request().sizeLimit);
        } else if (result != CURLE_OK) {
            answer.outcome = WebOutcome::ConnectionError;
            answer.error = *transfer->reason ? transfer->reason : curl_easy_strerror(result);
        } else if (!transfer->hasAllHeaders) {
            answer.outcome = WebOutcome::ConnectionError;
            answer.error = "The connection ended inside the headers";
        } else if (status >= 400) {
            // Status and body are kept, so the caller can still read what the server said about
            // the error.
            answer.outcome = WebOutcome::ProtocolError;
            answer.error = formatText("HTTP status {0}", status);
        } else {
            answer.outcome = WebOutcome::Success;
        }
        curl_multi_remove_handle(_multi, curl);
        WebCall::finish(std::move(transfer->call), std::move(answer));
    }

    void dropAborted() {
        std::erase_if(_running, [&](auto& transfer) {
            // No answer is sent from here, since abort has already posted one.
            if (!transfer->call->_aborted) return false;
            curl_multi_remove_handle(_multi, transfer->curl);
            return true;
        });
    }

    CURLM* _multi;
    std::mutex _lock;
    std::vector<std::shared_ptr<WebCall>> _fresh;     // under the lock
    std::vector<std::unique_ptr<Transfer>> _running;  // the thread's own
    std::atomic<bool> _ending = false;
    std::thread _thread;
};

// ---- what the main thread sees

namespace {

// The path of a file on this device, or none for an address on the web.
std::optional<std::string> localPath(const std::string& address) {
    if (address.starts_with("file://")) return address.substr(7);
    if (address.find("://") == std::string::npos) return address;
    return std::nullopt;
}

// The text may be a secret, so the message tells only what it is.
void checkLine(const std::string& text, const std::string& what) {
    // The explicit length of 3 makes the zero byte part of the search. Without it the set would
    // end before that byte.
    if (text.find_first_of(std::string_view("\r\n\0", 3)) != std::string::npos)
        throw ArgumentException("A line break in a web request: " + what);
}

}

std::shared_ptr<WebCall> WebCall::send(WebRequest request) {
    // Checked before the call exists, so a request that throws has started nothing.
    checkLine(request.method, "its method");
    for (auto& [name, value] : request.headers) checkLine(name + value, "the header " + name);

    // Built with new, as make_shared cannot reach the private constructor.
    std::shared_ptr<WebCall> call(new WebCall(std::move(request)));
    if (auto path = localPath(call->request().address))
        Workers::run([call, path = *path]() mutable { finish(std::move(call), readLocal(path)); });
    else
        WebThread::get().add(call);
    return call;
}

// Answers as a web server with that file would.
WebCall::Answer WebCall::readLocal(const std::string& path) {
    try {
        return {WebOutcome::Success, 200, "", path, readFile(path)};
    } catch (const Exception& e) {
        return {WebOutcome::ProtocolError, 404, e.message(), path, ""};
    }
}

void WebCall::abort() {
    // The exchange lets only the first of several aborts go on, and sets the flag before the web
    // thread is woken to look for it.
    if (isDone() || _aborted.exchange(true)) return;
    finish(shared_from_this(), {WebOutcome::ConnectionError, 0, "Request aborted", _request.address, ""});
    // A local read has nothing to wake; it runs to its end and finish drops its answer.
    if (!localPath(_request.address)) WebThread::get().wake();
}

void WebCall::finish(std::shared_ptr<WebCall> call, Answer answer) {
    Runtime::post([call = std::move(call), answer = std::move(answer)]() mutable {
        if (call->isDone()) return;  // aborted, and answered all the same
        // The answer must be in place before complete, since listeners read it from the call.
        call->_answer = std::move(answer);
        call->complete();
    });
}

}
