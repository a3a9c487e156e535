/*
 * Shows one job at the level that the character has in it. Set keeps the job and asks for a
 * redraw, and DoInvalidate fills the labels from the team and the price tables.
 */
#include "client/skills/jobs/JobDescWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/JobTable.h"
#include "data/parameters/SettingsTable.h"

namespace game {

AUTHORED(JobDescWidget, WidgetBase, icon, tmp_name, tmp_desc, tmp_level, tmp_priceCoin, tmp_pricePoint,
         optional(levelGauge), Btn_LevelUp)

void JobDescWidget::onCreate() {
    onClick(
        Btn_LevelUp, [] {}, "skill_up");
}

void JobDescWidget::Set(const JobData* job) {
    // Only the pointer is kept, so the job data has to outlive the widget's use of it.
    data_ = job;
    Invalidate();
}

void JobDescWidget::DoInvalidate() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a job or a team the parts keep what they showed before.
    if (!data_ || !team) return;
    const int32_t level = team->team.GetJobLevel(data_->type);
    const auto& prices = Data::LoadedTable<SettingsTable>();
    GUIHelper::setSprite(icon, data_->icon);
    GUIHelper::setText(tmp_name, MonsterDescTool::BuildJobName(data_->type));
    GUIHelper::setText(tmp_desc, MonsterDescTool::BuildJobDesc(data_->type));
    // Both prices are looked up with the present level, not with the one after it.
    GUIHelper::setInt(tmp_pricePoint, prices.getReqJob(data_->reqPointType.get(), level), true);
    GUIHelper::setInt(tmp_priceCoin, prices.getReqJobGold(data_->reqPointType.get(), level), true);
    GUIHelper::setFormat(tmp_level, level);
}

} // namespace game
