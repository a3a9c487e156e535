#pragma once

#include "client/ui/display/Progress.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"

namespace game {

class JobData;
class TeamInfo;

// The jobs in which the character gathers and crafts. The window around it is drawn anew when the player
// selects one.
class JobListWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;

    const JobData* selected() const { return selected_; } // null for none
    void selectJob(const JobData* job);

    void Show(bool show) override; // with the first job selected
    void DoInvalidate() override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    COMPONENT

private:
    const JobData* selected_ = nullptr;
};

// A job in the list of JobListWidget.
class JobListItem : public WidgetBase {
public:
    Ref<Label> tmp_name, tmp_desc, tmp_lv;
    Ref<Image> icon;
    Ref<Progress> levelGauge; // of all levels that there are
    Ref<SceneObject> selected, upgradable;

    void Set(const std::shared_ptr<TeamInfo>& teamInfo, const JobData& job, bool isSelected); // needs a team
    int32_t Level() const;
    // Jobs grow by work alone.
    static bool isUpgradable(const TeamInfo&, const JobData&) { return false; }
    static bool hasUpgradable() { return false; }

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::shared_ptr<TeamInfo> teamInfo_;
    const JobData* jobData_ = nullptr;
};

} // namespace game
