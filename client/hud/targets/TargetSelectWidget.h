#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "client/app/storage/ClientSaveData.h"
#include "client/battle/view/UnitLink.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"

namespace game {

// Those around the hero whom the player wants to see, the nearest first.
class TargetSelectWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using Option = TargetSelectOption;

    Ref<SmartGrid> grid;
    Ref<Button> Btn_Refresh, Btn_Option;
    Ref<Slider> refreshSlider; // how soon it looks around again
    float refreshRate = 5;     // seconds

    void Refresh(); // looks around now
    // The nearest of the enemies that it shows, or the one behind so many others. None for a dead hero.
    Monster* GetNearestEnemy(int32_t nearby) const;
    bool CheckFilter(Monster& monster) const; // as the options were at the last look around
    static bool CheckOption(Option option) { return ClientSaveData::GetTargetSelectOption(option); }

    int32_t count() const override { return static_cast<int32_t>(filtered_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    bool isOn(Option option) const { return options_[static_cast<std::size_t>(option)]; }
    bool isAllyToSee(const Monster& player, bool isEnemy) const;

    int64_t lastRefreshTick_ = 0;
    UnitLink hero_;
    uint64_t guildId_ = 0; // the hero's, 0 for none
    std::array<bool, 11> options_{};
    std::vector<UnitLink> filtered_; // some may be gone
};

} // namespace game
