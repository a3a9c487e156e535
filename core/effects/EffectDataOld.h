#pragma once

#include <cstdint>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/values/Vec3.h"

namespace game {

// An effect as older tables describe it: an object that appears some times, at a place or on a body part.
// Times are in seconds.
class EffectDataOld {
public:
    ResourcePath eff;
    float delay = 0;
    float interval = 0;
    int32_t count = 1;
    float lifetime = 0; // 0 or less: until it is ended
    bool ground = false;
    Text attachto;
    Maybe<Vec3> pos = Vec3::zero;
    Maybe<Vec3> rot = Vec3::zero;
    Maybe<Vec3> scale = Vec3::one;
    bool scaleAppliedByParent = false;
    bool scaleAppliedByChrSize = false;
    bool shouldBeDestroyed = false;

    bool isLoop() const { return lifetime <= 0; }

    void sync(ISynchronizer& s);
};

} // namespace game
