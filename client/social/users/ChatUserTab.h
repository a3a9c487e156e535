#pragma once

#include <functional>

#include "client/social/UserListTab.h"
#include "client/ui/tabs/TabMenu.h"

namespace game {

// Chooses a list of players, and tells how many are in it: "Friends (3)".
class ChatUserTab : public TabMenu {
public:
    void Set(UserListTab userTab, bool selected, std::function<void(UserListTab)> onSelected);
    COMPONENT
};

} // namespace game
