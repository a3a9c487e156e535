#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Flashes on a skill button when auto battle begins or ceases to use the skill.
class HeroSkillBtnActivateEff : public Component {
public:
    Ref<SceneObject> eff;

    void Show(); // from its beginning

    void onCreate() override { eff->setActive(false); }
    void onDisable() override;
    COMPONENT

private:
    Routine playEff();

    Running coPlayEff_;
};

} // namespace game
