#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "server/State.h"
#include "server/web/WebServer.h"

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

    // At a free port unless one is given.
    void open(GameServer& server, uint16_t port = 0);
    std::string address() const; // "http://127.0.0.1:15001/api/image"

private:
    void post(const WebServer::Request& request) const;
    std::string get(std::string_view path) const;

    GameServer* server_ = nullptr;
    WebServer web_;
};
inline const SharedState<PictureServer> pictureServer("pictureserver");

} // namespace game
