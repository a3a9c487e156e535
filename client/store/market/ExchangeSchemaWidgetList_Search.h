/*
 * Declares the result list of a market search, which keeps the current criteria so that further
 * pages are requested with the same ones.
 */
#pragma once

#include <optional>

#include "client/store/market/ExchangeSchemaSellingDetailWidget.h"
#include "client/store/market/ExchangeSchemaWidgetList.h"
#include "client/store/market/ExchangeSearchOptionWidget.h"
#include "data/items/ItemType.h"

namespace game {

// What was found on the market, and the way to buy it.
class ExchangeSchemaWidgetList_Search : public ExchangeSchemaWidgetList {
public:
    using SearchOption = ExchangeSearchOptionWidget::SearchOption;

    Ref<Button> Btn_Refresh;
    Ref<ExchangeSchemaSellingDetailWidget> detail;

    void SearchByClass(int32_t searchClass, const SearchOption& option); // 0 for all
    void SearchByItemType(ItemType itemType, const SearchOption& option);
    void OnRefresh();

    void onCreate() override;
    COMPONENT

protected:
    void DoGetDatas(int32_t page) override;
    void OnSelected(const Row& offer) override;

private:
    void search();

    // At most one of these two narrows the search: SearchByClass resets the type to None, and
    // SearchByItemType resets the class to 0.
    ItemType itemType_ = ItemType::None;
    int32_t searchClass_ = 0;
    SearchOption option_;
};

} // namespace game
