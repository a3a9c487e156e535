/*
 * Copies the five authored values into the shaders' common settings on creation and again each
 * frame, so a value changed while the stage runs takes effect.
 */
#include "client/battle/view/stage/BattleShaderSetting.h"

#include "engine/scene/Material.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(BattleShaderSetting, Component, AttenRate, ColorMat0, FinalRate, AttenRateMax, AttenRateMin)

void BattleShaderSetting::apply() const {
    Shader::common["_AttenRate"] = AttenRate;
    Shader::common["_ColorMat0"] = ColorMat0;
    Shader::common["_FinalRate"] = FinalRate;
    Shader::common["_AttenRateMax"] = AttenRateMax;
    Shader::common["_AttenRateMin"] = AttenRateMin;
}

} // namespace game
