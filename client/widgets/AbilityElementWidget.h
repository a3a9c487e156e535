#pragma once

#include "core/values/Color.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class RaceType;
enum class MonsterAbilityType : int32_t;

// An ability, and how much it has changed.
class AbilityElementWidget : public Component {
public:
    static constexpr Color upColor{0.2f, 0.8f, 1, 1}, downColor{1, 0.2f, 0.4f, 1};

    Ref<Image> icon;
    Ref<Label> tmp_type, tmp_val;
    Ref<Image> arrowImg;
    Ref<Label> tmp_before; // the new value

    void Set(const RaceType& race, MonsterAbilityType type, float before, float after);
    COMPONENT
};

} // namespace game
