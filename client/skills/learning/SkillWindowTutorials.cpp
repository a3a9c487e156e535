// How the window of skills teaches beginners to spend their first points.
#include <algorithm>

#include "client/hud/tutorials/TutorialMgr.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Rect.h"

namespace game {

using enum TutorialInfoType;

// The number of one kind of points, above the window; none while it is not shown.
static Rect* pointsOf(InfoBarItem::ValueType type) {
    // An entry of the bar's items may be null, so the search tests each one before it reads its
    // type.
    const auto* const bar = Scenes::find<InfoBar>();
    if (!bar) return nullptr;
    const auto found = std::ranges::find_if(
        bar->items, [=](const InfoBarItem* item) { return item && item->valueType == type; });
    return found == bar->items.end() ? nullptr : &Rect::of(*(*found)->object());
}

// Unless curDoneTutorialType is Info_E_Skill, this only shows Info_14 and leaves. Otherwise it
// forces Info_E_Skill_1 and turns to the skill tab, since its steps work on the tree and on
// skillDesc_active.
void SkillWindow::offerTutorials() {
    if (TutorialMgr::curDoneTutorialType != Info_E_Skill) return TutorialMgr::ShowTutorial(object(), Info_14);
    TutorialMgr::ForceShowTutorial(object(), Info_E_Skill_1);
    selectTab(Tab_Skill);
    const auto act = [this](int32_t step, void (*action)(SkillWindow&)) {
        // TutorialMgr holds the action and runs it later, so the action tests its Ref to the
        // window before using it.
        TutorialMgr::registerLinkAction(Info_E_Skill_1, step, [self = Ref(this), action] {
            if (self) action(*self);
        });
    };
    // The icon is looked up when the step runs, not when it is registered. If no icon can be
    // selected, the step does nothing.
    act(1, [](SkillWindow& window) {
        if (SkillTreeIcon* const icon = window.Panel()->FindSelectableIcon())
            window.Panel()->onSelected(icon);
    });
    act(2, [](SkillWindow& window) { window.skillDesc_active->OnLevelUp(); });
    act(3, [](SkillWindow& window) { window.selectTab(window.Tab_Mastery); });

    // Without a selectable icon this gives the window's own rectangle, so the step still has a
    // place. Null is left for a window that is gone.
    const auto firstSkill = [self = Ref(this)]() -> Rect* {
        if (!self) return nullptr;
        const SkillTreeIcon* const icon = self->Panel()->FindSelectableIcon();
        return &Rect::of(icon ? *icon->icon->object() : *self->object());
    };
    // Places and actions are registered under separate numbers: places 1 and 2 are the point
    // counters and 3 and 4 the first skill, while action 1 already selects that skill.
    TutorialMgr::registerDynamicTransform(Info_E_Skill_1, 1,
                                          [] { return pointsOf(InfoBarItem::ValueType::SkillPoint); });
    TutorialMgr::registerDynamicTransform(Info_E_Skill_1, 2,
                                          [] { return pointsOf(InfoBarItem::ValueType::MasteryPoint); });
    TutorialMgr::registerDynamicTransform(Info_E_Skill_1, 3, firstSkill);
    TutorialMgr::registerDynamicTransform(Info_E_Skill_1, 4, firstSkill);
}

void SkillWindow::offerMasteryTutorial() {
    // Follows Info_E_Skill_1, and only with a mastery point left to spend.
    const bool isNext = TutorialMgr::curDoneTutorialType == Info_E_Skill_1 && mine().getMasteryPoint() > 0;
    if (!isNext) return;
    TutorialMgr::ForceShowTutorial(object(), Info_E_Skill_2);
    TutorialMgr::registerDynamicTransform(Info_E_Skill_2, 1, [self = Ref(this)]() -> Rect* {
        const MasteryElement* const element = self ? self->mastery->GetSelectableElement() : nullptr;
        return element ? &Rect::of(*element->object()) : nullptr;
    });
    TutorialMgr::registerLinkAction(Info_E_Skill_2, 1, [self = Ref(this)] {
        // Goes through select(), as a tap does, so the list is redrawn and onSelected is called.
        const MasteryData* const first = self ? self->mastery->GetUpgradeableData() : nullptr;
        if (first) self->mastery->select(first);
    });
    TutorialMgr::registerLinkAction(Info_E_Skill_2, 2, [self = Ref(this)] {
        if (self) self->masteryDesc->OnLevelUp();
    });
}

} // namespace game
