/*
 * Reduces a BattleWindow to one sign that leads back to the guild's window and goes by itself once
 * the battle can be entered.
 */
#include "client/modes/CastleBattleShortcutWindow.h"

#include "client/net/stores/DataStore.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

AUTHORED(CastleBattleShortcutWindow, BattleWindow, minimized)

void CastleBattleShortcutWindow::onCreate() {
    BattleWindow::onCreate();
    GUIHelper::AddButtonHandler(minimized, [this] { openCastleBattleWindow(); });
}

void CastleBattleShortcutWindow::onFrame() {
    BattleWindow::onFrame();
    // OnCloseClicked rather than Close, so that the main menu takes the window out if it holds it.
    if (DataStore::instance().isAbleEnterCastleBattle()) OnCloseClicked(); // he does not wait any more
}

// Whoever has left the guild meanwhile has nothing to do there.
void CastleBattleShortcutWindow::openCastleBattleWindow() {
    const Session* const session = Session::instance();
    const bool isMember = session && GuildJoinStateSchema::hasJoinedGuild(session->guildJoinState.get(),
                                                                          GuildSchema::MemberType::Member);
    // The lock is asked about only for members; without a session nobody counts as one, and the
    // shortcut closes.
    if (!isMember || ContentLocks::get().isLock(ContentLockType::Guild, true)) {
        OnCloseClicked();
    } else {
        leadTo({"GuildWindow"}, std::string("castlebattle"));
    }
}

} // namespace game
