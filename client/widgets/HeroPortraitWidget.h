#pragma once

#include "core/generic/Enum.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"

namespace game {

// The portrait of a race, on the image of its object.
class HeroPortraitWidget : public Component {
public:
    GAME_NESTED_ENUM(IconType, Full /* from head to foot */, InGame, Normal)

    Ref<Image> bg; // shows the same; may be absent

    // A race that the tables lack changes nothing.
    void Set(const RaceType& race, bool ingame) {
        SetFullWithIconType(race, ingame ? IconType::InGame : IconType::Normal);
    }
    void SetFullWithIconType(const RaceType& race, IconType iconType);
    void bare() override { object()->need<Image>(); }
    COMPONENT
};

} // namespace game
