/*
 * Lists the jobs of the job table with a team's level and experience in each. The widget is the
 * grid's data provider: the grid asks count for the number of rows and has each filled through Set
 * with an index. Until a team is given the count is 0, which keeps the row filler from reading a
 * null teamInfo_.
 */
#include "client/inventory/bag/UpbringingWidget.h"

#include "client/texts/MonsterDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/JobTable.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Authored.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(UpbringingWidget, WidgetBase, rows<UpbringingElement>(grid))
AUTHORED(UpbringingElement, WidgetBase, icon, nameText, levelText, expText, slider)

void UpbringingWidget::Set(std::shared_ptr<const TeamInfo> teamInfo) {
    teamInfo_ = std::move(teamInfo);
    DoInvalidate();
}

void UpbringingWidget::Show(bool show) {
    WidgetBase::Show(show);
    if (isActive()) grid->setPos(0);
}

int32_t UpbringingWidget::count() const {
    return teamInfo_ ? static_cast<int32_t>(Data::LoadedTable<JobTable>().list.size()) : 0;
}

void UpbringingWidget::Set(int32_t idx, SceneObject& obj, bool) {
    obj.need<UpbringingElement>().Set(Data::LoadedTable<JobTable>().getAt(idx), teamInfo_->team);
}

void UpbringingElement::Set(const JobData& job, const TeamTable& team) {
    constexpr const char* curve = "job";
    const auto& levels = Data::LoadedTable<LevelTable>();
    const int32_t level = team.GetJobLevel(job.type);
    GUIHelper::setSprite(icon, job.icon);
    nameText->setText(MonsterDescTool::BuildJobName(job.type));
    GUIHelper::setLevel(levelText, level);
    // The last level returns early, so no progress towards a further level is calculated or
    // divided.
    if (level >= levels.GetMaxLevel(curve)) {
        expText->setText("MAX / MAX");
        GUIHelper::setValue(slider, 1);
        return;
    }
    int64_t current = 0, required = 0;
    levels.calcCurExp(curve, team.GetJobExp(job.type), GradeType::None, current, required);
    expText->setText(format("{0} / {1}", current, required));
    // The casts keep the fraction: 30 of 120 gives 0.25, where whole numbers would give 0.
    GUIHelper::setValue(slider, static_cast<float>(current) / static_cast<float>(required));
}

} // namespace game
