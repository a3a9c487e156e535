#pragma once

#include <functional>
#include <vector>

#include "client/skills/tree/SkillTreeIcon.h"
#include "client/skills/tree/SkillTreeLine2.h"

namespace game {

// All that a class can learn, with lines from each skill to those that need it. There is a template for each
// class: "SkillTreePanel_" and its name.
class SkillTreePanelWidget : public WidgetBase {
public:
    std::vector<Ref<SkillTreeIcon>> icons; // from the template; those that it hides are left out
    Ref<SkillTreeIcon> selected;
    std::function<void(SkillTreeIcon* icon)> onSelectedCallback;
    std::vector<Ref<SkillTreeLine2>> lines2;

    // Makes the icons: called once, with what flashes on them. See LevelEffects.
    void Init(const RaceType& race, const SceneObject* levelUpEffect, const SceneObject* resetEffect);

    SkillTreeIcon* findIcon(int32_t skillType) const; // or none
    // The first active skill that can be raised now, or none.
    SkillTreeIcon* FindSelectableIcon() const;
    void onSelected(SkillTreeIcon* icon);

    void DoInvalidate() override;
    COMPONENT

private:
    void setIcon(SkillTreeIcon& icon, const SceneObject* levelUpEffect, const SceneObject* resetEffect);
    void CreateLines(const RaceType& race);

    RaceType race_;
};

} // namespace game
