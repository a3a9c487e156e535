#pragma once

#include "core/generic/Enum.h"
#include "data/characters/presets/PresetInfo.h"
#include "messages/competition/NetClientInfo.h"

namespace game::NetMsg::Competition {

// The two sides of a match, and its spectators.
GAME_ENUM(UserType, Member, Member2, Observer)

// Invite: the character has not answered yet.
GAME_ENUM(WaitingState, Invite, Wait, Ready)

// A member of a match room.
class UserInfo : public ISyncObjectNullable {
public:
    uint64_t teamId = 0;
    WaitingState state = WaitingState::Invite;
    UserType type = UserType::Member;
    std::shared_ptr<PresetInfo> presetInfo;
    std::shared_ptr<NetClientInfo> clientInfo;

    UserInfo() = default;
    UserInfo(uint64_t id, WaitingState state, UserType type, std::shared_ptr<PresetInfo> presetInfo,
             const IClientInfo& clientInfo, std::shared_ptr<AvatarGuildSchema> avt)
        : teamId(id),
          state(state),
          type(type),
          presetInfo(std::move(presetInfo)),
          clientInfo(std::make_shared<NetClientInfo>(clientInfo, std::move(avt))) {}

    void sync(ISynchronizer& s) override {
        s.sync("teamId", teamId);
        s.syncenum("state", state);
        s.syncenum("type", type);
        s.sync("presetInfo", presetInfo);
        s.sync("clientInfo", clientInfo);
    }
};

} // namespace game::NetMsg::Competition
