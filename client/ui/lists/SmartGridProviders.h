/*
 * Tells the grid how many elements there are and fills one cell per index on request. The list
 * providers own their copy of the data: DataProvider2 switches the cell on or off, finds its
 * widget and passes both to the virtual show, which DataProvider extends. FilteredDataProvider
 * keeps the full source beside the shown list and rebuilds the shown one whenever the source or
 * the filter is set. SetData and SetData2 copy a list, choose the row widget and give the grid a
 * new provider.
 */
#pragma once

#include <algorithm>

#include "client/ui/lists/IView.h"
#include "client/ui/lists/SmartGrid.h"

// The ready-made sources of SmartGrid's data.
namespace game {

class SmartGrid::NullProvider : public IDataProvider {
public:
    // It has no state, so several grids can share it.
    static const std::shared_ptr<NullProvider> instance;
    int32_t count() const override { return 0; }
    void Set(int32_t, SceneObject&, bool) override {}
};

// Shows the elements of a list, each by the WidgetType of its cell.
template <class DataType, class WidgetType>
class SmartGrid::DataProvider2 : public IDataProvider {
public:
    using InitFunc = std::function<void(const DataType& data, WidgetType& widget, bool force)>;
    // A change here does not reach the cells until the grid asks for them again.
    std::vector<DataType> datas;
    InitFunc initFunc;

    DataProvider2() = default;
    DataProvider2(std::vector<DataType> datas, InitFunc initFunc)
        : datas(std::move(datas)), initFunc(std::move(initFunc)) {}
    int32_t count() const override { return static_cast<int32_t>(datas.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override {
        // With three elements the indexes 0 to 2 are shown; -1 or 3 only switches the cell off,
        // and the list is not read.
        const bool isThere = idx >= 0 && idx < count();
        obj.setActive(isThere);
        if (isThere) show(datas[idx], ListCells::widgetOf<WidgetType>(obj), force);
    }

protected:
    virtual void show(const DataType& data, WidgetType& widget, bool force) {
        if (initFunc) initFunc(data, widget, force);
    }
};

// A widget that is an IView of the data shows it first, then the function.
template <class DataType, class WidgetType>
class SmartGrid::DataProvider : public DataProvider2<DataType, WidgetType> {
public:
    using InitFunc = std::function<void(const DataType& data, WidgetType& widget)>;

    DataProvider() = default;
    explicit DataProvider(std::vector<DataType> datas, InitFunc initFunc = {}) {
        this->datas = std::move(datas);
        // An empty function must stay empty: wrapped in the lambda below it would pass the check
        // in show and throw std::bad_function_call when called.
        if (!initFunc) return;
        this->initFunc = [initFunc = std::move(initFunc)](const DataType& data, WidgetType& widget, bool) {
            initFunc(data, widget);
        };
    }

protected:
    void show(const DataType& data, WidgetType& widget, bool force) override {
        // Decided at compile time, so a widget that is no IView of the data needs no such Set.
        if constexpr (std::is_base_of_v<IView<DataType>, WidgetType>) {
            static_cast<IView<DataType>&>(widget).Set(data, force);
        }
        DataProvider2<DataType, WidgetType>::show(data, widget, force);
    }
};

// Leaves the count and the cells to two functions, for data that is not kept in a list here.
// Unlike DataProvider2 it neither checks the index nor switches the cell on or off, so the setter
// has to do so where it matters.
class SmartGrid::DataProvider3 : public IDataProvider {
public:
    std::function<int32_t()> getCount;
    std::function<void(int32_t idx, SceneObject& obj, bool force)> setter;

    DataProvider3() = default;
    DataProvider3(decltype(getCount) getCount, decltype(setter) setter)
        : getCount(std::move(getCount)), setter(std::move(setter)) {}
    int32_t count() const override { return getCount ? getCount() : 0; }
    void Set(int32_t idx, SceneObject& obj, bool force) override {
        if (setter) setter(idx, obj, force);
    }
};

// Shows the elements of a list that pass a filter, sorted if there is an order. Refresh the grid after a
// change.
template <class DataType, class WidgetType>
class SmartGrid::FilteredDataProvider : public DataProvider2<DataType, WidgetType> {
public:
    using typename DataProvider2<DataType, WidgetType>::InitFunc;
    using Filter = std::function<bool(const DataType&)>;
    using Comparison = std::function<bool(const DataType& a, const DataType& b)>; // a comes before b

    explicit FilteredDataProvider(InitFunc initFunc) { this->initFunc = std::move(initFunc); }
    FilteredDataProvider(std::vector<DataType> datas, InitFunc initFunc)
        : FilteredDataProvider(std::move(initFunc)) {
        SetDatas(std::move(datas));
    }
    void SetFilter(Filter filter, Comparison comparison) {
        filter_ = std::move(filter);
        comparison_ = std::move(comparison);
        RefreshFiltered();
    }
    void SetDatas(std::vector<DataType> datas) {
        source_ = std::move(datas);
        RefreshFiltered();
    }
    const std::vector<DataType>& filtered() const { return this->datas; }

private:
    // Starts from the untouched source each time, so a looser filter brings elements back. A
    // source of 8, 2, 5 with a filter for more than 3 leaves 8, 5, and an ascending order makes
    // that 5, 8.
    void RefreshFiltered() {
        this->datas.clear();
        for (const DataType& each : source_) {
            if (!filter_ || filter_(each)) this->datas.push_back(each);
        }
        // Stable, so elements of equal rank keep the order of the source. The comparison must be
        // strict, that is, false for equal elements.
        if (comparison_) std::ranges::stable_sort(this->datas, comparison_);
    }

    std::vector<DataType> source_;
    Filter filter_;
    Comparison comparison_;
};

template <class WidgetType, class L>
void SmartGrid::SetData(const L& list, RowFunction<L, WidgetType> initFunc, bool refresh) {
    using DataType = internal::ElementType<L>;
    useRows<WidgetType>();
    SetData(std::make_shared<DataProvider<DataType, WidgetType>>(
                std::vector<DataType>(list.begin(), list.end()), std::move(initFunc)),
            refresh);
}

template <class WidgetType, class L>
void SmartGrid::SetData2(const L& list, RowFunction<L, WidgetType, bool> initFunc, bool refresh) {
    using DataType = internal::ElementType<L>;
    useRows<WidgetType>();
    SetData(std::make_shared<DataProvider2<DataType, WidgetType>>(
                std::vector<DataType>(list.begin(), list.end()), std::move(initFunc)),
            refresh);
}

} // namespace game
