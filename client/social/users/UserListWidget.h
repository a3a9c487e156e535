#pragma once

#include <vector>

#include "client/social/UserListTab.h"
#include "client/social/users/UserListItem.h"
#include "client/ui/windows/Parts.h"

namespace game {

// One of the player's lists of others: friends, requests, his guild, whom he has met. The window that has it
// is drawn anew whenever somebody may have come or gone, which fills it again:
//
//     userListWidget->Show(tab); // in DoInvalidate
class UserListWidget : public Component {
public:
    Ref<SmartGrid> userGrid;       // of UserListItem
    Ref<SmartGrid> familyUserGrid; // of FamilyUserListItem

    // With the callback each of them has a button to invite him, a plain one for who is there already.
    void Show(UserListTab kind, const UserListItem::InviteCallback& invite = {},
              const std::function<bool(uint64_t teamId)>& isThere = {});
    void Hide() { object()->setActive(false); }
    // Asks for the player's guild unless it is known. Its members come into the list by themselves.
    void loadGuild(SceneObject* updatingIcon); // shown meanwhile

    // The players that such a list shows, in their order, and never the player himself. Nobody for World.
    static std::vector<UserListItem::User> GetList(UserListTab kind);

    void onCreate() override;
    COMPONENT

private:
    void showFamily(UserListTab kind);
    void redraw();
};

} // namespace game
