#pragma once

#include <cstdint>
#include <vector>

#include "client/social/UserListTab.h"

namespace game {

// What a player can invite others to, such as his party or the room where he waits. A component is one:
//
//     onClick(Btn_Invite, [this] { InviteWindow::Show(*this); });
class IInviteContext {
public:
    virtual bool allowSearch() const { return false; }     // players are also found by name
    virtual const std::vector<UserListTab>& tabs() const;  // InviteWindow::defaultTabs
    virtual bool isThere(uint64_t) const { return false; } // who needs no invitation any more
    virtual void onInvite(uint64_t teamId) = 0;            // the player has chosen him

protected:
    ~IInviteContext() = default;
};

} // namespace game
