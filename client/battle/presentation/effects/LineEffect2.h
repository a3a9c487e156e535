#pragma once

#include <vector>

#include "client/battle/presentation/effects/EffectData.h"
#include "client/battle/presentation/effects/EffectPartner.h"
#include "client/battle/presentation/effects/IEffectHolder.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Both effects of a line at once, each drawn straight from where an effect would appear to its target. It
// ends after the line's time.
class LineEffect2 : public Component {
public:
    // None for data without a line.
    static LineEffect2* create(const EffectData& effectData, EffectPartner<IEffectHolder> chr,
                               EffectPartner<IEffectTarget> target);

    // Places in the world. Both stay where they were once whoever they belong to is gone.
    Vector3 GetBodyPosition() const;
    Vector3 GetTargetPosition() const;

    void onLateFrame() override;
    void onDestroy() override;

private:
    void UpdatePositions(const Vector3& bodyPos, const Vector3& targetPos);

    EffectData effData_;
    EffectPartner<IEffectHolder> chr_;
    EffectPartner<IEffectTarget> target_;
    std::vector<Pooled> lineObjects_;
    Vector3 body_, end_;
    int64_t startTick_ = 0;
};

} // namespace game
