#pragma once

#include <utility>

#include "core/values/ITeamIdName.h"

namespace game {

// A character by id and name, and how it is related to the player.
class TeamIdName : public ITeamIdName {
public:
    uint64_t teamId = 0;
    Text teamName;
    FriendType friendType{};

    TeamIdName() = default;
    TeamIdName(uint64_t id, Text name, FriendType friendType)
        : teamId(id), teamName(std::move(name)), friendType(friendType) {}

    uint64_t GetId() const override { return teamId; }
    Text GetName() const override { return teamName; }
    FriendType GetFriendType() const override { return friendType; }
};

} // namespace game
