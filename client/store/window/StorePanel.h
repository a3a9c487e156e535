#pragma once

#include <functional>

#include "client/store/rules/StoreHelper.h"
#include "client/ui/windows/Parts.h"
#include "data/store/StoreMenuCategory.h"

namespace game {

// A list of what a menu of the store has now, or of the entries that it is given, as those of a guild's
// store. What is no longer on sale leaves it by itself.
//
//     panel->Set(StoreHelper::Entries(sold.begin(), sold.end()), [this](const StoreData& entry) {
//         StoreConfirmWindow::Show(entry, this);
//     });
class StorePanel : public WidgetBase {
public:
    using Callback = std::function<void(const StoreData& pressed)>;

    Ref<SmartGrid> grid; // of StoreListItem

    // What a menu shows to this character now, in the order of the table.
    static StoreHelper::Entries GetStoreItemList(StoreMenuCategory menu);
    static bool isEmpty(StoreMenuCategory menu); // the same in short

    void Set(StoreMenuCategory menu, Callback callback, bool needResetPos);
    void Set(StoreHelper::Entries storeDatas, Callback callback);

    StoreMenuCategory currentMenu() const { return currentMenu_; }
    Vector2 GetScrollPos() const { return grid->GetScrollPos(); }
    void SetScrollPos(Vector2 pos) { grid->setPos2(pos); }
    void setGridPosToData(const StoreData& data);

    void DoInvalidate() override;
    COMPONENT

private:
    void redrawAtNextEnd();

    StoreMenuCategory currentMenu_{}; // None for a given list
    StoreHelper::Entries list_;
    Callback callback_;
};

} // namespace game
