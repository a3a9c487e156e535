#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"
#include "data/guild/GuildMemberType.h"

namespace game {

class GuildMemberInfo;
class GuildMemberList;

// The guild's members, to promote them, hand the guild over or let somebody go. The server decides who may.
class GuildManageMembersWidget : public WidgetBase {
public:
    Ref<GuildMemberList> list;

    void DoInvalidate() override;
    COMPONENT

private:
    using Member = std::shared_ptr<GuildMemberInfo>;
    void showChange(const Member& member);
    void onChangeMemberType(const Member& member, GuildMemberType rank);
    void doChangeMemberType(uint64_t memberId, GuildMemberType rank);
    void onBan(const Member& member);
};

} // namespace game
