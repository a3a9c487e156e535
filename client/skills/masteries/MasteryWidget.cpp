/*
 * Lists the masteries of the player's class, keeps one of them chosen and tells which can be
 * raised with the points at hand. Set fetches the list and has to run before the lookups, which
 * search it and its rows; DoInvalidate reads the levels anew for each row. The mark on a row, the
 * notifier and the lookups for the tutorial share isUpgradable, so they agree on what can be
 * raised.
 */
#include "client/skills/masteries/MasteryWidget.h"

#include <algorithm>

#include "client/news/NotifierManager.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/abilities/MasteryTable.h"
#include "data/parameters/SettingsTable.h"

namespace game {

AUTHORED(MasteryElement, WidgetBase, icon, tmp_txt, tmp_lv, selected, optional(news),
         optional(obj_fx_ui_skill_lvup), optional(obj_fx_ui_skill_reset))
AUTHORED(MasteryWidget, WidgetBase, rows<MasteryElement>(grid))

// --- One ---

void MasteryElement::Set(const MasteryData& mastery, int32_t level) {
    // Has to come before skillLevel_ is overwritten, as it needs both the old level and the new
    // one.
    effects_.change(skillLevel_, level);
    data_ = &mastery;
    skillLevel_ = level;
    GUIHelper::setSprite(icon, mastery.icon);
    tmp_txt->setText(MonsterDescTool::BuildMasteryName(mastery.masteryType));
    tmp_lv->setText(format("{0}/{1}", level, mastery.getMaxLevel()));
    EngineHelper::setActive(news, MasteryWidget::isUpgradable(mine(), mastery));
    effects_.make(obj_fx_ui_skill_lvup, obj_fx_ui_skill_reset, *icon->object());
    effects_.play();
}

// --- All ---

void MasteryWidget::Set() {
    const auto* const all = Data::LoadedTable<MasteryTable>().GetMasteries(mine().raceType());
    datas_ = all ? *all : std::vector<const MasteryData*>();
    // A choice that is still in the list stays. Otherwise the first mastery is taken, or null if
    // the list is empty.
    if (std::ranges::count(datas_, selected_) == 0) selected_ = datas_.empty() ? nullptr : datas_.front();
    DoInvalidate();
}

void MasteryWidget::select(const MasteryData* mastery) {
    selected_ = mastery;
    DoInvalidate();
    // Called after the choice is stored and drawn, so a listener that asks selected() gets the new
    // one.
    if (onSelected) onSelected();
}

void MasteryWidget::Show(bool show) {
    WidgetBase::Show(show);
    // The list starts from its beginning each time it is shown, but not when it is merely redrawn.
    if (show) grid->setPos(0);
}

void MasteryWidget::DoInvalidate() {
    grid->SetData<MasteryElement>(datas_, [this](const MasteryData* mastery, MasteryElement& row) {
        row.Set(*mastery, mine().skillInfo.GetMasteryLevel(mastery->masteryType));
        row.selected->setActive(mastery == selected_);
        onClick(&row, [this, mastery] { select(mastery); });
    });
}

// --- What can be raised ---

bool MasteryWidget::isMaxLevel(const TeamInfo& team, const MasteryData& mastery) {
    return team.skillInfo.GetMasteryLevel(mastery.masteryType) >= mastery.getMaxLevel();
}
bool MasteryWidget::isUpgradable(const TeamInfo& team, const MasteryData& mastery) {
    const int32_t level = team.skillInfo.GetMasteryLevel(mastery.masteryType);
    // The price is looked up by the present level: at level 2 of 5, if getReqMastery(2) is 3, then
    // 3 points are enough and 2 are not. The maximum is tested first, so no price is asked for
    // beyond the last level.
    return !isMaxLevel(team, mastery) &&
           team.getMasteryPoint() >= Data::LoadedTable<SettingsTable>().getReqMastery(level);
}
bool MasteryWidget::hasUpgradable(const TeamInfo& team, const std::vector<const MasteryData*>* masteries) {
    // A null list, as for a class without masteries, counts as nothing to raise.
    return masteries && std::ranges::any_of(*masteries, [&](const MasteryData* mastery) {
               return isUpgradable(team, *mastery);
           });
}

// Reads the table and the team rather than a widget, so its answer does not depend on the window
// being open.
static const Notifier MasteryNotifier(NotifyType::Mastery, [](const TeamInfo& team) {
    return MasteryWidget::hasUpgradable(team,
                                        Data::LoadedTable<MasteryTable>().GetMasteries(team.raceType()));
});

const MasteryData* MasteryWidget::GetUpgradeableData() const {
    const auto found =
        std::ranges::find_if(datas_, [](const MasteryData* each) { return isUpgradable(mine(), *each); });
    return found == datas_.end() ? nullptr : *found;
}
MasteryElement* MasteryWidget::GetSelectableElement() const {
    const MasteryData* const wanted = GetUpgradeableData();
    // Rows are matched by pointer, since they and datas_ refer to the same mastery objects.
    // Testing wanted for null keeps a row without data from matching when nothing can be raised.
    for (const SceneObject* const each : grid->Objs()) {
        auto* const element = each->get<MasteryElement>();
        if (wanted && element && element->masteryData() == wanted) return element;
    }
    return nullptr;
}

} // namespace game
