/*
 * Shows an ability on a gauge that starts over when it is full, coloured by the number of full
 * rounds. Set and Clear let the base class do its part first, then go through SetSlider.
 */
#include "client/widgets/monsters/CharacterStatsWidget.h"

#include <algorithm>
#include <cmath>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/ToInteger.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED_RECORD(SetStateColor, maxGauge, stateColors)
AUTHORED(CharacterStatsWidget, AbilityElementWidget, slider, setStateColors)

void CharacterStatsWidget::Set(const MonsterAbilityContext& context) {
    AbilityElementWidget::Set(context);
    SetSlider(context.getAbilityDisp(abilType));
}

void CharacterStatsWidget::Clear() {
    AbilityElementWidget::Clear();
    SetSlider(0);
}

void CharacterStatsWidget::SetSlider(float value) {
    // With a maxGauge of 100, 250 gives 2 full rounds and a half-full gauge. Exactly 200 gives 1
    // round and a full gauge, not an empty one; 0 would give -1, which the clamp lifts to 0.
    const float fullRounds = std::clamp(std::ceil(value / setStateColors.maxGauge) - 1, 0.0f, 1e9f);
    GUIHelper::setValue(slider, calcRate(value - fullRounds * setStateColors.maxGauge));
    if (setStateColors.stateColors.empty() || !slider->fill) return;
    const auto color = static_cast<std::size_t>(CalcColorIndex(toInteger<int32_t>(fullRounds)));
    if (auto* const bar = slider->fill->object()->get<Graphic>())
        bar->color = setStateColors.stateColors[color];
}

float CharacterStatsWidget::calcRate(float value) const {
    return std::clamp(value / setStateColors.maxGauge, 0.0f, 1.0f);
}
int32_t CharacterStatsWidget::CalcColorIndex(int32_t index) const {
    // With three colours round 3 takes colour 0 again. The list must not be empty, or this divides
    // by zero.
    return index % static_cast<int32_t>(setStateColors.stateColors.size());
}

} // namespace game
