#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "records/cash/UserPurchaseInfo.h"
#include "state/TeamInfo.h"

namespace game {

// A player's account, with all that the server keeps of it.
class Account {
public:
    explicit Account(uint64_t id) : id(id) {}

    const uint64_t id;
    Text guestDevice; // where it was made, when no account platform knows it
    std::vector<std::shared_ptr<TeamInfo>> teams;
    uint64_t lastTeam = 0; // the character that was played last, 0 for none
    UserPurchaseInfo purchases;

    int64_t otp = 0; // that the login server has given for the game server, 0 for none
};

} // namespace game
