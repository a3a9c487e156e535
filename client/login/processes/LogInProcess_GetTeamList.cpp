/*
 * Runs the clock synchronisation on the game server's connection, and requests the team list only
 * once that has succeeded. The callback copies the reply into a TeamList record, which ends the
 * step.
 */
#include "client/login/processes/LogInProcess_GetTeamList.h"

#include "client/app/log/MYLOG.h"
#include "client/net/login/ClockSync.h"
#include "messages/login/Teams.h"

namespace game {

Routine LogInProcess_GetTeamList::doProcess(Ref<GameClient> client) {
    MYLOG::Log("GetTeamList");
    // A failed synchronisation ends the step as a timeout, and no list is requested.
    if (!co_await ClockSync::run(client)) co_return setError(LoginErrorType::TimeOut, "timeout");
    Request(NetMsg::GetTeamList(), *client, [this](const NetMsg::GetTeamList::Result& reply) {
        MYLOG::Log("GetTeamList.Result");
        const auto list = std::make_shared<LoginStep::TeamList>();
        list->Set(reply.teamlist);
        list->selectedTeamId = reply.selectedTeamId;
        setResult(list);
    });
}

} // namespace game
