#pragma once

#include <vector>

#include "client/social/UserListTab.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/windows/Parts.h"

namespace game {

// One of the player's lists of others: friends, requests, his guild, whom he has met.
class UserListWidget : public Component {
public:
    Ref<SmartGrid> userGrid; // of UserListItem

    // With the callback each of them has a button to invite him.
    void Show(UserListTab kind, UserListItem::InviteCallback invite = {});
    void Hide() { object()->setActive(false); }

    // Those it shows, in their order; nobody for World. Never the player himself.
    static std::vector<UserListItem::User> GetList(UserListTab kind);

    void DoInvalidate();
    void onCreate() override;
    COMPONENT

private:
    UserListTab curListKind_ = UserListTab::Friend;
    UserListItem::InviteCallback inviteCallback_;
};

} // namespace game
