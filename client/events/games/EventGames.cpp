/*
 * Gives the games of events their row of numbers and the means to wait out a change of field. The
 * template ask in the header tells with isOnHisWay whether a failed request is worth repeating,
 * and repeats it through WaitForBattleState.
 */
#include "client/events/games/EventGames.h"

#include "client/net/GameRequest.h"
#include "client/net/Refusals.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "records/events/EventUserInfo.h"

namespace game {

EventDataSchema& EventGames::rowOf(const EventDataHandlerBase& game) {
    // Shared by all games until then. What is written to it does not reach the account's own rows,
    // so callers should fetch the row anew each time.
    static EventUserInfo unknown; // until the account's rows are there
    TeamInfo& mine = *Session::getTeamInfo();
    EventUserInfo* const known = Session::getUserEventInfo();
    EventUserInfo& account = known ? *known : unknown;
    if (!game.HasJoinedEvent(mine, account)) {
        // The row is created and entered first, so that the search below finds one to return.
        const auto row = game.FindOrCreateEventDataSchema(mine, account);
        EventDataHandlerBase::UpdateEventDataSchema(mine, account, game.GetInfo(), row);
    }
    return *EventDataHandlerBase::FindEventDataSchema(mine, account, game.GetInfo());
}

bool EventGames::isOnHisWay(const ReqError& error) {
    return error.serverError && !isRefused(error);
}

Routine EventGames::WaitForBattleState(std::function<void()> action) {
    co_await seconds(1); // his client may be there before the server knows
    co_await until([] { return CurrentBattle::getFieldData() != nullptr; });
    action();
}

} // namespace game
