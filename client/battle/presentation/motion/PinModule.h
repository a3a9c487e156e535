#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/pools/Pooled.h"

namespace game {

// A module that keeps objects as it wants them at the end of each frame, until they are gone or switched off.
// `How` is what it knows of each, and Self::keep(SceneObject&, const How&) carries it out.
template <class Self, class How>
class PinModule : public ModuleBase<Self> {
public:
    // From the next late step on. Nothing happens without the module.
    static void add(SceneObject* tr, const How& how) {
        if (Self* const module = ModuleBase<Self>::Instance) module->pins_.push_back({tr, Pooled(tr), how});
    }

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}
    void OnBattleStageRelease(SceneType, const FieldData*) override { pins_.clear(); }
    int frameOrder() const override { return FrameOrder::groundPins; }
    void onLateFrame() override {
        std::erase_if(pins_, [](const Pin& each) {
            if (!each.tr || !each.tr->activeSelf() || Pooled(each.tr) != each.lent) return true;
            if (each.tr->active()) Self::keep(*each.tr, each.how);
            return false;
        });
    }

private:
    struct Pin {
        Ref<SceneObject> tr;
        Pooled lent; // the same, if a pool has lent it: the next one who gets it may want it otherwise
        How how;
    };
    std::vector<Pin> pins_;
};

} // namespace game
