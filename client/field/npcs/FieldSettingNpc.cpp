#include "client/field/npcs/FieldSettingNpc.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(FieldSettingNpc::NpcOperSeq, questId, taskIdx, seq, afterIdleSeq, moveOnTaskComplete)
AUTHORED(FieldSettingNpc, Component, optional(parentNpc), idleSeq, operateSeq, operateTime, npcOperSeqs,
         onBeginPds, onCompletePds, onBeginEffects, onCompleteEffects, shopIconImage, idleChatBalloon,
         taskCompleteBalloon, shopCategory, shopDialogId)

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

// --- Visits ---

static void setActive(const std::vector<Ref<SceneObject>>& effects, bool active) {
    for (const auto& each : effects) {
        if (each) each->setActive(active);
    }
}

float FieldSettingNpc::startVisit() {
    double longest = 0;
    for (const auto& each : onBeginPds) {
        if (!each) continue;
        each->play();
        longest = std::max(longest, each->duration());
    }
    setActive(onBeginEffects, true);
    return operateTime > 0 ? operateTime : static_cast<float>(longest);
}
void FieldSettingNpc::stopVisit() {
    for (const auto& each : onBeginPds) {
        if (each) each->stop();
    }
    setActive(onBeginEffects, false);
}
void FieldSettingNpc::completeVisit() {
    for (const auto& each : onCompletePds) {
        if (each) each->play();
    }
    setActive(onCompleteEffects, true);
}

} // namespace game
