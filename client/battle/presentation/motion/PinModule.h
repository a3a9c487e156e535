#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A module that keeps objects as it wants them at the end of each frame, until they are gone or not active.
// `How` is what it knows of each, and Self::keep(SceneObject&, const How&) carries it out.
template <class Self, class How>
class PinModule : public ModuleBase<Self> {
public:
    // From the next late step on. Nothing happens without the module.
    static void add(SceneObject* tr, const How& how) {
        if (Self* const module = ModuleBase<Self>::Instance) module->pins_.push_back({tr, how});
    }

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType, const FieldData*) override { pins_.clear(); }
    int frameOrder() const override { return FrameOrder::groundPins; }
    void onLateFrame() override {
        std::erase_if(pins_, [](const Pin& each) {
            if (!each.tr || !each.tr->active()) return true;
            Self::keep(*each.tr, each.how);
            return false;
        });
    }

private:
    struct Pin {
        Ref<SceneObject> tr;
        How how;
    };
    std::vector<Pin> pins_;
};

} // namespace game
