#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/tools/FileDescriptor.h"
#include "server/State.h"

namespace game {

// Takes and gives the pictures of server/subjects/Pictures.h by HTTP, for this machine alone: a post of a
// form with one PNG file, whose name is the picture's number, and a get of the number below the same path. It
// works once a frame, like the server whose pictures they are:
//
//     pictureServer.of(server).open(server);
class PictureServer {
public:
    static constexpr uint16_t usualPort = 15001; // where clients look for it
    static constexpr std::size_t largestFile = 64 * 1024;
    static constexpr int32_t side = 96; // pixels, each way

    ~PictureServer();
    // At a free port unless one is given.
    void open(GameServer& server, uint16_t port = 0);
    std::string address() const; // "http://127.0.0.1:15001/api/image"

private:
    struct Client {
        FileDescriptor socket;
        double since = 0; // seconds of real time
        std::string asked, reply;
        bool isAnswered = false, isOver = false;
    };

    void serve();
    void read(Client& client) const;
    void answer(Client& client) const;
    void post(std::string_view head, std::string_view body) const;
    std::string get(std::string_view path) const;

    GameServer* server_ = nullptr;
    FileDescriptor listening_;
    std::vector<std::unique_ptr<Client>> clients_;
    int frameHandler_ = 0;
};
inline const SharedState<PictureServer> pictureServer("pictureserver");

} // namespace game
