#pragma once

#include "client/ui/windows/Parts.h"
#include "data/guild/GuildMemberType.h"

namespace game {

class GuildMemberList;

// Who wants to join the guild. Each answer closes the page; its tab shows the others.
class GuildManageApplicantsWidget : public WidgetBase {
public:
    Ref<GuildMemberList> list;

    void DoInvalidate() override;
    COMPONENT

private:
    void onAccept(uint64_t applicantId, GuildMemberType rank);
    void onBan(uint64_t applicantId);
};

} // namespace game
