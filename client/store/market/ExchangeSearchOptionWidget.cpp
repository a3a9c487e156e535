/*
 * Gathers the class filter, the grade filter and the sort order into one SearchOption and hands it
 * to the callback given to Init. A change of one of them ends in OnApply. That reads all the
 * widgets anew, so their state must be up to date before it is called.
 */
#include "client/store/market/ExchangeSearchOptionWidget.h"

#include "client/ui/windows/Window.h"

namespace game {

using NetMsg::ExchangeOrderType;

AUTHORED(ExchangeSearchOptionWidget, WidgetBase, filterClass, filterGrade, tab_orderType, Btn_Reset,
         optional(Btn_Apply))

void ExchangeSearchOptionWidget::onCreate() {
    onClick(Btn_Reset, [this] { OnResetSearchOption(); });
    onClick(Btn_Apply, [this] { OnApply(); });
}

void ExchangeSearchOptionWidget::Init(Callback onChanged) {
    callback_ = std::move(onChanged);
    filterGrade->Init();
    filterClass->OnValueChanged = [this](const RaceType&) { OnApply(); };
    filterGrade->OnValueChanged = [this](const ItemFilterGrade::FilterOption&) { OnApply(); };
    tab_orderType->callback = [this](TabMenu& tab) { OnSortChanged(tab); };
}
void ExchangeSearchOptionWidget::OnSortChanged(TabMenu& tab) {
    // Toggled first, because OnApply reads the tab's state to choose the order.
    TabMenu::Toggle(tab);
    OnApply();
}

// Things without a grade are found with the lowest.
ExchangeSearchOptionWidget::SearchOption ExchangeSearchOptionWidget::MakeSearchOption() const {
    auto [grade, strengthen, tier] = filterGrade->GetValue();
    // C~A is sent as None~A, while B~A stays as it is; only this copy changes, not the filter.
    if (grade.first == GradeType::C) grade.first = GradeType::None;
    const auto order = tab_orderType->selected() ? ExchangeOrderType::Price : ExchangeOrderType::Register;
    return {filterClass->GetClassFilter(), grade, strengthen, tier, order};
}

void ExchangeSearchOptionWidget::OnApply() {
    if (callback_) callback_(MakeSearchOption());
}

void ExchangeSearchOptionWidget::OnResetSearchOption() {
    filterClass->Reset();
    filterGrade->Reset();
    // ItemFilterGrade::Reset doesn't call OnValueChanged itself, so the search is started here.
    // The sort order is kept.
    OnApply();
}

} // namespace game
