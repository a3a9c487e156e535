#pragma once

#include <functional>
#include <map>
#include <vector>

#include "client/collections/sets/CollectionPeriodFilterElement.h"
#include "client/ui/drag/TestClick.h"
#include "client/ui/windows/Parts.h"

namespace game {

class CollectionData;

// The collections of one kind, those first to which the character can give something now. One of them is
// selected, as long as there is any.
class CollectionListWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using Callback = std::function<void(const CollectionData&)>;
    using FilterType = CollectionPeriodFilterElement::FilterType;

    Ref<SmartGrid> grid;           // CollectionListItem
    Ref<TabMenu> includeCompleted; // a choice that is kept on the device
    Ref<Button> btnPeriodFilter, btnPeriodFilterExit;
    Ref<SceneObject> objPeriodFilter; // has the CollectionPeriodFilterElements
    Ref<SceneObject> nothing;         // shown in place of an empty list

    const CollectionData* selected() const { return selected_; } // or none

    // The callback hears of what the player selects.
    void Set(CollectionType type, Callback callback);
    void UpdateFiltered();
    // Those that last some time have a panel of switches, all others one switch.
    void SetPeriodFilter(CollectionType tabType);

    int32_t count() const override { return static_cast<int32_t>(filtered_.size()); }
    void Set(int32_t idx, SceneObject& cell, bool force) override;
    const CollectionData& at(int32_t idx) const { return *filtered_.at(static_cast<std::size_t>(idx)).data; }

    void onCreate() override;
    COMPONENT

private:
    struct Entry {
        int32_t sortOrder;
        const CollectionData* data;
        bool hasNews; // see CollectionListItem
    };

    std::vector<Entry> findWanted() const; // by the filters, in no order
    void ToggleIncludeCompleted();
    void OnClicked(const CollectionData& data);
    void PeriodFilterInit();
    void PeriodFilterUpdate(CollectionPeriodFilterElement& changed);
    bool ActivePeriodFilter(CollectionType type) const;
    bool isOn(FilterType type) const;
    void turn(FilterType type, bool on);
    std::vector<bool> kindStates() const; // of the switches for kinds

    CollectionType type_{};
    std::vector<Entry> filtered_; // as they are shown
    const CollectionData* selected_ = nullptr;
    Callback callback_;
    std::map<FilterType, Ref<CollectionPeriodFilterElement>> periodFilters_; // those that are offered
    TestClick click_{3, 1};
};

} // namespace game
