/*
 * Queues for a game server and follows the queue through OnMsg until an address, an error or a
 * cancellation ends the step. canceled_ and isOver() keep the outcomes apart: once the player has
 * cancelled, a place that still arrives is ignored, and a finished step cannot be cancelled. The
 * waiting callback gets a cancel function while the player waits, and an empty one when he leaves.
 */
#include "client/login/processes/LogInProcess_SelectGameServer.h"

#include "client/app/log/MYLOG.h"
#include "client/platform/services/AdModuleMgr.h"
#include "data/framework/Data.h"
#include "messages/login/SelectGameServer.h"

namespace game {

LogInProcess_SelectGameServer::LogInProcess_SelectGameServer(int32_t gameServerIdx,
                                                             OnWaitingState onWaitingState)
    : gameServerIdx_(gameServerIdx), onWaitingState_(std::move(onWaitingState)) {
    tellWaitingState(true, 0);
}

void LogInProcess_SelectGameServer::tellWaitingState(bool isWaiting, int32_t waitingOrder) {
    if (!onWaitingState_) return;
    // May be called late: it tests self first, and CancelSelectGameServer does nothing once the
    // step is over.
    const auto cancel = [self = Ref(this)] {
        if (self) self->CancelSelectGameServer();
    };
    onWaitingState_(isWaiting ? cancel : std::function<void()>(), waitingOrder);
}

Routine LogInProcess_SelectGameServer::doProcess(Ref<GameClient> client) {
    MYLOG::Log("SelectGameServer");
    // Kept for cancelling and for the disconnect in OnMsg. While it is null, nothing has been
    // sent.
    client_ = client;
    Data::ServerIdx = gameServerIdx_;
    NetMsg::SelectGameServer request;
    request.gameServerIdx = gameServerIdx_;
    Request(request, *client); // OnMsg hears the answer, and of each new place
    co_return;
}

void LogInProcess_SelectGameServer::CancelSelectGameServer() {
    if (canceled_ || isOver()) return;
    canceled_ = true;
    tellWaitingState(false, 0);
    if (client_) {
        // The server's answer to this calls leave(); the timer started next does so if none comes
        // in time.
        Request(NetMsg::CancelSelectGameServer(), *client_);
        LoginModule::Instance->startForLife(leaveSoon(Ref(this)));
    } else { // it has not begun
        setError(LoginErrorType::Canceled, "canceled");
    }
}

void LogInProcess_SelectGameServer::leave() {
    tellWaitingState(false, 0);
    setError(LoginErrorType::Canceled, "canceled");
}

// Goes on after five seconds without an answer, so that the player can choose another server.
Routine LogInProcess_SelectGameServer::leaveSoon(Ref<LogInProcess_SelectGameServer> process) {
    co_await realSeconds(5);
    // The answer may have ended the step during the wait, and leave() would then report the
    // cancellation a second time.
    if (process && !process->isOver()) process->leave();
}

void LogInProcess_SelectGameServer::OnMsg(const NetMsgResult& message) {
    if (isOver()) return;
    // A cancel answer is no SelectGameServer::Result, so place is null below and the method
    // returns.
    if (dynamic_cast<const NetMsg::CancelSelectGameServer::Result*>(&message)) leave();
    const auto* const place = dynamic_cast<const NetMsg::SelectGameServer::Result*>(&message);
    if (!place || canceled_) return;
    if (!place->error.empty()) {
        // Three answers are told apart: an error ends the step, an empty address means a new place
        // in the queue, and an address means that the server is ready.
        setError(LoginErrorType::SelectGameServerFailed, place->error);
    } else if (place->gameServerAddr.empty()) {
        tellWaitingState(true, place->waitingOrder);
    } else {
        // LogInToGameServer sends the otp of this user, so the new one has to be stored before the
        // result lets the login go on.
        if (const auto user = LoginModule::Instance->user()) user->otp = place->otp;
        setResult(std::make_shared<LoginStep::SelectedGameServer>(place->gameServerAddr));
        client_->Disconnect(DisconnectType::Graceful);
        AdModuleMgr::eventLoginSeq_SelectedServer();
    }
}

} // namespace game
