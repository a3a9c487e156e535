/*
 * Sets the clock first and then asks for the battle. The answer is decoded and checked before it
 * becomes the step's record, so a battle that cannot be built here never completes the step.
 * doProcess returns once the request is sent; the step lasts until the record or an error is
 * there.
 */
#include "client/net/login/LogInProcess_EnterBattleState.h"

#include "battle/params/BattleParam.h"
#include "client/app/log/MYLOG.h"
#include "client/net/LostLine.h"
#include "client/net/login/ClockSync.h"
#include "client/net/stores/MailStock.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/IMainUI.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/battle/EnterBattle.h"
#include "sync/packets/SerializerHelper.h"

namespace game {

using Reply = NetMsg::EnterBattleState::Result;

static std::shared_ptr<LoginStep::BattleStateInfo> read(const Reply& reply, GameClient& client) {
    int32_t offset = 0;
    const auto info = std::make_shared<LoginStep::BattleStateInfo>();
    info->battleParam = std::dynamic_pointer_cast<BattleParam>(SerializerHelper::decodeNet(
        SerializerIdx::BattleParam, reply.buf.get(), offset, reply.length, &client.packetShield()));
    info->battleSnapshot = reply.snapshot;
    // The cast also gives null when something other than a BattleParam was decoded, so this covers
    // both cases.
    if (!info->battleParam || !info->battleSnapshot)
        throw InvalidOperationException("The server has sent no battle");
    if (!Data::FieldTable()->Get(info->battleParam->fieldId))
        throw InvalidOperationException("The battle's field is unknown here: " +
                                        info->battleParam->fieldId.get());
    return info;
}

// After answers that were held up the clock is set once more, when the last of them has come.
Task<bool> LogInProcess_EnterBattleState::setClock(Ref<GameClient> client) const {
    constexpr float untilAllHaveCome = 2; // seconds
    // With outlastsSilence, a run that fails is repeated at once. The first that succeeds after it
    // is not trusted: late answers to the failed run count in it without being timed. So two
    // seconds pass for the rest to come in, and a further run has to succeed.
    for (bool isHeldUp = false;;) {
        const bool isSet = co_await ClockSync::run(client);
        if (isSet && !isHeldUp) co_return true;
        if (!isSet && !outlastsSilence) co_return false;
        isHeldUp = !isSet;
        if (isSet) co_await realSeconds(untilAllHaveCome);
    }
}

Routine LogInProcess_EnterBattleState::doProcess(Ref<GameClient> client) {
    if (!co_await setClock(client)) co_return setError(LoginErrorType::TimeOut, "timeout");
    MYLOG::Log("EnterBattleState");
    const auto answered = [this, client](const Reply& reply) {
        MYLOG::Log(format("EnterBattleState.Result : channel={0}", reply.channelNumber));
        const auto info = read(reply, *client);
        PelandroMgr::EventCheck_EnterWorld(*info->battleParam);
        // Completes the step, so it comes after all that may reject the reply.
        setResult(info);
        if (IMainUI::instance) IMainUI::instance->setChannelNumber(reply.channelNumber);
        MailStock::refreshMailStatus();
    };
    Request<NetMsg::EnterBattleState>({}, *client, answered, answerTimeout);
}

} // namespace game
