/*
 * Asks the server at intervals where a monster is and puts its own object there, turned about the
 * upright axis.
 */
#include "client/battle/view/debug/SyncTestor.h"

#include "client/net/NetMsgExtension.h"
#include "engine/templates/Authored.h"
#include "messages/battle/Movement.h"

namespace game {

AUTHORED(SyncTestor, Component, monsterUid, refreshDelay)

Routine SyncTestor::ask() {
    for (;;) {
        // The pause comes first, so the object stays where it was placed for at least one delay.
        co_await seconds(refreshDelay);
        NetMsg::GetMoveState question;
        question.monsterUid = monsterUid;
        NetMsgExtension::Request<NetMsg::GetMoveState>(
            question, [self = Ref(this)](const NetMsg::GetMoveState::Result& state) {
                // The answer may arrive after the object has gone.
                if (!self) return;
                self->object()->setPosition(state.pos);
                self->object()->setRotation(Quaternion::Euler(0, state.rot, 0));
            });
    }
}

} // namespace game
