/*
 * Listens on a loopback port that the system picks, accepts connections on one thread and answers
 * each on a thread of its own. The accepting thread alone adds to the list of connection threads,
 * and the destructor reads that list after joining it, so no lock is needed. Handlers may run at
 * the same time, so state they share needs its own protection.
 */
#pragma once
// A web server for tests, on this machine only. It hands each request to a function and closes the connection
// after the answer.
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

class LocalServer {
public:
    // Gets the whole request, "GET /path HTTP/1.1\r\n..." with its body, and gives the whole answer; see
    // `answer`. An empty one drops the connection. Runs on a thread for each connection.
    using Handler = std::function<std::string(const std::string& request)>;

    explicit LocalServer(Handler handler) : _handler(std::move(handler)) {
        _socket = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        // Zeroed, so the port is 0 and the system chooses a free one; getsockname then writes the
        // chosen port back into the same struct.
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof at;
        if (bind(_socket, reinterpret_cast<sockaddr*>(&at), size) || listen(_socket, 64) ||
            getsockname(_socket, reinterpret_cast<sockaddr*>(&at), &size))
            throw std::runtime_error("no port for the test server");
        _port = ntohs(at.sin_port);
        _thread = std::thread([this] { serve(); });
    }
    ~LocalServer() {
        // The order matters: shutdown makes the waiting accept fail, which ends serve, and after
        // that join the list of connections can no longer grow. The socket is closed last, when no
        // thread uses it.
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        for (auto& connection : _connections) connection.join();
        close(_socket);
    }

    std::string address(const std::string& path = "/") const {
        return "http://127.0.0.1:" + std::to_string(_port) + path;
    }
    static std::string answer(const std::string& body, const std::string& status = "200 OK",
                              const std::string& headers = "") {
        return "HTTP/1.1 " + status +
               "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers +
               "\r\n" + body;
    }

private:
    void serve() {
        for (int connection; (connection = accept(_socket, nullptr, nullptr)) >= 0;)
            _connections.emplace_back([this, connection] {
                auto answer = _handler(receive(connection));
                // One send may take just a part of a long answer, so the rest is offered again.
                // MSG_NOSIGNAL turns a client that has hung up into an error here, instead of a
                // signal that would end the test program.
                for (std::size_t sent = 0; sent < answer.size();) {
                    auto n = send(connection, answer.data() + sent, answer.size() - sent, MSG_NOSIGNAL);
                    if (n <= 0) break;
                    sent += static_cast<std::size_t>(n);
                }
                close(connection);
            });
    }
    static std::string receive(int connection) {
        std::string request;
        char part[4096];
        while (true) {
            if (auto end = request.find("\r\n\r\n"); end != std::string::npos) {
                auto length = request.find("Content-Length: ");
                // 16 is the length of "Content-Length: ". With a value of 3, the request is whole
                // once it holds the headers, the 4 bytes of the blank line and 3 more.
                auto body = length == std::string::npos ? 0 : std::stoul(request.substr(length + 16));
                if (request.size() >= end + 4 + body) return request;
            }
            auto n = recv(connection, part, sizeof part, 0);
            if (n <= 0) return request;
            request.append(part, static_cast<std::size_t>(n));
        }
    }

    Handler _handler;
    int _socket, _port;
    std::thread _thread;
    std::vector<std::thread> _connections;
};
