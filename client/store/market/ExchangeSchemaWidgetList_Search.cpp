/*
 * Runs a market search and shows its offers page by page. A new search stores its criteria in
 * fields first, then empties the list and asks for the first page. DoGetDatas builds the request
 * from those fields, so later pages follow the same criteria. A tapped offer opens the detail
 * panel, whose answer removes the row.
 */
#include "client/store/market/ExchangeSchemaWidgetList_Search.h"

#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "messages/exchange/ExchangeSearch.h"

namespace game {

using NetMsg::Exchange_Search;

AUTHORED(ExchangeSchemaWidgetList_Search, ExchangeSchemaWidgetList, Btn_Refresh, detail)

void ExchangeSchemaWidgetList_Search::onCreate() {
    ExchangeSchemaWidgetList::onCreate();
    onClick(Btn_Refresh, [this] { OnRefresh(); });
}

void ExchangeSchemaWidgetList_Search::SearchByClass(int32_t searchClass, const SearchOption& option) {
    // The other criterion is cleared, so that one left from an earlier search by item can't narrow
    // this one.
    itemType_ = ItemType::None;
    searchClass_ = searchClass;
    option_ = option;
    search();
}

void ExchangeSchemaWidgetList_Search::SearchByItemType(ItemType itemType, const SearchOption& option) {
    itemType_ = itemType;
    searchClass_ = 0;
    option_ = option;
    search();
}

void ExchangeSchemaWidgetList_Search::search() {
    Clear();
    OnRefresh();
    detail->Close();
}

void ExchangeSchemaWidgetList_Search::OnRefresh() {
    grid->setPos(0);
    GetFirstPage();
}

void ExchangeSchemaWidgetList_Search::DoGetDatas(int32_t page) {
    Exchange_Search request;
    request.page = page;
    request.itemType = itemType_;
    request.searchClass = searchClass_;
    request.raceType = option_.raceType;
    std::tie(request.gradeMin, request.gradeMax) = option_.grade;
    std::tie(request.strengthenMin, request.strengthenMax) = option_.strengthen;
    std::tie(request.tierMin, request.tierMax) = option_.tier;
    request.orderType = option_.orderType;
    // A page with at least one offer is taken as a sign that another may follow; an empty one ends
    // the list.
    fetch(
        this, request,
        [this](const Exchange_Search::Result& reply) { receive(reply.list, !reply.list.empty()); },
        [this](const ReqError&) { fail(); });
}

void ExchangeSchemaWidgetList_Search::OnSelected(const Row& offer) {
    if (offer->teamId == Session::teamId()) return Toast::ShowMsg(Toast::Key("exchange.notselfbuy"));
    detail->Set(offer, [this](const Row& bought, bool isSure) {
        removeSchema(bought->Id);
        // Without isSure the removal alone isn't relied on, and the list is loaded again.
        if (!isSure) GetFirstPage();
    });
    if (Modal* const modal = Modal::instance()) modal->Show(*detail->object(), object(), {}, true);
}

} // namespace game
