/*
 * Declares a component that listens for eight kinds of server message, with one private handler
 * for each. It has no fields: what a message changes is kept in the session, its TeamInfo or the
 * stores.
 */
#pragma once

#include "engine/objects/Component.h"
#include "messages/battle/Deaths.h"
#include "messages/character/Gathering.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/tickets/ItemUpdatedNotify.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "messages/tickets/Tickets.h"

namespace game {

// Brings what the game server says about the character to the session: a part of its object.
class SessionMessages : public Component {
public:
    // Subscribes the handlers below; a new one hears nothing until it is added there too.
    void onStart() override;

private:
    void onFatigue(const NetMsg::FatigueNotify& fatigue);
    void onTicketUsed(const NetMsg::DungeonTicketUsedNotify& used);
    void onTicketsChanged(const NetMsg::TicketUsedNotify& changed);
    void onSystemBuff(const NetMsg::SystemBuffNotify& notify);
    void onHarvestCooltimes(const NetMsg::HarvestCooltimesNotify& notify);
    void onItemsUpdated(const NetMsg::ItemUpdatedNotify& updated);
    void onPvpState(const NetMsg::PvpStateNotify& notify);
    void onCheatReward(const NetMsg::CheatReward::Result& cheat);
};

} // namespace game
