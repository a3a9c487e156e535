#pragma once

#include "client/guild/window/GuildPage.h"

namespace game {

class GuildMemberInfo;
class GuildMemberList;

// The members of a guild, as all of them see it.
class GuildMembersWidget : public GuildPage {
public:
    Ref<GuildMemberList> list;

    void onChosen() override;
    void DoInvalidate() override;
    COMPONENT

private:
    void onDegrade(const GuildMemberInfo& member);
    void claim(const GuildMemberInfo& master);
    void degrade(uint64_t memberId, GuildMemberType type);
};

} // namespace game
