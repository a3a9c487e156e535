#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/tools/FileDescriptor.h"

namespace game {

// Answers small web requests by HTTP, for this machine alone. It works once a frame, and leaves the players
// most of the time, whatever strangers ask.
class WebServer {
public:
    struct Request {
        bool isPost;
        std::string_view path, head, body; // the head is all lines before the body

        std::string_view header(std::string_view name) const; // by its name in lower case; empty for none
    };
    struct Reply {
        std::string type, body; // such as "text/plain"
    };
    using Answer = std::function<Reply(const Request& request)>;

    ~WebServer();
    // At a free port for 0. What the answer throws goes out as its text, with the status 400.
    void open(uint16_t port, std::size_t longestBody, Answer answer);
    std::string address() const; // "http://127.0.0.1:15001"

private:
    struct Client {
        FileDescriptor socket;
        double since = 0; // seconds of real time
        std::string asked, reply;
        std::size_t looked = 0, length = 0; // how far for the end of the head; of the request, 0 until then
        bool isAsking = false, isAnswered = false, isOver = false; // the first: it waits for the answer
    };

    void serve();
    void welcome();
    void read(Client& client) const;
    void answer(Client& client) const;
    bool isWhole(Client& client) const;

    Answer answer_;
    std::size_t longestRequest_ = 0;
    FileDescriptor listening_;
    std::vector<std::unique_ptr<Client>> clients_;
    double worked_ = 0; // seconds lately
    int frameHandler_ = 0;
};

} // namespace game
