#pragma once

#include <functional>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "client/widgets/skills/LevelEffects.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class MasteryData;
class TeamInfo;

// A mastery in the list; a tap chooses it.
class MasteryElement : public WidgetBase {
public:
    Ref<Image> icon;
    Ref<Label> tmp_txt, tmp_lv;
    Ref<SceneObject> selected;
    Ref<SceneObject> news;                                        // it can be raised now; may be absent
    Ref<SceneObject> obj_fx_ui_skill_lvup, obj_fx_ui_skill_reset; // samples, which may be absent

    void Set(const MasteryData& mastery, int32_t level);
    const MasteryData* masteryData() const { return data_; }
    COMPONENT

private:
    const MasteryData* data_ = nullptr;
    int32_t skillLevel_ = 0; // that it shows
    LevelEffects effects_;
};

// The masteries of the player's class, one of them chosen.
class MasteryWidget : public WidgetBase {
public:
    Ref<SmartGrid> grid;
    std::function<void()> onSelected; // another one was chosen; may be absent

    void Set(); // keeps the choice where it can
    void select(const MasteryData* mastery);
    const MasteryData* selected() const { return selected_; } // null for a class without masteries

    // --- What the character can raise with its points ---
    static bool isMaxLevel(const TeamInfo& team, const MasteryData& mastery);
    static bool isUpgradable(const TeamInfo& team, const MasteryData& mastery);
    static bool hasUpgradable(const TeamInfo& team, const std::vector<const MasteryData*>* masteries);
    const MasteryData* GetUpgradeableData() const; // the first one, or null
    MasteryElement* GetSelectableElement() const;  // that shows it, or none

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    std::vector<const MasteryData*> datas_;
    const MasteryData* selected_ = nullptr;
};

} // namespace game
