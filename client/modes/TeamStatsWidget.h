#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class AvatarGuildSchema;
class Monster;

// How strong a fighter is.
class TeamStatsWidget : public Component {
public:
    Ref<Label> tmp_powerVal;

    void Set(const Monster* monster); // none changes nothing
    COMPONENT
};

// A character by its card: portrait and level.
class TeamIconWidget : public WidgetBase {
public:
    Ref<Image> sprite;
    Ref<Label> tmp_level; // or none

    void Set(const AvatarGuildSchema& avatar);
    COMPONENT
};

} // namespace game
