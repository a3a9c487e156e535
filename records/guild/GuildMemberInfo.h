#pragma once

#include <cstdint>
#include <memory>

#include "core/values/ITeamIdName.h"
#include "sync/ISyncObject.h"

namespace game {

class AvatarGuildSchema;
class GuildJoinStateSchema;

// A line of a guild's list of members and applicants.
class GuildMemberInfo : public ISyncObjectNullable, public ITeamIdName {
public:
    uint64_t teamId = 0;            // "name" on the wire
    int32_t contributionOfWeek = 0; // in the game week thisWeek
    int32_t thisWeek = 0;
    int32_t totalContribution = 0;
    int32_t totalSkylight = 0;
    int32_t memberType = 0;                    // a GuildSchema::MemberType
    uint32_t joinDate = 0;                     // USec
    std::shared_ptr<AvatarGuildSchema> avatar; // may be missing

    GuildMemberInfo() = default;
    // Throws without a membership.
    GuildMemberInfo(const GuildJoinStateSchema* joinInfo, std::shared_ptr<AvatarGuildSchema> avatarInfo);
    // Takes over what may have changed in the member's own row.
    void LoadFrom(const GuildJoinStateSchema& joinInfo);

    uint64_t GetId() const override { return teamId; }
    Text GetName() const override;
    FriendType GetFriendType() const override;
    bool GetOnline() const;
    uint32_t GetLastLoginTime() const;
    int32_t GetContribution(int32_t week) const { return week == thisWeek ? contributionOfWeek : 0; }

    // Whether the member is an officer who has stayed away for so long, or a master whose character no longer
    // exists, that others may demote it: those whose GuildJoinStateSchema::CanDegrade says so.
    bool CanBeDegraded() const;

    void sync(ISynchronizer& s) override;
};

} // namespace game
