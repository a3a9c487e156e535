#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "client/ui/tabs/TabMenu.h"
#include "engine/ui/ScrollView.h"

namespace game {

// A bar with a tab for each piece of data, one of them selected. The tabs are its children; it copies the
// first one as often as it needs more.
//
//     tabs->init([this](const std::shared_ptr<PageTab>& tab) { showPage(tab->page); }, 0, pageTabs);
class TabMenuGroupWidget : public Component {
public:
    // The callback hears of each selection, also of one that `init` makes: of the tab at the default index
    // or, where that cannot be offered, the first one that can. It makes none when the index is -1, or when
    // what was selected is still there. The predicate says what is offered; without one that is everything.
    template <class T>
    void init(std::type_identity_t<std::function<void(const std::shared_ptr<T>&)>> callback,
              int32_t defaultTabIdx, const std::vector<std::shared_ptr<T>>& datas,
              std::type_identity_t<std::function<bool(const T&)>> isValidPredicate = {}) {
        if (dataType_ != &typeid(T)) selectedData_ = nullptr;
        dataType_ = &typeid(T);
        datas_.assign(datas.begin(), datas.end());
        callback_ = [callback = std::move(callback)](const Data& data) {
            if (callback) callback(std::static_pointer_cast<T>(data));
        };
        isValidPredicate_ = [isValid = std::move(isValidPredicate)](const ITabData& data) {
            return !isValid || isValid(static_cast<const T&>(data));
        };
        show(defaultTabIdx, T::TabType::classType());
    }
    bool IsInited() const { return dataType_; }

    // None when nothing was selected yet, or data of another class.
    template <class T>
    std::shared_ptr<T> GetSelected() const {
        return std::dynamic_pointer_cast<T>(selectedData_);
    }
    // As a click does, for one of the data itself; the bar scrolls to it. None takes the mark from all tabs,
    // but the data stays selected.
    void SetSelected(const std::shared_ptr<ITabData>& tabData);
    const std::vector<std::shared_ptr<ITabData>>& GetDatas() const { return datas_; }
    // Moves a scroll view around it to the tab.
    void setScrollPos(int32_t idx);

    void bare() override;
    COMPONENT

private:
    using Data = std::shared_ptr<ITabData>;

    void show(int32_t defaultTabIdx, const ComponentType& tabType);
    void findTabs(const ComponentType& tabType);
    void initTabs();
    int32_t find(const ITabData& data) const; // or -1
    bool isValid(int32_t idx) const;
    int32_t firstToSelect(int32_t defaultTabIdx) const; // or -1
    void select(const TabMenu& tab);
    int32_t calcViewLineCount(const ScrollView& scrollView) const;

    const std::type_info* dataType_ = nullptr;
    std::vector<Data> datas_;
    Data selectedData_;
    std::function<void(const Data&)> callback_;
    std::function<bool(const ITabData&)> isValidPredicate_;
    std::vector<Ref<TabMenu>> tabs_; // at least as many as data
};

} // namespace game
