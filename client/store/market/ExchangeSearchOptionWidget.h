#pragma once

#include <functional>
#include <utility>

#include "client/store/market/ItemFilterClass.h"
#include "client/store/market/ItemFilterGrade.h"
#include "messages/exchange/ExchangeSearch.h"

namespace game {

// Which offers of the market the player wants to see, and in what order.
class ExchangeSearchOptionWidget : public WidgetBase {
public:
    struct SearchOption {
        RaceType raceType; // none for all
        std::pair<GradeType, GradeType> grade;
        std::pair<int32_t, int32_t> strengthen, tier;
        NetMsg::ExchangeOrderType orderType = NetMsg::ExchangeOrderType::Register;
    };
    using Callback = std::function<void(const SearchOption&)>;

    Ref<ItemFilterClass> filterClass;
    Ref<ItemFilterGrade> filterGrade;
    Ref<TabMenu> tab_orderType; // on: the cheapest first, else the newest
    Ref<Button> Btn_Reset;
    Ref<Button> Btn_Apply; // searches again; may be absent, since each change does

    void Init(Callback onChanged);
    SearchOption MakeSearchOption() const;
    void OnApply();
    void OnResetSearchOption();

    void onCreate() override;
    COMPONENT

private:
    void OnSortChanged(TabMenu& tab);

    Callback callback_;
};

} // namespace game
