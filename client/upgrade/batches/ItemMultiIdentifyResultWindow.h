#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/upgrade/batches/ItemBatchListItem.h"

namespace game {

// An item before and, after a moment, as it turned out.
class ItemMultiIdentifyResultListItem : public ItemBatchListItem {
public:
    float showResultDelay = 1; // seconds

    // Shows what an item was and is now. `result` is none when nothing became known of it.
    void Set(const std::shared_ptr<ItemSchema>& item, const std::shared_ptr<ItemSchema>& result);
    COMPONENT
};

// Has items identified, and shows what they are.
class ItemMultiIdentifyResultWindow : public WidgetWindow {
public:
    Ref<Label> stoneRemainCount; // the tickets that are left
    Ref<SmartGrid> grid;         // ItemMultiIdentifyResultListItem
    Ref<Button> Btn_Close;
    bool useHighClass = false;

    static void ShowWnd(const std::vector<std::shared_ptr<ItemSchema>>& items, bool useHighClass);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void SendRequest(const std::vector<std::shared_ptr<ItemSchema>>& items);
};

} // namespace game
