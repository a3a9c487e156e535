/*
 * Runs the six skill slots and the tabs that choose their preset. The current preset is kept in
 * ShortcutSlotDataMgr::skillWindowPresetNumber, which the slots read too when they are changed. A
 * tab change goes through OnTabChanged, which falls back to the first tab while the second is
 * locked, and on to showPreset. init has to come before the first refresh, as it tells each slot
 * its place.
 */
#include "client/skills/slots/SkillShortcutsWidget.h"

#include <algorithm>

#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/windows/Window.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

AUTHORED(SkillShortcutsWidget, WidgetBase, several(6, skillBtnSlots), Tab_Basic, optional(Tab_Add))

void SkillShortcutsWidget::onCreate() {
    tabs_.init({Tab_Basic, Tab_Add});
    tabs_.OnTabChanged = [this](TabMenu& tab) { OnTabChanged(tab); };
}

void SkillShortcutsWidget::init() {
    // The slots take consecutive values from here on, so their order in skillBtnSlots decides
    // which one each of them shows.
    int32_t slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
    for (const auto& each : skillBtnSlots) each->init(ShortcutSlotIdx{slot++});
    tabs_.setSelected(Tab_Basic);
    // The number is shared and outlasts this widget, so it is set back to match the first tab.
    // Writing it directly leaves onPresetChanged uncalled.
    ShortcutSlotDataMgr::skillWindowPresetNumber = 0;
    refresh(false);
}

void SkillShortcutsWidget::OnTabChanged(const TabMenu& tab) {
    const auto [isOpen, reason] = ShortcutSlotDataMgr::SkillPresetUnlock();
    if (&tab != Tab_Add || isOpen) return showPreset(&tab == Tab_Add ? 1 : 0);
    tabs_.setSelected(Tab_Basic);
    showPreset(0);
    if (reason == UnlockParamType::UnderDevelop) return Toast::ShowMsg(Toast::Key("skillwindow.waitnext"));
    ContentLocks::ShowLockedMsg(ContentType::SkillSlotPanel2, reason);
}

void SkillShortcutsWidget::showPreset(int32_t preset) {
    // The exchange stores the new number and gives back the old one: going from 0 to 1 redraws,
    // tapping 1 again does nothing. It has to be stored before refresh, which reads it.
    if (preset == std::exchange(ShortcutSlotDataMgr::skillWindowPresetNumber, preset)) return;
    refresh(true);
    if (onPresetChanged) onPresetChanged();
}

void SkillShortcutsWidget::refresh(bool playEffect) {
    for (const auto& each : skillBtnSlots)
        each->refresh(ShortcutSlotDataMgr::skillWindowPresetNumber, playEffect);
    if (!Tab_Add) return;
    const bool isOpen = ShortcutSlotDataMgr::SkillPresetUnlock().first;
    for (Label* const each : Tab_Add->object()->allInTree<Label>(true)) each->object()->setActive(isOpen);
    EngineHelper::setActive(Tab_Add->object()->find("lock"), !isOpen); // it would cover the preset's number
}

// Gives the first slot in order that is open and empty, or null if there is none. Emptiness is
// that of the last refresh, so it holds for the preset drawn then.
SkillShortcutBtn* SkillShortcutsWidget::FindEmptySlot() const {
    const auto found = std::ranges::find_if(
        skillBtnSlots, [](const SkillShortcutBtn* slot) { return slot->isUnlocked() && slot->isEmpty(); });
    return found == skillBtnSlots.end() ? nullptr : found->get();
}

} // namespace game
