/*
 * Opens the guild window on the given page when the session's join state passes the membership
 * check; otherwise only a toast appears and nothing opens.
 */
#include "client/widgets/links/GuildPage.h"

#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

void leadToGuildPage(const std::string& page) {
    const auto* const joined = Session::instance()->guildJoinState.get();
    if (!GuildJoinStateSchema::hasJoinedGuild(joined, GuildSchema::MemberType::Member))
        return Toast::ShowMsg(Toast::Key("guild.notjoined"));
    leadTo({"GuildWindow", ContentLockType::Guild}, page);
}

} // namespace game
