#pragma once

#include "core/values/ITeamIdName.h"
#include "records/social/FriendSchema.h"
#include "sync/ISynchronizer.h"

namespace game::NetMsg {

// An entry of a character's list of friends.
class FriendInfo : public ISyncObjectNullable, public ITeamIdName {
public:
    uint64_t id = 0; // the other character
    FriendType type = FriendType::None;

    FriendInfo() = default;
    // The relation as the character `self` sees it.
    FriendInfo(uint64_t self, const FriendSchema& scheme)
        : id(self == scheme.teamId ? scheme.friend_ : scheme.teamId),
          type(self == scheme.teamId ? scheme.type : FriendSchema::getReversedType(scheme.type)) {}

    uint64_t GetId() const override { return id; }
    Text GetName() const override { return {}; }
    FriendType GetFriendType() const override { return type; }

    void sync(ISynchronizer& s) override {
        s.sync("id", id);
        s.syncenum("type", type);
    }
};

} // namespace game::NetMsg
