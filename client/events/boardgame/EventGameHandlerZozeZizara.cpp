/*
 * Connects board game events to their button and window, and applies the server's replies to the
 * player's state. The handler reads its progress from its own info and table row, and derives from
 * it whether something is waiting. Replies to a roll and to a lap's reward find their handler by
 * the event id of the request, move the progress on and then send a notice that event data has
 * changed.
 */
#include "client/events/boardgame/EventGameHandlerZozeZizara.h"

#include "client/events/boardgame/ZozeZizaraEventWindow.h"
#include "client/events/games/EventGames.h"
#include "client/net/Replies.h"
#include "client/net/session/Session.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "messages/eventgames/BoardGame.h"
#include "state/TeamInfo.h"

namespace game {

static const EventGameManager::Handles<EventGameHandlerZozeZizara> handles(
    EventDataType::EventGame_ZozeZizara);

BoardGameProgress EventGameHandlerZozeZizara::progress() const {
    return {*info, EventGames::rowOf(*this)};
}

void EventGameHandlerZozeZizara::OnEventActivated() {
    WithEventButton::OnEventActivated();
    Logger::Log(format("EventGameHandlerTest.OnEventActivated {0} Client", GetEventId()));
}
void EventGameHandlerZozeZizara::OnEventInfoChanged() {
    WithEventButton::OnEventInfoChanged();
    Logger::Log(format("EventGameHandlerTest.OnEventInfoChanged {0}", GetEventId()));
}
void EventGameHandlerZozeZizara::OnEventDeactivated() {
    Logger::Log(format("EventGameHandlerTest.OnEventDeactivated {0}", GetEventId()));
    WithEventButton::OnEventDeactivated();
}

void EventGameHandlerZozeZizara::OpenUI() {
    WindowManager::open<ZozeZizaraEventWindow>();
}

int32_t EventGameHandlerZozeZizara::waiting() const {
    const BoardGameProgress game = progress();
    const auto* const token = game.GetCurrentTokenData();
    // The first roll is announced only if a token is set, a roll is still allowed, none has been
    // counted yet and the team can pay. A lap's reward is announced whatever these say.
    const bool mayBegin = token && game.IsNotOverMaxCount() && game.GetCurrentPlayCount() == 0 &&
                          BoardGameProgress::isPayable(*token, *Session::getTeamInfo());
    return game.GetIsRewardPhase() || mayBegin;
}

// --- What the server has done. The window only shows it: a roll counts, whoever looks at it ---

namespace {

using namespace NetMsg;

std::shared_ptr<EventGameHandlerZozeZizara> find(uint64_t eventId) {
    const auto* const games = EventGameManager::Instance.get();
    return games ? games->FindEventGame<EventGameHandlerZozeZizara>(eventId) : nullptr;
}

void rolled(TeamInfo& mine, const EventGameZozeZizaraRollDice& asked,
            const EventGameZozeZizaraRollDice::Result& reply) {
    const auto handler = find(asked.eventId);
    // The event may be gone by the time the reply comes; there is then no progress to change, and
    // the reply is dropped.
    if (!handler) return;
    BoardGameProgress game = handler->progress();
    const auto* const token = game.GetCurrentTokenData();
    // Only a price in items is taken from the inventory here; one in points is left alone. Without
    // token data nothing is taken, but the roll still counts.
    if (token && !ZozeZizaraTable::CheckIsPoint(token->itemType))
        mine.inventory.takeMaterial(static_cast<int32_t>(token->itemType), token->count);
    game.SaveCurrentPlayCount(game.GetCurrentPlayCount() + 1);
    game.HandleMoveCount(reply.diceNum);
    NotifierManager::Notify(NotifyType::EventData);
}

void rewarded(TeamInfo&, const EventGameZozeZizaraRewardReceived& asked,
              const EventGameZozeZizaraRewardReceived::Result& reply) {
    const auto handler = find(asked.eventId);
    if (!handler) return;
    BoardGameProgress game = handler->progress();
    // The lap is closed before the remaining steps are applied, so that they belong to the new
    // one. The widget walks the same steps from space 0.
    game.endLap();
    game.HandleMoveCount(reply.leftMoveCount);
    NotifierManager::Notify(NotifyType::EventData);
}

// Nothing calls the two functions by name; constructing this constant is what hands them over.
const Replies boardGames(rolled, rewarded);

} // namespace
} // namespace game
