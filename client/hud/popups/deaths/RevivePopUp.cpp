/*
 * Keeps a pop-up open while the hero is dead, asks the server to revive him and closes when the
 * server reports it. A countdown may ask on its own; SetRemainTime starts it and must come after
 * Show, which resets it. While patience_ runs, OnRevive sends no second request. A refusal or
 * silence ends the waiting and starts the countdown again from the same number.
 */
#include "client/hud/popups/deaths/RevivePopUp.h"

#include <cmath>

#include "battle/simulation/BattleSimulation.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/view/WorldProxy.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "messages/battle/Deaths.h"

namespace game {

using NetMsg::Revive;

AUTHORED(RevivePopUp, PopUpBase, optional(formatter))
AUTHORED(DiePopUp, RevivePopUp)

// --- Shown and hidden ---

void RevivePopUp::Show() {
    TutorialMgr::giveWay();
    patience_ = 0;
    countFrom_ = 0;
    // Show may run again while the loop is still held; it is not started twice then.
    if (!dieLoopSfx_) dieLoopSfx_ = SoundPlayer::PlaySfx("field_char_die_ambiance", true);
    object()->toLast(); // over a quest's reward, which waits
    DoShow();
}
void DiePopUp::Show() {
    RevivePopUp::Show();
    if (formatter) SetRemainTime(5);
}

void RevivePopUp::onEnable() {
    if (GameClient::Instance) GameClient::Instance->addReceiveFilter(this);
}
void RevivePopUp::onDisable() {
    if (GameClient::Instance) GameClient::Instance->removeReceiveFilter(this);
    SfxHandle::StopSafe(dieLoopSfx_);
}
void RevivePopUp::DoClose() {
    stopCountdown();
    PopUpBase::DoClose();
}

void RevivePopUp::OnMsg(const NetMsgResult& message) {
    const auto* const revival = dynamic_cast<const Revive::StartNotify*>(&message);
    // The revival of any other monster is ignored.
    const bool lives = revival && revival->monsterUid == Session::teamId();
    if (lives || dynamic_cast<const Revive::PkPenaltyNotify*>(&message)) DoClose();
}

// --- The time until it happens by itself ---

void RevivePopUp::SetRemainTime(int32_t sec) {
    // Remembered so that onUnanswered can begin again from the same number.
    countFrom_ = sec;
    if (formatter) formatter->object()->setActive(true);
    stopCountdown();
    countdown_ = start(countDown(sec));
}

static bool isBattleOver() {
    const WorldProxy* const world = WorldProxy::instance();
    return world && world->simul().isGameOver;
}
Routine RevivePopUp::countDown(int32_t sec) {
    const double end = FrameLoop::time() + sec; // long frames do not keep him down for longer
    while (sec > 0) {
        showRemainTime(sec);
        if (isBattleOver()) DoClose();
        // Waits until the next whole second before the end, not for a full second. With 5 seconds
        // from time 100 the end is 105. If a long frame lasts until 102.5, the remaining 2.5 are
        // shown as 3 and the next wait is 0.5.
        co_await seconds(end - FrameLoop::time() - (sec - 1));
        sec = static_cast<int32_t>(std::ceil(end - FrameLoop::time()));
    }
    reviveByItself();
}
void RevivePopUp::showRemainTime(int32_t sec) {
    GUIHelper::setFormat(formatter, sec);
}

// --- What the server is asked ---

void RevivePopUp::OnRevive() {
    if (!waitReviveReponse()) ask(false);
}

void RevivePopUp::ask(bool crystalRevive) {
    patience_ = 5;
    SfxHandle::StopSafe(dieLoopSfx_);
    Revive request;
    request.crystalRevive = crystalRevive;
    const auto answered = [self = Ref(this), crystalRevive](const Revive::Result&) {
        // A crystal request is settled by its result. An ordinary one goes on waiting, so if the
        // revival itself does not follow in time, onUnanswered still acts.
        if (self && crystalRevive) self->patience_ = 0;
    };
    const auto failed = [self = Ref(this)](const ReqError&) {
        // A failure that comes after the waiting has ended is ignored, as onUnanswered has run by
        // then.
        if (self && self->waitReviveReponse()) self->onUnanswered();
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<Revive>(answered), failed);
}

void RevivePopUp::onFrame() {
    if (waitReviveReponse() && (patience_ -= FrameLoop::deltaTime()) <= 0) onUnanswered();
    PopUpBase::onFrame();
}
void RevivePopUp::onUnanswered() {
    patience_ = 0;
    // Without a countdown nothing restarts, but the player can ask again because patience_ is 0.
    if (isActive() && countFrom_ > 0) SetRemainTime(countFrom_);
}

} // namespace game
