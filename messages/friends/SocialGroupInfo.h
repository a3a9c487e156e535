#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/generic/Enum.h"
#include "core/values/ITeamIdName.h"
#include "records/social/FriendType.h"
#include "sync/ISynchronizer.h"

namespace game {
class AvatarGuildSchema;
}

namespace game::NetMsg {

// What happened to a member of the social group. ChangeState is not in use: a change comes as Enter.
GAME_ENUM(SocialMemberState, None, Enter, Leave, ChangeState)

// A friend who is online, and where.
class SocialMember : public ISyncObjectNullable, public ITeamIdName {
public:
    uint64_t teamId = 0;
    Text teamName;
    Text fieldId;
    uint64_t battleStateId = 0; // of the battle that he is in

    uint64_t GetId() const override { return teamId; }
    Text GetName() const override { return teamName; }
    FriendType GetFriendType() const override { return FriendType::Friend; }

    void sync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.sync("teamName", teamName);
        s.sync("fieldId", fieldId);
        s.sync("battleStateId", battleStateId);
    }
};

// A player's friends who are online.
class SocialGroupInfo : public ISyncObjectNullable {
public:
    using Members = std::vector<std::shared_ptr<SocialMember>>;

    List<std::shared_ptr<SocialMember>> members = Members();
    // Hears of those who come, go and move. May be empty, and replaced while it runs. It does not travel.
    std::function<void(const SocialMember& member, SocialMemberState state)> onMemberEvent;

    // Adds a member or replaces the one of that character, without an event.
    void Add(const AvatarGuildSchema& avatar, Text fieldId, uint64_t battleStateId);
    void onEnter(const std::shared_ptr<SocialMember>& member);
    void onLeave(uint64_t teamId);
    void onStateChange(const std::shared_ptr<SocialMember>& member) { onEnter(member); }

    // Those in this very place, and all others. Absent without a field.
    Maybe<Members> getSameStateMembers(const Text& fieldId, uint64_t battleStateId) const;
    Maybe<Members> getOtherStateMembers(const Text& fieldId, uint64_t battleStateId) const;

    void sync(ISynchronizer& s) override { s.sync("members", members); }

private:
    Members::const_iterator find(uint64_t teamId) const;
    void tell(const SocialMember& member, SocialMemberState state) const;
    Maybe<Members> select(const Text& fieldId, uint64_t battleStateId, bool same) const;
};

} // namespace game::NetMsg
