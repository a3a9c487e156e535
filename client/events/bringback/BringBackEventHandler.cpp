/*
 * Ties the event to the client: it opens the window, counts the uses and books the server's answer
 * to a restore. The count is read and written with both the team and the account record.
 */
#include "client/events/bringback/BringBackEventHandler.h"

#include "client/events/bringback/BringBackWindow.h"
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/WindowManager.h"
#include "records/events/EventUserInfo.h"

namespace game {

static const EventGameManager::Handles<BringBackEventHandler> bringBack(EventDataType::BringBack);

// Callers get a reference in any case: without an account record it is one shared blank object.
static EventUserInfo& account() {
    static EventUserInfo unknown;
    EventUserInfo* const known = Session::getUserEventInfo();
    return known ? *known : unknown;
}

void BringBackEventHandler::OpenUI() {
    WindowManager::open<BringBackWindow>(true, GetEventId());
}
int32_t BringBackEventHandler::used() const {
    return GetUsedCount(*Session::getTeamInfo(), account());
}

// The event may be over by now: what it gives counts all the same.
static void restored(TeamInfo& mine, const NetMsg::BringBack_Execute& asked,
                     const NetMsg::BringBack_Execute::Result& reply) {
    const EventGameManager* const games = EventGameManager::Instance;
    const auto event = games && asked.listKey
                           ? games->FindEventGame<BringBackEventHandler>(asked.listKey->eventId)
                           : nullptr;
    // The server's count replaces the local one instead of adding 1, so the two cannot drift
    // apart.
    if (event) event->SetUsedCount(mine, account(), reply.usedCount);
    Session::instance()->applyReward(reply.reward.get());
}
static const Replies replies(restored);

} // namespace game
