#pragma once

#include "engine/ui/Label.h"

namespace game {

// Names a skill of the player's hero.
class SkillNameDisplayWidget : public Component {
public:
    Ref<Label> tmp_labelName;

    void show(int32_t skillType);
    COMPONENT
};

} // namespace game
