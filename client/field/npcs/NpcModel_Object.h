/*
 * Gives a stage thing the interface of an NPC model, mostly with fixed answers: rays miss it, and
 * showing, hiding or walking leaves it as it is. Only a visit sets it in motion.
 */
#pragma once

#include "client/field/npcs/INpcModel.h"
#include "engine/animation/Animation.h"

namespace game {

// A thing of the stage that moves by itself. Its template says whether players can use it.
class NpcModel_Object final : public Component, public LobbyNpc::INpcModel {
public:
    // Returned by forward() as it stands; the rotation of the object plays no part.
    Vector3 facing;
    bool operatable = false;

    static NpcModel_Object* Create(FieldSettingNpc& npcSetting, Animation& anim, SceneObject* pivot);

    bool raytest(const Ray&) const override { return false; }
    void setStatus(bool) override {}
    void setMoving(const Vector3&) override {}
    bool isOperatable() override { return operatable; }
    void startVisit(int32_t questId, int32_t taskIdx) override;
    void completeVisit() override {}
    void destroy() override { object()->destroy(); }
    Vector3 forward() const override { return facing; }
    SceneObject* getModel() const override { return object(); }
    float getHeight() const override { return 1; }
    void Reset() override {}
    COMPONENT

private:
    Ref<FieldSettingNpc> npcSetting_;
    // Handed to Create from outside, so destroy() does not remove it by itself.
    Ref<Animation> anim_;
};

} // namespace game
