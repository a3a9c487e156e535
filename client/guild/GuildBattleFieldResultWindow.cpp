/*
 * Shows either win or lose and keeps the caller's action for the return, replacing an earlier one;
 * Btn_Return calls OnReturn, and the EnterKey gets the same button.
 */
#include "client/guild/GuildBattleFieldResultWindow.h"

#include "client/ui/buttons/EnterKey.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(GuildBattleFieldResultWindow, ResultWindow, win, lose, Btn_Return)

void GuildBattleFieldResultWindow::onCreate() {
    onClick(Btn_Return, [this] { OnReturn(); });
    object()->add<EnterKey>()->buttons = {Btn_Return};
}
void GuildBattleFieldResultWindow::Set(bool victory, std::function<void()> returned) {
    win->setActive(victory);
    lose->setActive(!victory);
    onReturnToField = std::move(returned);
}

} // namespace game
