#pragma once

#include <vector>

#include "client/skills/learning/SkillDefaultAttackAttrWidget.h"
#include "client/skills/learning/SkillDescWidget.h"
#include "client/skills/masteries/MasteryDescWidget.h"
#include "client/skills/masteries/MasteryWidget.h"
#include "client/skills/slots/SkillShortcutsWidget.h"
#include "client/skills/tree/SkillTreePanelWidget.h"

namespace game {

// Where players spend what they get for new levels: on skills, which they then put into their slots, and on
// masteries.
class SkillWindow : public WidgetWindow {
public:
    Ref<SkillShortcutsWidget> shortcut;
    // The chosen skill as it is, and with its next level.
    Ref<SkillDescWidget> skillDesc_active, skillDesc_passive, skillDesc_passivenext, skillDesc_activenext;
    Ref<MasteryWidget> mastery;
    Ref<MasteryDescWidget> masteryDesc, masteryDescNext;
    Ref<TabMenu> Tab_Skill, Tab_Mastery;
    Ref<SceneObject> panelPivot; // where the tree is
    Ref<PriceLabel> resetSkillPointPrice;
    Ref<Button> Btn_ResetSkillpoints, Btn_ChangeDefaultAttackType;
    Ref<SceneObject> obj_fx_ui_skill_lvup, obj_fx_ui_skill_reset; // samples for the tree: see LevelEffects
    Ref<SkillDefaultAttackAttrWidget> defaultAttackAttrWidget;

    SkillTreePanelWidget* Panel() const { return panel_; } // none before it was opened
    void RefreshTreePanel();                               // makes it anew, for who works on its template
    // Chooses a skill, which the next tap on a slot puts there. Null for none.
    void SelectSkill(const SkillData* skill);
    std::vector<const SkillData*> GetUpgradables() const; // what can be raised now
    void ShowNextLevel();                                 // of the chosen skill or mastery

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    void ensurePanel();
    void choose(const SkillData* skill);
    void showSkills(bool shown);
    void showSkill(const SkillData* skill);
    void showMasteries(bool shown);
    void showReset();
    void selectTab(TabMenu* tab);
    void OnSkillLevelUp(const SkillData& skill, int32_t level);
    void OnResetSkillpoints();
    void OnChangeDefaultAttackType();
    void offerTutorials();
    void offerMasteryTutorial();

    TabMenuGroup tabs_;
    RaceType raceType_; // whose tree that is
    Ref<SkillTreePanelWidget> panel_;
    bool showingNextLevel_ = false;
};

} // namespace game
