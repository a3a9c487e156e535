#pragma once

#include <string>

#include "client/app/loading/SceneType.h"
#include "client/net/GameClient.h"

namespace game {

// The way to the global server and back. Some fields lie there, where characters of several servers meet.
class GlobalServer {
public:
    // Takes the character to the server of that address before the next scene is loaded, or back to its own
    // for an empty one. False when that does not let it in: the player is told, and on his own server.
    static Task<bool> ProcessGlobalServerConnection(SceneType nextScene, std::string globalServerAddr);
    static bool AuthGlobalServer() { return signedIn_; } // the character is there

private:
    static Routine ConnectToGlobalServer(Ref<GameClient> client, std::string globalServerAddr);
    static Routine disconnect(Ref<GameClient> client);
    static Routine SelectChrAgain();

    inline static Ref<GameClient> signedIn_; // with the character
    inline static std::string address_;      // where it is, or was last
    static const int hearsOfLostLines_;
};

} // namespace game
