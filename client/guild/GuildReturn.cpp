#include "client/guild/GuildReturn.h"

#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/windows/IMainUI.h"

namespace game {

static IMainUI* interface() {
    const bool isClosed = ContentLocks::get().isLock(ContentLockType::Guild, true);
    return isClosed ? nullptr : IMainUI::instance.get();
}
static uint64_t myGuild() {
    return Session::HasInstance() ? Session::instance()->guildId() : 0;
}

void GuildReturn::toWindow() {
    if (IMainUI* const ui = interface()) ui->openGuild();
}
void GuildReturn::toExpDungeons() {
    if (IMainUI* const ui = interface()) ui->showGuildExpDungeon(myGuild());
}
void GuildReturn::toRaids() {
    if (IMainUI* const ui = interface()) ui->showGuildRaid(myGuild());
}

} // namespace game
