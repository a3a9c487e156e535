#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "client/store/market/ExchangeSchemaWidget.h"
#include "client/ui/lists/ShortList.h"

namespace game {

// Offers of the market, which come from the server page by page. While the player waits for some he may
// already ask for others: what was asked last counts.
class ExchangeSchemaWidgetList : public WidgetBase, public SmartGrid::IDataProvider {
public:
    using Row = std::shared_ptr<ExchangeSchema>;

    Ref<ScrollView> scroll;
    Ref<SmartGrid> grid;
    Ref<SceneObject> refreshing;      // shown while he waits for a page
    std::function<void()> onReceived; // a page has come; may be absent

    const std::vector<Row>& exchanges() const { return exchanges_; }
    bool isRefreshing() const { return isRefreshing_; }

    void GetFirstPage(); // takes the place of what is there as soon as it comes
    void GetNextPage();  // unless one is on its way, or there are no more
    void Clear();
    void removeSchema(uint64_t exchangeUid);

    // The player's own ones that wait for him: sold, cancelled or out of time.
    std::vector<Row> GetListToClean() const;

    void Show(bool show) override; // it begins empty
    void DoInvalidate() override;
    void onFrame() override;
    int32_t count() const override { return static_cast<int32_t>(exchanges_.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void onCreate() override;
    COMPONENT

protected:
    // Asks the server for a page, and calls one of the next two.
    virtual void DoGetDatas(int32_t /*page*/) {}
    void receive(const List<Row>& rows, bool hasMore);
    void fail(); // it may be asked for again

    virtual void OnSelected(const Row& /*offer*/) {}

private:
    void GetDatas(int32_t page);
    void OnListScrollChanged(Vector2 position);

    std::vector<Row> exchanges_;
    int32_t page_ = 0; // the next one to ask for
    bool hasMore_ = false;
    bool isRefreshing_ = false;
    bool isAtEnd_ = false;  // the player has scrolled there
    bool hasMoved_ = false; // offers have gone since the last page
    ShortList shortList_;
};

} // namespace game
