/*
 * Watches how near the hero is to each enabled trigger and passes greetings and quest events to
 * its handler. UpdateTriggers compares CheckIn with the result of the last call, so OnEnter and
 * OnExit run only at a change. OnEnter starts a routine that greets after a delay and then counts
 * the time which OnExit reads.
 */
#include "client/battle/huds/NpcChatBalloonTrigger.h"

#include "core/math/PlaneGeometry.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NpcChatBalloonTrigger, Component)

NpcChatBalloonTrigger& NpcChatBalloonTrigger::AddTo(SceneObject& go, IHandler& handler, bool triggerable) {
    auto& trigger = go.need<NpcChatBalloonTrigger>();
    trigger.handler = &handler;
    trigger.triggerable = triggerable;
    trigger.radius = 5;
    return trigger;
}

void NpcChatBalloonTrigger::onEnable() {
    triggers_.push_back(this);
}
void NpcChatBalloonTrigger::onDisable() {
    std::erase(triggers_, this);
}

void NpcChatBalloonTrigger::fire(NpcChatType type) {
    if (handler) handler->onQuestProcess(type);
}

// --- The hero comes and goes ---

bool NpcChatBalloonTrigger::CheckIn(const Vector3& pos) const {
    return MathHelper::CalcDist2DSq(object()->position(), pos) <= radius * radius;
}

void NpcChatBalloonTrigger::UpdateTriggers(const Vector3& pos) {
    for (std::size_t i = 0; i < triggers_.size(); ++i) { // a greeting may change the list
        NpcChatBalloonTrigger& each = *triggers_[i];
        const bool inside = each.CheckIn(pos);
        if (std::exchange(each.entered_, inside) == inside) continue;
        if (inside) {
            each.OnEnter();
        } else {
            each.OnExit();
        }
    }
}

void NpcChatBalloonTrigger::OnEnter() {
    if (!triggerable) return;
    stayElaps_ = 0; // who goes and comes back at once is greeted once
    startForLife(stay());
}
void NpcChatBalloonTrigger::OnExit() {
    // Only leaving allows the next greeting. With a term of 5, leaving 3 seconds after the
    // greeting gives false, and leaving after 6 gives true.
    triggerable = stayElaps_ >= static_cast<float>(triggerTerm);
}

// Goes on when the hero walks away or into a dungeon.
Routine NpcChatBalloonTrigger::stay() {
    co_await seconds(stayTriggerTime);
    // The handler may have gone, or the trigger been disabled, during the wait.
    if (handler && running()) handler->onStay();
    stayElaps_ = 0;
    triggerable = false;
    for (;; co_await nextFrame()) {
        stayElaps_ += FrameLoop::deltaTime();
        // The count stays at the term or above, so a much later OnExit still finds it reached.
        if (stayElaps_ >= static_cast<float>(triggerTerm)) co_return;
    }
}

} // namespace game
