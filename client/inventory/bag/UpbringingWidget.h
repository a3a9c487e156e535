#pragma once

#include <memory>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class JobData;
class TeamInfo;
class TeamTable;

// The jobs of a character, with how far it is in each.
class UpbringingWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;

    // Any character, not only the player's own. It shows at once.
    void Set(std::shared_ptr<const TeamInfo> teamInfo);
    void Show(bool show) override; // from the first job on
    void DoInvalidate() override { grid->Refresh(true); }

    int32_t count() const override; // no jobs without a character
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override { grid->SetData(this, false); }
    COMPONENT

private:
    std::shared_ptr<const TeamInfo> teamInfo_;
};

class UpbringingElement : public WidgetBase {
public:
    Ref<Image> icon;
    Ref<Label> nameText, levelText;
    Ref<Label> expText; // within the level; "MAX / MAX" at the last one
    Ref<Slider> slider;

    void Set(const JobData& job, const TeamTable& team);
    COMPONENT
};

} // namespace game
