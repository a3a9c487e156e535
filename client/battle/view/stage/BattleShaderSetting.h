#pragma once

#include "core/values/Color.h"
#include "engine/objects/Component.h"

namespace game {

// The colours of a stage's mood, for the shaders of all that stands on it. Changes show at once.
class BattleShaderSetting : public Component {
public:
    Color AttenRate{1, 0, 0, 1};
    Color ColorMat0{109 / 255.0f, 52 / 255.0f, 50 / 255.0f, 1};
    float FinalRate = 0;
    float AttenRateMax = 1;
    float AttenRateMin = 0;

    void onCreate() override { apply(); }
    void onFrame() override { apply(); }
    COMPONENT

private:
    void apply() const;
};

} // namespace game
