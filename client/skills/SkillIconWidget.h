#pragma once

#include <functional>

#include "engine/ui/Graphic.h"

namespace game {

class SkillData;

// The icon of a skill.
class SkillIconWidget : public Component {
public:
    Ref<Image> icon;
    std::function<void(const SkillData& skill)> callback; // it was tapped; may be absent

    void Set(const SkillData* newSkill); // null hides the icon
    const SkillData* skillData() const { return skill_; }

    void onCreate() override;
    COMPONENT

private:
    const SkillData* skill_ = nullptr;
};

} // namespace game
