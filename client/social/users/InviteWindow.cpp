/*
 * Keeps the invitation window in step with the context that opened it. Show stores the context and
 * settles the selected tab before the window is shown, and DoInvalidate fills the rows and the
 * tabs from these two. A tap on a tab only changes selectedUserTab_ and invalidates, so that the
 * drawing stays in one place.
 */
#include "client/social/users/InviteWindow.h"

#include <algorithm>

#include "client/net/stores/DataStore.h"
#include "client/net/stores/PartyManager.h"
#include "client/news/IngamePushManager.h"
#include "client/social/users/ChatFindUserWidget.h"
#include "client/social/users/ChatUserTab.h"
#include "client/social/users/UserListWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(InviteWindow, WidgetWindow, updatingIcon, userTabGrid, userListWidget, findUserWidget)

const std::vector<UserListTab> InviteWindow::defaultTabs{UserListTab::Friend, UserListTab::Guild,
                                                         UserListTab::Recents, UserListTab::NearBy};
const std::vector<UserListTab> InviteWindow::guildOnlyTabs{UserListTab::Guild};

// Defined here because InviteWindow.h includes IInviteContext.h, so that header cannot see
// defaultTabs.
const std::vector<UserListTab>& IInviteContext::tabs() const {
    return InviteWindow::defaultTabs;
}

void InviteWindow::Show(IInviteContext& context) {
    auto* const window = WindowManager::getOverlay<InviteWindow>(true);
    if (!window) return;
    window->inviteContext_ = &context;
    EngineHelper::setActive(window->findUserWidget, context.allowSearch());
    const auto& tabs = context.tabs();
    // selectedUserTab_ starts as Block, which neither of the two ready lists has, so a new window
    // falls to the front tab: Friend for defaultTabs, Guild for guildOnlyTabs. A tab that the
    // context also offers is kept.
    if (std::ranges::count(tabs, window->selectedUserTab_) == 0 && !tabs.empty()) {
        window->selectedUserTab_ = tabs.front();
    }
    window->userListWidget->loadGuild(window->updatingIcon);
    window->Show(true);
}

void InviteWindow::onCreate() {
    listen(PartyManager::onPartyStateChanged, [this] { Invalidate(); }); // somebody has come
    findUserWidget->SetCallback([this] { selectUserListTab(UserListTab::Recents); });
}

void InviteWindow::onFrame() {
    WidgetWindow::onFrame();
    if (!inviteContext_) Close();
}

void InviteWindow::DoInvalidate() {
    if (!inviteContext_) return;
    // A tap may come after the context is gone but before onFrame closes the window, hence the
    // second check inside.
    const auto invite = [this](uint64_t teamId) {
        if (inviteContext_) inviteContext_->onInvite(teamId);
    };
    userListWidget->Show(selectedUserTab_, invite, [this](uint64_t teamId) {
        return inviteContext_ && inviteContext_->isThere(teamId);
    });
    userTabGrid->SetData<ChatUserTab>(inviteContext_->tabs(), [this](UserListTab each, ChatUserTab& tab) {
        tab.Set(each, each == selectedUserTab_, [this](UserListTab picked) { selectUserListTab(picked); });
    });
    for (const PushType seen : {PushType::Friend_Accepted, PushType::Friend_Broken}) {
        IngamePushManager::Remove(seen);
    }
}

void InviteWindow::selectUserListTab(UserListTab tab) {
    selectedUserTab_ = tab;
    Invalidate();
}

} // namespace game
