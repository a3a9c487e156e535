#pragma once

#include "client/battle/view/UnitLink.h"
#include "client/ui/windows/WidgetBase.h"
#include "core/assets/AssetPath.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillTargetInfo.h"
#include "engine/scene/Particles.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class HeroControlWidget;
class HeroSkillBtnActivateEff;
class Skill;
class SkillData;
class SkillIconWidget;
class SkillTarget;
class SkillTargetingEffect;

// One skill of the hero: a tap uses it, a long press tells auto battle to use it or not. Where it strikes,
// the ground lights up.
class HeroSkillBtn : public WidgetBase {
public:
    // --- From the template ---
    ShortcutSlotIdx slotUIUnlock = ShortcutSlotIdx::SkillSlotDefAttack; // in the first preset
    ResourcePath targetingEffectRes;
    Ref<SkillIconWidget> icon;
    Ref<Slider> cooltimeSlider; // how much of the wait is left
    Ref<Label> tmp_cooltimeLabel;
    Ref<SceneObject> readyObject;                          // auto battle uses it
    Ref<SceneObject> canUsableObject;                      // flashes when the wait is over
    Ref<SceneObject> iconBg, iconArc, iconCircle, iconBox; // the shape of its area, on a ground
    Ref<SceneObject> iconLock;                             // the hero's level is too low
    Ref<SceneObject> Eff_pressed;
    Ref<HeroSkillBtnActivateEff> Eff_autoActivate;
    Ref<Particles> Eff_skillPresetChange;

    void init(Monster& monster, HeroControlWidget& heroControl); // again whenever anything of it has changed

    void onTab();
    void onHold();
    bool useSkill();
    SkillTargetInfo getSkillTargetInfo() const; // where it goes, by the stick

    int32_t getSkillType() const; // -1 for none
    bool IsSkillOfThisBtn(const Skill& skill) const;
    bool isUnlock() const { return isUnlock_; }

    void onMoveStarted() { clearTargetingEff(); }
    void onBattleEnd() { clearTargetingEff(); }
    void onSkillExecuted(const Skill& skill, const SkillTarget& target);
    void onSkillCanceled(const Skill& skill);
    void clearTargetingEff();    // the ground is dark again
    void PlayEffectSkillEquip(); // the player has changed to his other preset

    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    void onDestroy() override;
    void onFrame() override;
    COMPONENT

private:
    Skill* skill() const; // of the hero as he is now
    ShortcutSlotIdx slotDataIndex() const;
    bool IsPresetMonster() const;
    bool SkillAutoEnabled() const;
    int32_t skillInSlot() const;
    void showSkill(const Skill* skill);
    void showReady();
    void refreshSlot();
    void updateCooltime(const Monster& hero, const Skill& skill);
    void SetCoolTime(int32_t seconds);
    void cooltimeEndedActivate(bool active);
    void createTargetingEff(const Skill& skill);

    UnitLink hero_;
    Ref<HeroControlWidget> heroControl_;
    int32_t skillType_ = 0; // of the skill in the slot, 0 for none
    Ref<SkillTargetingEffect> targetingEff_;
    std::shared_ptr<const SkillData> targetingEffData_; // whose area that is
    int32_t coolTime_ = -1;                             // as the label says it
    Vector3 sliderSpeed_;
    bool isCooling_ = false, isUnlock_ = false;
    bool updateCoolTimeAbleSub_ = true;
    Running canUsableEnd_;
};

} // namespace game
