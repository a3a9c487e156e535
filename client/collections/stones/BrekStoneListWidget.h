#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class BrekStoneData;
enum class BrekStoneTabType : int32_t;

// The stones of a tab: those first for which the character has the material, and last those at their last
// level. One of them is selected, as long as there is any.
class BrekStoneListWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using Callback = std::function<void(const BrekStoneData&)>;

    Ref<SmartGrid> grid;           // BrekStoneListItem
    Ref<TabMenu> includeCompleted; // only those at their last level; a choice that is kept on the device
    Ref<SceneObject> nothing;      // shown in place of an empty list

    const BrekStoneData* selected() const { return selected_; } // or none

    // The callback hears of what the player selects.
    void Set(BrekStoneTabType type, Callback callback);
    void UpdateFiltered();

    int32_t count() const override { return static_cast<int32_t>(filtered_.size()); }
    void Set(int32_t idx, SceneObject& cell, bool force) override;
    const BrekStoneData& at(int32_t idx) const { return *filtered_.at(static_cast<std::size_t>(idx)); }

    void onCreate() override;
    COMPONENT

private:
    void ToggleIncludeCompleted();
    void OnClicked(const BrekStoneData& data);

    BrekStoneTabType type_{};
    std::vector<const BrekStoneData*> filtered_; // as they are shown
    const BrekStoneData* selected_ = nullptr;
    Callback callback_;
};

} // namespace game
