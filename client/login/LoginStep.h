#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "records/team/SimpleTeamInfo.h"

namespace game::LoginStep {

// What the steps of a sign-in have brought.

struct User {
    uint64_t userNid = 0;
    bool isManager = false; // a game master
};

// The account's characters on the server.
struct TeamList {
    std::vector<std::shared_ptr<SimpleTeamInfo>> teamlist;

    // In place of the one with that id, or as a new one.
    void Replace(std::shared_ptr<SimpleTeamInfo> info);
};

} // namespace game::LoginStep
