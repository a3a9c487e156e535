#include "client/field/npcs/FieldSettingNpc.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(FieldSettingNpc::NpcOperSeq, questId, taskIdx, seq, afterIdleSeq, moveOnTaskComplete)
AUTHORED(FieldSettingNpc, Component, optional(parentNpc), idleSeq, npcOperSeqs, onBeginPds, onCompletePds,
         onBeginEffects, onCompleteEffects, shopIconImage, shopCategory, shopDialogId)

FieldSettingNpc* FieldSettingNpc::create(SceneObject* parent, const NpcPointData& point) {
    auto* const made = SceneObject::create(point.id, parent)->add<FieldSettingNpc>();
    made->npcPoint = point.Clone();
    made->object()->setPosition(point.pos);
    made->object()->setLocalRotation(Quaternion::Euler(0, point.angle, 0));
    return made;
}

bool FieldSettingNpc::hasExtras() const {
    return !onBeginPds.empty() || !onCompletePds.empty() || !onBeginEffects.empty() ||
           !onCompleteEffects.empty();
}

} // namespace game
