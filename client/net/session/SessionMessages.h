#pragma once

#include "engine/objects/Component.h"
#include "messages/character/Gathering.h"
#include "messages/friends/Friends.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/tickets/SystemBuffNotify.h"

namespace game {

// Brings what the game server says about the character to the session: a part of its object.
class SessionMessages : public Component {
public:
    void onStart() override;

private:
    void onFatigue(const NetMsg::FatigueNotify& fatigue);
    void onTicketUsed(const NetMsg::DungeonTicketUsedNotify& used);
    void onFriendAdded(const NetMsg::FriendListAddNotify& added);
    void onFriendRemoved(const NetMsg::FriendListRemoveNotify& removed);
    void onSystemBuff(const NetMsg::SystemBuffNotify& notify);
    void onCheatReward(const NetMsg::CheatReward::Result& cheat);
};

} // namespace game
