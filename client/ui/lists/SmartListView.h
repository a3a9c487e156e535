#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "client/ui/lists/SmartGrid.h"

namespace game {

// Chooses what a list view shows.
template <class T>
class ISmartListViewFilter {
public:
    std::function<void()> onFilterChanged; // for whoever changes the filter: a view does not set it
    // Absent: the source as it is.
    virtual List<T> ApplyFilter(const std::vector<T>& source) = 0;
    virtual ~ISmartListViewFilter() = default;
};

template <class T>
class SmartListViewFilterNull : public ISmartListViewFilter<T> {
public:
    List<T> ApplyFilter(const std::vector<T>&) override { return {}; }
};

// The base of a list with rows of one class and data of one type. A derived one has its AUTHORED line with
// Component as its base.
template <class TChildType, class TDataType>
class SmartListView : public Component, public SmartGrid::IDataProvider {
public:
    using ChildType = TChildType;
    using FilterType = ISmartListViewFilter<TDataType>;
    using Setter = std::function<void(TChildType& child, const TDataType& data)>;

    Ref<SmartGrid> grid; // none for that of its own object

    void SetSmartGrid(SmartGrid* newGrid) { grid = newGrid; }
    // Filters the next source.
    void SetFilter(std::shared_ptr<FilterType> filter) { filter_ = std::move(filter); }
    void SetSource(std::vector<TDataType> source, Setter setter) {
        setter_ = std::move(setter);
        List<TDataType> chosen = filter_ ? filter_->ApplyFilter(source) : List<TDataType>();
        shown_ = chosen.present() ? std::move(chosen.edit()) : std::move(source);
        if (!findGrid()) return;
        grid->template useRows<TChildType>();
        grid->Refresh(true);
    }

    int32_t count() const override { return static_cast<int32_t>(shown_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool) override {
        if (setter_) setter_(ListCells::widgetOf<TChildType>(obj), shown_[idx]);
    }
    void onCreate() override {
        if (findGrid()) grid->SetData(this, true);
    }

private:
    SmartGrid* findGrid() {
        if (!grid) grid = object()->template get<SmartGrid>();
        return grid;
    }

    std::shared_ptr<FilterType> filter_;
    std::vector<TDataType> shown_;
    Setter setter_;
};

} // namespace game
