/*
 * Lets players pick abilities in a grid and hands the choice to a derived class, which keeps it. A
 * click on an option goes through SetTempOption into `changedOptions_`; SaveChangedOptions passes
 * these on and empties them. `optionChanged_` outlasts the saving, and decides whether closing
 * asks first.
 */
#include "client/collections/parts/StatFilterWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/values/RaceType.h"

namespace game {

AUTHORED(StatFilterOptionTabMenu, TabMenu, icon, tmp_type)
AUTHORED(StatFilterWidget, WidgetBase, btn_close, optional(btn_bgclose), btn_reset, btn_saveClose,
         rows<StatFilterOptionTabMenu>(filiterGrid))

void StatFilterOptionTabMenu::Set(MonsterAbilityType type, bool selected, Action action) {
    setSelected(selected);
    MonsterDescTool::setAbilityIcon(icon, type);
    GUIHelper::setText(tmp_type, MonsterDescTool::BuildAbilityTypeName(mine().raceType(), type));
    callback = [type, action = std::move(action)](TabMenu& tab) {
        // Toggled first, so that the action hears the new state.
        Toggle(tab);
        action(type, tab.selected());
    };
}

void StatFilterWidget::onCreate() {
    onClick(btn_close, [this] { PressCloseBtn(); });
    onClick(btn_bgclose, [this] { PressCloseBtn(); });
    onClick(btn_reset, [this] { FilterReset(); });
    onClick(btn_saveClose, [this] {
        // Saved before the windows redraw, since they read the saved choice, and before Show,
        // which drops whatever is still pending.
        SaveChangedOptions();
        WindowManager::Invalidate();
        Show(false);
    });
}

void StatFilterWidget::Show(bool show) {
    // Emptied before the base class shows the panel, because a refresh would otherwise save
    // choices left from last time.
    changedOptions_.clear();
    if (show) optionChanged_ = false;
    WidgetBase::Show(show);
}

void StatFilterWidget::DoInvalidate() {
    SaveChangedOptions();
    filiterGrid->SetData<StatFilterOptionTabMenu>(
        abilities(), [this](const MonsterAbilityType type, StatFilterOptionTabMenu& option) {
            // A pending choice goes before the saved one, for a row that is filled after the
            // choice was made.
            const auto changed = changedOptions_.find(type);
            option.Set(type, changed == changedOptions_.end() ? isSaved(type) : changed->second,
                       [this](MonsterAbilityType type, bool selected) { SetTempOption(type, selected); });
        });
}

void StatFilterWidget::SetTempOption(MonsterAbilityType type, bool selected) {
    const auto known = changedOptions_.find(type);
    // Choosing the same again is no change. The first choice for an ability counts as one, even if
    // it equals what is saved.
    if (known != changedOptions_.end() && known->second == selected) return;
    changedOptions_[type] = selected;
    optionChanged_ = true;
}

void StatFilterWidget::SaveChangedOptions() {
    for (const auto& [type, selected] : changedOptions_) save(type, selected);
    changedOptions_.clear();
}

void StatFilterWidget::FilterReset() {
    optionChanged_ = true;
    // Switches each offered ability off as a pending choice; DoInvalidate then saves them and
    // redraws the options.
    for (const MonsterAbilityType type : abilities()) SetTempOption(type, false);
    DoInvalidate();
    WindowManager::Invalidate(); // the list behind it would keep the old choice
}

void StatFilterWidget::PressCloseBtn() {
    if (!optionChanged_) return Show(false);
    // The panel may be gone by the time the player answers, hence the Ref that is tested.
    MessageWindow::ShowYesNo("collection.filter.close", [self = Ref(this)](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes) self->Show(false);
    });
}

bool StatFilterWidget::Close() {
    if (isActive()) PressCloseBtn();
    // While the question is open the panel is still active, so this is false and the caller learns
    // that it hasn't closed.
    return !isActive();
}

} // namespace game
