// What the server's replies about events change in the player's character and account.
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/events/EventDataManager.h"
#include "messages/events/EventRewards.h"

namespace game {
namespace {

using namespace NetMsg;

// The last reward may end the event: then its row is gone, but what it gives counts.
void rewarded(TeamInfo&, const EventDataRewardRequest&, const EventDataRewardRequest::Result& reply) {
    EventDataManager* const events = EventDataManager::Instance;
    if (events) events->beginNewDay();
    const auto& row = reply.eventDataSchema;
    const auto event = events && row ? events->getEventData(row->eventId()) : nullptr;
    if (event) Session::instance()->UpdateEventDataSchema(event->restrictType, row);
    if (events && reply.deleteEventId != 0) events->deleteEventDataSchema(reply.deleteEventId);
    for (const auto& each : reply.rewards) {
        if (each) Session::instance()->applyReward(each->reward.get());
    }
    EventDataManager::changed(); // for the badges: the window may be closed by now
}

const Replies events(rewarded);

} // namespace
} // namespace game
