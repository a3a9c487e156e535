#pragma once

#include <functional>

#include "client/ui/windows/Parts.h"
#include "client/widgets/skills/SkillIconWidget.h"

namespace game {

enum class SkillUpgradeCheckFlag : int32_t;

// What a skill does at a level, what the next one takes, and the button for it. Those that only tell of the
// next level, and those of passive skills, leave parts out.
class SkillDescWidget : public WidgetWindow {
public:
    Ref<Label> tmp_name;
    Ref<SkillIconWidget> icon;
    Ref<Label> tmp_desc, tmp_type;
    Ref<Label> tmp_level; // with a LabelLocalFormat
    Ref<Label> tmp_mp, tmp_cooltime;
    Ref<Label> tmp_levelRestrict;   // the hero's level that it takes, while he lacks it
    Ref<Label> tmp_precedenceSkill; // the skills that it takes, while he lacks them
    Ref<Label> tmp_priceCoin, tmp_pricePoint;
    Ref<Button> Btn_LevelUp, Btn_ShowNextLevel;
    Ref<TabMenu> toggle_auto;   // the hero uses it by himself
    Ref<SceneObject> LevelLock; // in place of Btn_LevelUp while his level is too low

    using LevelUpCallback = std::function<void(const SkillData& skill, int32_t level)>;
    // Level 0 tells what it will do at first. Closes itself for a level that the skill does not have.
    void Set(const SkillData& skill, int32_t level, LevelUpCallback levelUpCallback);
    void OnLevelUp();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showText(SkillUpgradeCheckFlag lacking);
    void showPrice(SkillUpgradeCheckFlag lacking);
    void showAutoUse();
    static void onLevelLock();
    void onToggleAutouse();
    void OnShowNextLevel();

    const SkillData* skill_ = nullptr; // at its level; null before
    int32_t skillLv_ = 0;
    LevelUpCallback levelUpCallback_;
};

} // namespace game
