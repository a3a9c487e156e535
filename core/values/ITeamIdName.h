#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

enum class FriendType : int32_t;

// What lists of players show of a character.
class ITeamIdName {
public:
    virtual ~ITeamIdName() = default;
    virtual uint64_t GetId() const = 0;
    // Absent where only the id is known.
    virtual Text GetName() const = 0;
    virtual FriendType GetFriendType() const = 0;
};

} // namespace game
