/*
 * Labels a tab with its list's name and size, as in "name (3)". The size is read when Set runs, so
 * a changed list needs another call.
 */
#include "client/social/users/ChatUserTab.h"

#include "client/social/users/UserListWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ChatUserTab, TabMenu)

void ChatUserTab::Set(UserListTab userTab, bool selected, std::function<void(UserListTab)> onSelected) {
    setText(format("{0} ({1})", textOf("chattype", userTab), UserListWidget::GetList(userTab).size()));
    setSelected(selected);
    callback = [userTab, picked = std::move(onSelected)](TabMenu&) { picked(userTab); };
}

} // namespace game
