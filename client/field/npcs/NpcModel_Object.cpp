/*
 * Makes the NPC model for a stage thing that has its own Animation, and plays the sequences of a
 * visit on it.
 */
#include "client/field/npcs/NpcModel_Object.h"

#include "client/field/npcs/FieldSettingNpc.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(NpcModel_Object, Component, facing, operatable)

NpcModel_Object* NpcModel_Object::Create(FieldSettingNpc& npcSetting, Animation& anim, SceneObject* pivot) {
    auto* const made = Templates::make<NpcModel_Object>("Npcs/NpcModel_Object", pivot);
    made->object()->name = "chr";
    made->npcSetting_ = &npcSetting;
    made->anim_ = &anim;
    return made;
}

void NpcModel_Object::startVisit(int32_t questId, int32_t taskIdx) {
    // Without a sequence for this task nothing changes. The idle is queued behind the visit's
    // sequence, so that it loops only once that has ended.
    const auto* const oper = npcSetting_ ? npcSetting_->findOperSeq(questId, taskIdx) : nullptr;
    if (!oper || !anim_) return;
    anim_->play(oper->seq);
    if (!oper->afterIdleSeq.empty()) anim_->queue(oper->afterIdleSeq, WrapMode::Loop);
}

} // namespace game
