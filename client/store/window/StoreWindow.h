#pragma once

#include <string_view>
#include <vector>

#include "client/store/window/StorePanel.h"

namespace game {

class StoreData;
class StorePriceInfo;

// A tab of the store, for one of its menus.
class StoreMenu : public TabMenu {
public:
    StoreMenuCategory category{};
    COMPONENT
};

// The store, a tab for each menu that has something to sell. It opens where its parameter says, a
// StoreMenuCategory or a const StoreData*, else where the player left it:
//
//     leadTo({.window = "StoreWindow", .lock = ContentLockType::Store}, StoreMenuCategory::Costume);
class StoreWindow : public WidgetWindow {
public:
    // --- From the template ---
    std::vector<Ref<StorePanel>> listPanels; // by the list type of menus
    StoreMenuCategory initCategory_Thai = StoreMenuCategory::Package;
    StoreMenuCategory initCategory_Kor = StoreMenuCategory::Recommendation;

    // The menu, or where the store has its like.
    void selectMenu(StoreMenuCategory category);
    StoreMenuCategory selectedMenu() const { return selectedMenu_; }

    void onStoreItemSelected(const StoreData& data); // asks whether to buy it

    // An entry was bought, or is about to be: an open store lists its menu anew.
    static void InvalidateWnd(std::string_view storeId);

    // The first menu in which something can be bought; the other one for none. A price is asked for by its
    // first item or its points.
    static StoreMenuCategory FindMenuCategory(RewardType pointType, StoreMenuCategory defaultMenu);
    static StoreMenuCategory FindMenuCategory(ItemType itemType, StoreMenuCategory defaultMenu);
    static StoreMenuCategory FindMenuCategory(const StorePriceInfo& price, StoreMenuCategory defaultMenu);

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void initTabs();
    StoreMenu* findTab(StoreMenuCategory category) const;
    StoreMenuCategory getDefaultMenuCat() const;
    StoreMenuCategory GetOpenAbleMenuCat(StoreMenuCategory category) const;
    const StoreData* openParam();
    void doSelectMenu(StoreMenu& tab, bool needResetPos);

    std::vector<Ref<StoreMenu>> menus_; // as they are shown
    TabMenuGroup tabs_;
    StoreMenuCategory selectedMenu_{};
    Ref<StorePanel> selectedPanel_;
    Vector2 savedScrollPos_{0, 1};
    Running refreshing_;
};

} // namespace game
