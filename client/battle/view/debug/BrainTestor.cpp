/*
 * Asks the server again and again for the state of one monster's brain and keeps the latest answer
 * in its fields. A question does not wait for the answer to the one before.
 */
#include "client/battle/view/debug/BrainTestor.h"

#include "client/net/NetMsgExtension.h"
#include "engine/templates/Authored.h"
#include "messages/battle/Movement.h"

namespace game {

AUTHORED(BrainTestor, Component, monsterUid, refreshDelay)

Routine BrainTestor::ask() {
    // The pause comes after each question, so the first is asked at once.
    for (;; co_await seconds(refreshDelay)) {
        NetMsg::GetBrainState question;
        question.monsterUid = monsterUid;
        NetMsgExtension::Request<NetMsg::GetBrainState>(
            question, [self = Ref(this)](const NetMsg::GetBrainState::Result& brain) {
                // The answer may come after this component is gone.
                if (!self) return;
                self->targetName = brain.name;
                self->targetCurNode = brain.curNode;
                self->targetDebugMsg = brain.DebugMsg;
            });
    }
}

} // namespace game
