#include "client/widgets/monsters/CharacterStatsWidget.h"

#include <algorithm>
#include <cmath>

#include "battle/abilities/MonsterAbilityContext.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CharacterStatsWidget, AbilityElementWidget, slider, maxGauge, stateColors)

void CharacterStatsWidget::Set(const MonsterAbilityContext& context) {
    AbilityElementWidget::Set(context);
    SetSlider(context.getAbilityDisp(abilType));
}

void CharacterStatsWidget::SetSlider(float value) {
    const float fullRounds = std::max(0.0f, std::ceil(value / maxGauge) - 1);
    GUIHelper::setValue(slider, std::clamp(value / maxGauge - fullRounds, 0.0f, 1.0f));
    if (stateColors.empty() || !slider->fill) return;
    const auto round =
        static_cast<std::size_t>(std::fmod(fullRounds, static_cast<float>(stateColors.size())));
    if (auto* const bar = slider->fill->object()->get<Graphic>()) bar->color = stateColors[round];
}

} // namespace game
