#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Keeps marked objects on the ground, wherever those that they belong to jump and fly.
class StayOnGround : public ModuleBase<StayOnGround> {
public:
    // Of the simulation, which is flat: that of the field's middle. The hills that players see lie on it.
    inline static float groundHeight = 0;
    // The place on the hills below or above another one, and so much higher.
    static Vector3 on(const Vector3& place, float above = 0);

    // From the next late step on, until the object is gone or not active.
    static void add(SceneObject* tr, SceneObject* parent, float h);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType, const FieldData*) override { elements_.clear(); }
    int frameOrder() const override { return FrameOrder::groundPins; }
    void onLateFrame() override;

private:
    struct Element {
        Ref<SceneObject> parent, tr;
        float height;
    };
    std::vector<Element> elements_;
};

} // namespace game
