#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/settings/AccountType.h"
#include "records/team/SimpleTeamInfo.h"

namespace game::LoginStep {

// What the steps of a sign-in have brought.

// At the platform server.
struct PlatformSvr_AuthAccount {
    AccountType accountType_authed = AccountType::None;
    uint64_t userNid = 0;
};

// At the login server.
struct User {
    uint64_t userNid = 0;
    bool isManager = false; // a game master
    int32_t selectedGameServerIdx = -1;
};

// Where the player plays.
struct SelectedGameServer {
    std::string addr; // "host:port"
    std::string ipAddress() const { return addr.substr(0, addr.find(':')); }
};

// The account's characters on the server.
struct TeamList {
    std::vector<std::shared_ptr<SimpleTeamInfo>> teamlist;

    // In place of the one with that id, or as a new one.
    void Replace(std::shared_ptr<SimpleTeamInfo> info);
};

} // namespace game::LoginStep
