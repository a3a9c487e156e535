#pragma once

#include "client/widgets/AbilityElementWidget.h"
#include "client/widgets/monsters/SetStateColor.h"
#include "engine/ui/Slider.h"

namespace game {

// An ability of a character with a gauge. What is more than a full gauge begins anew, in the next colour.
class CharacterStatsWidget : public AbilityElementWidget {
public:
    Ref<Slider> slider;
    SetStateColor setStateColors; // its fields are the widget's own in templates

    using AbilityElementWidget::Set;
    void Set(const MonsterAbilityContext& context) override;
    void Clear() override;
    void SetSlider(float value);
    float calcRate(float value) const;           // of a full gauge, at most 1
    int32_t CalcColorIndex(int32_t index) const; // of a round, from 0
    COMPONENT
};

} // namespace game
