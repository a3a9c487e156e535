/*
 * Opens the guild window on the given page, or shows a toast instead when the session's join state
 * fails the membership check; alone is merely handed on to leadTo.
 */
#include "client/widgets/links/GuildWay.h"

#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

void leadToGuildPage(const std::string& page, bool alone) {
    const auto* const joined = Session::instance()->guildJoinState.get();
    if (!GuildJoinStateSchema::hasJoinedGuild(joined, GuildSchema::MemberType::Member))
        return Toast::ShowMsg(Toast::Key("guild.notjoined"));
    leadTo({.window = "GuildWindow", .lock = ContentLockType::Guild, .alone = alone}, page);
}

} // namespace game
