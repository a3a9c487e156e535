#pragma once

#include <functional>

#include "engine/scene/Particles.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class SkillData;
class Tween;

// The icon of a skill. All but the picture may be absent.
class SkillIconWidget : public Component {
public:
    // --- From the template ---
    Ref<Image> icon;
    Ref<Label> tmp_level;
    Ref<Image> levelBg; // behind the level
    Ref<SceneObject> remove;
    Ref<SceneObject> chosen;          // a frame around the one that a text beside it is about
    Ref<Particles> fx_ui_skill_equip; // when another skill has come here
    bool receiveEvent = true;         // it takes taps, else they go to what it lies on

    std::function<void(const SkillData& skill)> callback; // it was tapped; may be absent

    // Null hides the icon. With showMaxLevel the level reads "3/10".
    void Set(const SkillData* newSkill, int32_t level = 0, bool showMaxLevel = false);
    const SkillData* skillData() const { return skill_; }

    void PlayEffectSkillEquip();
    // The effect also plays at the next Set, even if that brings the same skill.
    void PlayEffectSkillEquipReady() { isPlayEffectSkillEquipReady_ = true; }
    void shake(bool on); // until it is turned off: then it is back in its place

    void onCreate() override;
    COMPONENT

private:
    const SkillData* skill_ = nullptr;
    bool isPlayEffectSkillEquipReady_ = false;
    Ref<Tween> shaking_;
    Vector3 initLocalPos_; // before it shook
};

} // namespace game
