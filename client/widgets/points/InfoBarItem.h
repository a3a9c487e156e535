#pragma once

#include <cstdint>

#include "core/generic/Enum.h"
#include "engine/ui/Label.h"

namespace game {

// How many points of one kind the player's character has. A tap leads to where they are sold, or explains
// them.
class InfoBarItem : public Component {
public:
    GAME_NESTED_ENUM(ValueType, Gold, Crystal, WarpPoint, Topaz, Mileage, SkillPoint, JobPoint, MasteryPoint,
                     ArenaPoint, SkyLight, WrappingPaper, CharacterCrystal)

    ValueType valueType = ValueType::Gold;
    Ref<Label> tmp_label;

    static int64_t getValue(ValueType type); // 0 without a character, and of what has no number here
    void Invalidate();                       // a new number pulses
    void OnClick();

    void onCreate() override;
    void onEnable() override { Invalidate(); }
    COMPONENT

private:
    void tweenEff();

    int64_t value_ = -1; // that it shows, -1 before the first
};

} // namespace game
