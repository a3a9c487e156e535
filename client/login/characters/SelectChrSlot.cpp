/*
 * Draws one place in the character list. Set stores the index, the team record and the selection
 * flag, then calls DoInvalidate, which picks one of three looks: a character, a free place or a
 * place beyond the limit. The details are filled in for a character alone. A click goes to
 * OnClicked with the slot itself, so the owner of the list decides what it means.
 */
#include "client/login/characters/SelectChrSlot.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrData.h"
#include "data/parameters/GameParameters.h"
#include "records/team/SimpleTeamInfo.h"

namespace game {

AUTHORED(SelectChrSlot, WidgetBase, optional(chr), optional(empty), optional(update), optional(selected),
         optional(portrait), optional(classtype), optional(tmp_race), optional(tmp_lv), optional(tmp_chrname),
         optional(deletetime), icon_type)

void SelectChrSlot::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] {
        if (OnClicked) OnClicked(*this);
    });
}

// The index counts from zero: with a maxTeamCount of 6, places 0 to 5 are open and 6 is not.
bool SelectChrSlot::isOpen(int32_t idx) {
    return idx < Data::LoadedTable<GameParameters>().maxTeamCount;
}

void SelectChrSlot::Set(int32_t newIdx, std::shared_ptr<SimpleTeamInfo> newTeamInfo, bool select) {
    idx = newIdx;
    teamInfo = std::move(newTeamInfo);
    isSelected = select;
    DoInvalidate();
}

void SelectChrSlot::DoInvalidate() {
    EngineHelper::setActive(empty, !teamInfo && isOpen(idx));
    EngineHelper::setActive(update, !teamInfo && !isOpen(idx));
    EngineHelper::setActive(chr, teamInfo != nullptr);
    EngineHelper::setActive(selected, teamInfo && isSelected);
    if (!teamInfo) return;
    if (portrait) portrait->SetFullWithIconType(teamInfo->race, icon_type);
    const ChrData* const row = Data::GetChrData(teamInfo->race);
    if (classtype && row) classtype->Set(row->classType);
    GUIHelper::setText(tmp_race, MonsterDescTool::BuildName(teamInfo->race));
    GUIHelper::setLevel(tmp_lv, teamInfo->level);
    GUIHelper::setText(tmp_chrname, teamInfo->teamName);
    // Zero means that no deletion is pending, and hides the label. Otherwise the end is deletion
    // time plus wait: 1000 and 600 give 1600.
    const uint32_t deleted = teamInfo->deletedTime;
    if (!EngineHelper::setActive(deletetime, deleted != 0)) return;
    const uint32_t wait = Data::LoadedTable<GameParameters>().chrDeleteWaitTime;
    UITimeUpdater::SetRemainTime(deletetime, deleted + wait, true, false);
}

} // namespace game
