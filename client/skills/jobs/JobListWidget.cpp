/*
 * Lists the jobs of the job table in a grid and keeps which one is selected. A tap on a row goes
 * through selectJob, which asks for a redraw of the list and of the window around it, so that both
 * follow the same selection. Rows get their team and job from JobListWidget::Set before they can
 * draw.
 */
#include "client/skills/jobs/JobListWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/JobTable.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(JobListWidget, WidgetBase, rows<JobListItem>(grid))
AUTHORED(JobListItem, WidgetBase, icon, tmp_name, tmp_desc, tmp_lv, levelGauge, selected, upgradable)

void JobListWidget::Show(bool show) {
    if (show) {
        // Each opening starts again at the first job and the top of the grid; an empty table
        // selects nothing.
        selected_ = count() > 0 ? &Data::LoadedTable<JobTable>().getAt(0) : nullptr;
        grid->SetData(this, true);
        grid->setPos(0);
    }
    WidgetBase::Show(show);
}
void JobListWidget::DoInvalidate() {
    if (Session::getTeamInfo()) grid->Refresh(true);
}

int32_t JobListWidget::count() const {
    return static_cast<int32_t>(Data::LoadedTable<JobTable>().GetAll().size());
}
void JobListWidget::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const row = obj.get<JobListItem>();
    const Session* const session = Session::instance();
    // A row is on only for an index in the table and with a team. With 5 jobs, 0 to 4 are shown
    // and 5 is hidden.
    obj.setActive(idx >= 0 && idx < count() && session && session->teamInfo);
    // This return also guards what follows: past it the index is valid and session is not null.
    if (!row || !obj.activeSelf()) return;
    const JobData& job = Data::LoadedTable<JobTable>().getAt(idx);
    // Jobs are compared by address, which works because the selection points into the same table.
    row->Set(session->teamInfo, job, &job == selected_);
}

void JobListWidget::selectJob(const JobData* job) {
    selected_ = job;
    Invalidate();
    if (auto* const window = getParent<WidgetWindow>()) window->Invalidate();
}

// --- One job ---

void JobListItem::onCreate() {
    onClick(object(), [this] {
        if (auto* const list = getParent<JobListWidget>()) list->selectJob(jobData_);
    });
}

void JobListItem::Set(const std::shared_ptr<TeamInfo>& teamInfo, const JobData& job, bool isSelected) {
    // The list never gets here without a team, since it leaves such rows hidden.
    if (!teamInfo) throw ArgumentException("teamInfo");
    teamInfo_ = teamInfo;
    jobData_ = &job;
    // Only Set changes this mark; DoInvalidate leaves it alone, so a new selection has to come
    // through the list.
    EngineHelper::setActive(selected, isSelected);
    DoInvalidate();
}
int32_t JobListItem::Level() const {
    // 0 until Set has given the row its team and job.
    return teamInfo_ && jobData_ ? teamInfo_->team.GetJobLevel(jobData_->type) : 0;
}

void JobListItem::DoInvalidate() {
    if (!jobData_) return;
    GUIHelper::setSprite(icon, jobData_->icon);
    GUIHelper::setText(tmp_name, MonsterDescTool::BuildJobName(jobData_->type));
    GUIHelper::setText(tmp_desc, MonsterDescTool::BuildJobDesc(jobData_->type));
    GUIHelper::setFormat(tmp_lv, Level());
    EngineHelper::setActive(upgradable, false);
    if (levelGauge) levelGauge->Set(Level(), Data::LoadedTable<GameParameters>().maxJobLevel);
}

} // namespace game
