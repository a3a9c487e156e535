#pragma once

#include <vector>

#include "client/widgets/AbilityElementWidget.h"
#include "engine/ui/Slider.h"

namespace game {

// An ability of a character with a gauge. What is more than a full gauge begins anew, in the next colour.
class CharacterStatsWidget : public AbilityElementWidget {
public:
    Ref<Slider> slider;
    float maxGauge = 100;           // how much fills it
    std::vector<Color> stateColors; // one for each round, then the first again; none for that of the template

    using AbilityElementWidget::Set;
    void Set(const MonsterAbilityContext& context) override;
    void Clear() override;
    void SetSlider(float value);
    float calcRate(float value) const;           // of a full gauge, at most 1
    int32_t CalcColorIndex(int32_t index) const; // of a round, from 0
    COMPONENT
};

} // namespace game
