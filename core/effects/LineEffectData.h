#pragma once

#include <cstdint>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

// How a line or trail between two points is drawn. One without a material is none.
class LineEffectConfig {
public:
    GAME_NESTED_ENUM(LineType, Static, Trail, LinkedStatic)

    MaterialPath materialPath;
    float width = 0.1f;
    float uvSpeed = 1;
    float duration = 1; // seconds
    float rateLength = 0.3f;
    int32_t trailLength = 20;
    LineType lineType = LineType::Static;
    Text startname;

    explicit operator bool() const { return static_cast<bool>(materialPath); }
};

// A line with an effect at each end. One without the first effect is none.
class LineEffectData {
public:
    using LineType = LineEffectConfig::LineType;

    ResourcePath eff1;
    ResourcePath eff2;
    Text targetPivot; // the point of the target's model
    bool still = false;
    float duration = 0; // seconds
    LineType lineType = LineType::Static;
    float width = 0;
    int32_t trailLength = 0;
    float rateLength = 0;
    float uvSpeed = 0;

    explicit operator bool() const { return static_cast<bool>(eff1); }
    // Only the effects and the pivot: users of a clone set the rest.
    LineEffectData Clone() const {
        LineEffectData copy;
        copy.eff1 = eff1;
        copy.eff2 = eff2;
        copy.targetPivot = targetPivot;
        return copy;
    }
};

} // namespace game
