#pragma once

#include "client/battle/presentation/effects/EffectPartner.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/effects/LineEffectData.h"
#include "engine/scene/Line.h"

namespace game {

// A line from where an effect appears to its target, or a trail along that way, which its holder lays. It is
// on an object of its own, and ends with that or after its time.
class LineEffect : public Component {
public:
    // The start counts from the parent, if there is one. Without a target, also once it has gone, the line
    // leads to the world's origin. None for data without a line.
    static LineEffect* create(SceneObject* startParent, const Vector3& startLocalPos,
                              const LineEffectData& effData, EffectPartner<IEffectHolder> holder,
                              EffectPartner<IEffectTarget> target);

    // A line without points, on an object of its own that stays the caller's. None for a kind without
    // material.
    static Line* doCreateLineRenderer(const LineEffectConfig& config);

    void setRate(float val) { rate_ = val; } // how far a trail has come, 0 to 1

    void onFrame() override;
    void onDisable() override; // it ends

private:
    void draw(std::size_t last, float from, float to);
    void drawAll();

    LineEffectData effData_;
    EffectPartner<IEffectHolder> holder_;
    EffectPartner<IEffectTarget> target_;
    Ref<SceneObject> startParent_;
    Vector3 startLocalPos_;
    Pooled line_;
    float rate_ = 1, elapsed_ = 0; // seconds
};

} // namespace game
