#pragma once

#include "client/store/market/ExchangeSchemaWidgetList_Search.h"
#include "client/store/market/ExchangeSearchItemBtnsWidget.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"

namespace game {

// What others sell: by category, or by the name of an item.
class ExchangeSearchWindow : public WidgetBase {
public:
    Ref<ExchangeSchemaWidgetList_Search> searchResults;
    Ref<TabMenuGroupWidget> tabs;
    Ref<SceneObject> subTabObj; // asks for a part of the category
    Ref<TabMenuGroupWidget> subtabs;
    Ref<ExchangeSearchItemBtnsWidget> searchItemType;
    Ref<ExchangeSearchOptionWidget> searchOption;

    void OnItemSearch(ItemType itemType);
    void GetExchangeListFromServer();

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    class TabData;
    class SubTabData;

    void OnCategorySelected(const TabData& tab);
    void selectFilter(int32_t filterId);

    int32_t selectedFilter_ = 0; // the last one; 0 for all offers
};

} // namespace game
