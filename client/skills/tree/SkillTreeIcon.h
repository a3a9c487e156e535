#pragma once

#include <functional>

#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/skills/LevelEffects.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "core/values/RaceType.h"
#include "data/skills/SkillUpgradeCheckFlag.h"

namespace game {

// A skill at its place in the tree: how far the player's character has learned it, and whether it can.
class SkillTreeIcon : public WidgetBase {
public:
    // --- From the template ---
    int32_t skillType = 0;
    Ref<SkillIconWidget> icon;
    Ref<SceneObject> selected; // the player has chosen it
    Ref<SceneObject> equiped;  // it is in a slot of the preset that the window shows
    Ref<Image> border;
    Ref<SceneObject> news; // it can be raised now; may be absent

    using OnSelected = std::function<void(SkillTreeIcon& icon)>;
    // Draws it. The samples of the effects may be none; they are copied once.
    void Set(const RaceType& race, int32_t level, OnSelected onSelected,
             const SceneObject* levelUpEffect = nullptr, const SceneObject* resetEffect = nullptr);
    void SetSelected(bool on) { selected->setActive(on); }

    const SkillData* skillData() const { return skillData_; } // at its level; null when the race lacks it
    int32_t skillLevel() const { return skillLevel_; }
    // Whether none of these checks forbids the next level.
    bool canLevelUp(SkillUpgradeCheckFlag flags) const;
    bool isUnlocked() const; // the points aside

    struct LevelColors {
        Color text, background;
    };
    static const LevelColors& getLevelColors(bool unlocked, int32_t level, int32_t maxLevel);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const SkillData* skillData_ = nullptr;
    int32_t skillLevel_ = 0;
    OnSelected onSelectedCallback_;
    LevelEffects effects_;
};

} // namespace game
