#pragma once

#include "client/social/users/IInviteContext.h"
#include "client/ui/windows/Parts.h"

namespace game {

class ChatFindUserWidget;
class UserListWidget;

// Lists whom the player can invite, and hands those he chooses to what invites: see IInviteContext. It stays
// above all other windows.
class InviteWindow : public WidgetWindow {
public:
    using IInviteContext = game::IInviteContext;
    static const std::vector<UserListTab> defaultTabs;
    static const std::vector<UserListTab> guildOnlyTabs;

    Ref<SceneObject> updatingIcon; // while the guild's members are on their way
    Ref<SmartGrid> userTabGrid;    // of ChatUserTab
    Ref<UserListWidget> userListWidget;
    Ref<ChatFindUserWidget> findUserWidget;

    // Opens it. It closes when the context is gone.
    static void Show(IInviteContext& context);

    void Show(bool show) override { WidgetWindow::Show(show); }
    bool closeOthers() const override { return false; }
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void selectUserListTab(UserListTab tab);

    UserListTab selectedUserTab_ = UserListTab::Block;
    Ref<IInviteContext> inviteContext_;
};

} // namespace game
