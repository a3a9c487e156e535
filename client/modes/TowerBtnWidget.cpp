/*
 * Draws a tower's button and passes clicks on to the callback. race has to be set before Set is
 * called: the name, and for a TowerInfo also the portrait, come from race and not from the
 * argument.
 */
#include "client/modes/TowerBtnWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"
#include "records/production/ProductionState.h"

namespace game {

AUTHORED(TowerBtnWidget, Component, optional(on), disable, portrait, tmp_NameTxt, tmp_Level)

void TowerBtnWidget::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}
void TowerBtnWidget::OnClick() {
    // Runs a copy, so the action may replace callback meanwhile.
    if (const auto action = callback) action(*this);
}

const ChrData* TowerBtnWidget::chrData() const {
    return Data::GetChrData(race);
}

void TowerBtnWidget::Set(const TowerInfo* const& info, bool force) {
    const ChrData* const row = info ? chrData() : nullptr;
    Set(row, force);
    // An empty tower is lit only if it was chosen, and level_ keeps its last value. An occupied
    // one is lit regardless, until select(false) dims it.
    if (!info) return SetSelected(selected_);
    SetLevel(info->level);
    SetSelected(true);
}
void TowerBtnWidget::Set(const ChrData* const& row, bool) {
    const bool hasRace = race != RaceType::None;
    // The portrait depends on the row, but name and level on race.
    portrait->object()->setActive(row);
    if (row) GUIHelper::setSprite(portrait, row->chricon());
    tmp_NameTxt->setText(hasRace ? MonsterDescTool::BuildName(race) : "");
    tmp_Level->object()->setActive(hasRace);
}

void TowerBtnWidget::SetLevel(int32_t level) {
    level_ = level;
    GUIHelper::setInt(tmp_Level, level, true);
}
void TowerBtnWidget::select(bool val) {
    selected_ = val;
    SetSelected(val);
}
void TowerBtnWidget::SetSelected(bool val) {
    if (on) on->setActive(val);
}
void TowerBtnWidget::setEnabled(bool val) {
    disable->setActive(!val);
}

} // namespace game
