#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "server/accounts/States.h"

namespace game {

class Player;
class TeamInfo;

// A player's account. Whatever else the server keeps of it or its characters is the matter of a subject, and
// needs no change here: see server/State.h.
class Account {
public:
    uint64_t id = 0;
    Text guestDevice;         // where it was made, when no account platform knows it
    uint64_t guestNumber = 0; // that the guest's client has made up, 0 for none or in the oldest accounts
    bool isFor(const Text& device) const { return guestDevice.empty() || guestDevice == device; }
    std::vector<std::shared_ptr<TeamInfo>> teams;
    uint64_t lastTeam = 0; // the character that was played last, 0 for none

    States states;
    std::map<uint64_t, States> ofCharacters; // by their ids

    // --- While the server runs ---

    Player* player = nullptr; // who plays with it, or else has signed in with it last; null for nobody
    int64_t otp = 0;          // that the login server has given for the game server, 0 for none
};

} // namespace game
