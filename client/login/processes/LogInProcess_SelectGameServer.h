#pragma once

#include <functional>

#include "client/net/login/LoginProcessBase.h"

namespace game {

// Asks for a place on a game server, and waits for it in a queue. With the answer the login server has done
// its part: the connection to it ends.
class LogInProcess_SelectGameServer : public LoginProcessBase<LoginStep::SelectedGameServer> {
public:
    // What leaves the queue, and the player's place in it: a number below 0 when nobody knows. Called at the
    // start and with every new place; none and 0 once the player has left.
    using OnWaitingState = std::function<void(std::function<void()> cancel, int32_t waitingOrder)>;

    LogInProcess_SelectGameServer(int32_t gameServerIdx, OnWaitingState onWaitingState);

    ConnectionType connectionType() const override { return ConnectionType::LoginSvr; }
    void OnMsg(const NetMsgResult& message) override;
    void CancelSelectGameServer(); // once

protected:
    Routine doProcess(Ref<GameClient> client) override;

private:
    void tellWaitingState(bool isWaiting, int32_t waitingOrder);
    void leave();
    static Routine leaveSoon(Ref<LogInProcess_SelectGameServer> process);

    const int32_t gameServerIdx_;
    const OnWaitingState onWaitingState_;
    Ref<GameClient> client_;
    bool canceled_ = false;
};

} // namespace game
