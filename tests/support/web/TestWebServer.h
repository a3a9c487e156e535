#pragma once

#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "tests/support/TempFolder.h"
#include "tests/support/web/TestServer.h"

struct ssl_ctx_st;
struct ssl_st;

namespace game {

// A web server on this machine, on a thread of its own. Web trusts its certificate while it lives.
class TestWebServer {
public:
    struct Request {
        std::string method, path;                   // with what follows a "?"
        std::map<std::string, std::string> headers; // names in lower case; "tls" is the version: "TLSv1.3"
        std::string body;
    };
    struct Reply {
        std::string body;
        int status = 200;
        std::string headers = {};           // the first lines, each with "\r\n" at its end
        bool isCut = false;                 // the connection ends after half of the body
        std::function<void()> halfway = {}; // called on the server's thread when half of the body is sent
        bool isMissing = false;             // the client waits for ever
    };
    // Called on the server's thread.
    explicit TestWebServer(std::function<Reply(const Request&)> answer);
    ~TestWebServer();

    // "https://127.0.0.1:" and the port.
    std::string address() const { return "https://" + server_.address(); }
    // Those that have been answered, in order.
    std::vector<Request> requests() const;

private:
    class Connection;
    void serve();
    // False: the client still waits.
    bool answer(Connection& connection);

    const std::function<Reply(const Request&)> answer_;
    TempFolder folder_;
    TestServer server_;
    std::unique_ptr<ssl_ctx_st, void (*)(ssl_ctx_st*)> tls_;
    mutable std::mutex lock_;
    std::vector<Request> requests_;
    std::atomic<bool> stopped_ = false;
    std::thread thread_;
};

} // namespace game
