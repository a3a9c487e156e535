#include "client/events/cards/EventGameHandlerRandomPick.h"

#include "client/events/cards/RandomPickWindow.h"
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/eventgames/RandomPick.h"
#include "state/TeamInfo.h"

namespace game {

static const EventGameManager::Handles<EventGameHandlerRandomPick> handles(
    EventDataType::EventGame_RandomPick);

void EventGameHandlerRandomPick::OpenUI() {
    WindowManager::open<RandomPickWindow>(false, GetEventId());
}

int32_t EventGameHandlerRandomPick::waiting() const {
    return Session::getTeamInfo()->inventory.countMaterial(GetTicketId());
}

// --- What the server has taken ---

static void entered(TeamInfo& mine, const NetMsg::RandomPickEnter&,
                    const NetMsg::RandomPickEnter::Result& reply) {
    if (!reply.result || reply.isReachedMaxPlayCount) return;
    mine.inventory.takeMaterial(EventGameHandlerRandomPick::GetTicketId(), 1);
    NotifierManager::Notify(NotifyType::EventData);
}
// Tells of a reward that was not received. Whoever has left the table with a card has it in his bag.
static void told(TeamInfo&, const NetMsg::RandomPickTicketInfo&,
                 const NetMsg::RandomPickTicketInfo::Result& reply) {
    if (reply.IsRewardRemain) Toast::ShowMsg(Toast::Key("randompick", "unreceivedreward"));
}
static const Replies cards(entered, told);

} // namespace game
