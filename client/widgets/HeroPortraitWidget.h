#pragma once

#include "core/generic/Enum.h"
#include "core/values/RaceType.h"
#include "engine/ui/Graphic.h"

namespace game {

class TexturePath;

// The portrait of a race, on the image of its object.
class HeroPortraitWidget : public Component {
public:
    GAME_NESTED_ENUM(IconType, Full /* from head to foot */, InGame, Normal)

    Ref<Image> bg; // shows the same; may be absent

    // A race that the tables lack changes nothing but raceType.
    void Set(const RaceType& race, bool ingame) {
        SetFullWithIconType(race, ingame ? IconType::InGame : IconType::Normal);
    }
    void SetFull(const RaceType& race) { SetFullWithIconType(race, IconType::Full); }
    void SetFullWithIconType(const RaceType& race, IconType iconType);
    // Shows another picture. withPivot: moved to where the tables want that of its race.
    void DoSet(const RaceType& race, const TexturePath& picture, bool withPivot);

    const RaceType& raceType() const { return raceType_; } // the last one
    void bare() override { object()->need<Image>(); }
    COMPONENT

private:
    RaceType raceType_;
};

} // namespace game
