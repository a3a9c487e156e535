#include "client/store/market/ExchangeSchemaWidgetList.h"

#include <algorithm>
#include <utility>

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(ExchangeSchemaWidgetList, WidgetBase, scroll, rows<ExchangeSchemaWidget>(grid), refreshing)

void ExchangeSchemaWidgetList::onCreate() {
    scroll->scrolled.add([self = Ref(this)](Vector2 position) {
        if (self) self->OnListScrollChanged(position);
    });
}

// --- From the server ---

void ExchangeSchemaWidgetList::GetFirstPage() {
    GetDatas(0);
}

// What is gone from the list has moved the others up, over the border between two pages.
void ExchangeSchemaWidgetList::GetNextPage() {
    if (hasMore_ && !isRefreshing_) GetDatas(hasMoved_ ? std::max(0, page_ - 1) : page_);
}

void ExchangeSchemaWidgetList::GetDatas(int32_t page) {
    page_ = page;
    hasMoved_ = false;
    isRefreshing_ = true;
    Invalidate();
    DoGetDatas(page);
}

// Adds a page of offers. Others may have sold and offered things since the first pages, so some come twice.
void ExchangeSchemaWidgetList::receive(const List<Row>& rows, bool hasMore) {
    if (page_ == 0) {
        exchanges_.clear();
        shortList_ = {};
    }
    for (const Row& row : rows) {
        if (row && std::ranges::find(exchanges_, row->Id, &ExchangeSchema::Id) == exchanges_.end())
            exchanges_.push_back(row);
    }
    ++page_;
    hasMore_ = hasMore;
    isRefreshing_ = false;
    Invalidate();
    if (onReceived) onReceived();
}

void ExchangeSchemaWidgetList::fail() {
    isRefreshing_ = false;
    hasMore_ = true;
    shortList_.refused(exchanges_.size());
    Invalidate();
}

// Whoever comes to its end, by the wheel or by letting go of it there, wants more. He asks once for each
// time.
void ExchangeSchemaWidgetList::OnListScrollChanged(Vector2 position) {
    const bool wasAtEnd = std::exchange(isAtEnd_, position.y <= 0 && !scroll->dragging());
    if (isAtEnd_ && !wasAtEnd) GetNextPage();
}

// --- What is in it ---

void ExchangeSchemaWidgetList::Clear() {
    exchanges_.clear();
    Invalidate();
}

void ExchangeSchemaWidgetList::removeSchema(uint64_t exchangeUid) {
    if (std::erase_if(exchanges_, [&](const Row& row) { return row->Id == exchangeUid; }) > 0)
        hasMoved_ = true;
    Invalidate();
}

std::vector<ExchangeSchemaWidgetList::Row> ExchangeSchemaWidgetList::GetListToClean() const {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::vector<Row> waiting;
    std::ranges::copy_if(exchanges_, std::back_inserter(waiting), [&](const Row& row) {
        const auto state = static_cast<ExchangeState>(row->state);
        const bool isOver = state == ExchangeState::SOLD_OUT || state == ExchangeState::CANCEL;
        return row->teamId == Session::teamId() && (isOver || row->saleEndTime <= now);
    });
    return waiting;
}

// --- What is seen ---

void ExchangeSchemaWidgetList::Show(bool show) {
    if (show) {
        exchanges_.clear();
        grid->SetData(this, false);
    }
    WidgetBase::Show(show);
}

void ExchangeSchemaWidgetList::DoInvalidate() {
    refreshing->setActive(isRefreshing_);
    EngineHelper::setActive(grid, !isRefreshing_);
    if (isRefreshing_) {
        EngineHelper::setActive(grid->nothing, false);
    } else if (grid->HasData()) {
        grid->Refresh(true);
    }
}

// Pages may be short for the screen, also for one that has just been turned.
void ExchangeSchemaWidgetList::onFrame() {
    WidgetBase::onFrame();
    if (isRefreshing_ || !grid->HasData()) return;
    if (shortList_.lacksMore(*scroll, exchanges_.size())) GetNextPage();
}

void ExchangeSchemaWidgetList::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const row = obj.get<ExchangeSchemaWidget>();
    row->callback = [this](const Row& offer) { OnSelected(offer); };
    row->Set(exchanges_[idx]);
}

} // namespace game
