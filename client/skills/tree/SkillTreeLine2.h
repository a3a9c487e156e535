#pragma once

#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "data/skills/SkillTreeData.h"
#include "engine/ui/Graphic.h"

namespace game {

class SkillTreeIcon;

// Leads from a skill to one that needs it. It is lit once that can be learned.
class SkillTreeLine2 : public WidgetBase {
public:
    GAME_NESTED_ENUM(State, Disable, Enable)

    Ref<SkillTreeIcon> childIcon; // the skill that needs the other one
    std::vector<Ref<Polyline>> offLines, onLines;

    // Beneath the icons, which stand in the same object. None without a line type or a skill.
    static SkillTreeLine2* Create(SkillTreeIcon& from, SkillTreeIcon& to, SkillTreeData::LineType lineType,
                                  float midRate);
    State getState() const;

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
