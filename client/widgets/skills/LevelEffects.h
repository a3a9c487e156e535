#pragma once

#include "engine/scene/Particles.h"

namespace game {

// What flashes on an icon when its level has risen, or when all was forgotten. The icon is drawn first:
//
//     effects_.change(shownLevel, level);
//     ...
//     effects_.play();
class LevelEffects {
public:
    Ref<Particles> fx_ui_skill_lvup, fx_ui_skill_reset; // none before make
    bool isSkillLevelUp = false, isSkillReset = false;  // they wait

    // Copies of the samples, which may be none, that lie above the icon. Once: later calls do nothing.
    void make(const SceneObject* levelUp, const SceneObject* reset, SceneObject& icon);
    void change(int32_t before, int32_t now);
    void play() {
        if (isSkillLevelUp) PlayEffectSkillLevelUp();
        if (isSkillReset) PlayEffectSkillReset();
    }
    void PlayEffectSkillLevelUp();
    void PlayEffectSkillReset();

    static void playAnew(Particles* effect); // which may be none
};

} // namespace game
