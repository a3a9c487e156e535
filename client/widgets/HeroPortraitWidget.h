#pragma once

#include "core/generic/Enum.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"

namespace game {

// The portrait of a race, on the image of its object.
class HeroPortraitWidget : public Component {
public:
    GAME_NESTED_ENUM(IconType, Full /* from head to foot */, InGame, Normal)

    // A race that the tables lack changes nothing.
    void SetFullWithIconType(const RaceType& race, IconType iconType);
    void bare() override { object()->need<Image>(); }
    COMPONENT
};

} // namespace game
