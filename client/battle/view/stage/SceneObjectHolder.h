#pragma once

#include "client/app/modules/ModuleBase.h"
#include "engine/objects/SceneObject.h"

namespace game {

// The parent of objects that go with the battle's stage: circles on the ground, people in a field.
class SceneObjectHolder : public ModuleBase<SceneObjectHolder> {
public:
    Ref<SceneObject> tr; // none outside a stage

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override { clear(); }
    void OnBattleStageInit(const FieldData&) override { tr = SceneObject::create("Holder"); }
    void OnBattleStageRelease(SceneType, const FieldData*) override { clear(); }

private:
    void clear() {
        if (tr) tr->destroyNow();
    }
};

} // namespace game
