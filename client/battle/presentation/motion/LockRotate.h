#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Keeps marked objects turned the same way in the world, however those that hold them turn.
class LockRotate : public ModuleBase<LockRotate> {
public:
    // From the next late step on, until it is gone or not active.
    static void add(SceneObject* tr, const Quaternion& rot);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType, const FieldData*) override { elements_.clear(); }
    int frameOrder() const override { return FrameOrder::groundPins; }
    void onLateFrame() override;

private:
    struct Element {
        Ref<SceneObject> tr;
        Quaternion rot;
    };
    std::vector<Element> elements_;
};

// The same for some axes of its own object.
class LockRotateElem : public Component {
public:
    bool lockX = true, lockY = true, lockZ = true;
    Vector3 angles; // degrees

    void onFrame() override;
    COMPONENT
};

} // namespace game
