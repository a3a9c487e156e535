/*
 * Requests the character's battle and hands it to onEntered while the reply is still being
 * handled. The coroutine first awaits ClockSync, then sends the request and waits on a shared
 * Outcome that the two callbacks fill. Errors met in a callback are stored there and thrown again
 * from the coroutine, so that its caller sees them.
 */
#include "client/login/EnterBattleState.h"

#include "battle/params/BattleParam.h"
#include "client/login/ClockSync.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/stores/MailStock.h"
#include "client/ui/windows/IMainUI.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

using Reply = NetMsg::EnterBattleState::Result;

static LoginStep::BattleStateInfo read(const Reply& reply, GameClient& client) {
    int32_t offset = 0;
    // The cast gives null when the decoded object is of another type, so the check below covers
    // this as well as a missing object.
    auto param = std::dynamic_pointer_cast<BattleParam>(SerializerHelper::decodeNet(
        SerializerIdx::BattleParam, reply.buf.get(), offset, reply.length, &client.packetShield()));
    if (!param || !reply.snapshot) throw InvalidOperationException("The server has sent no battle");
    return {std::move(param), reply.snapshot};
}

Routine enterBattleState(Ref<GameClient> client,
                         std::function<void(const LoginStep::BattleStateInfo&)> onEntered) {
    co_await ClockSync::run(client);
    struct Outcome {
        bool entered = false;
        std::exception_ptr error;
    };
    // Shared, since the callbacks hold it by copy and may still run after this coroutine has
    // ended.
    const auto outcome = std::make_shared<Outcome>();
    const auto answered = [=](const Reply& reply) {
        try {
            if (IMainUI::instance) IMainUI::instance->ChannelNumber = reply.channelNumber;
            onEntered(read(reply, *client));
            outcome->entered = true;
        } catch (...) {
            outcome->error = std::current_exception();
        }
    };
    const auto failed = [=](const ReqError& error) {
        const std::string why = error.serverError ? std::string(error.serverError->msg) : "timeout";
        outcome->error = std::make_exception_ptr(Exception(why));
    };
    NetMsgExtension::Request(NetMsg::EnterBattleState(), *client,
                             NetMsgExtension::OnResult<NetMsg::EnterBattleState>(answered), failed);
    const auto isOver = [=] {
        return outcome->entered || outcome->error || !client || !client->IsConnected(false);
    };
    co_await until(isOver);
    // The error goes first. With neither an error nor an entry, the wait can only have ended
    // because the client is gone or disconnected.
    if (outcome->error) std::rethrow_exception(outcome->error);
    if (!outcome->entered) throw Exception("disconnected");
    MailStock::refreshMailStatus();
}

} // namespace game
