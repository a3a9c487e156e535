#pragma once

#include <string>
#include <vector>

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/selling/ItemSellWindow.h"
#include "client/store/rules/StoreHelper.h"
#include "client/store/traders/ShopDetailWidget.h"
#include "client/store/traders/ShopWindow.h"

namespace game {

// What a trader sells, or teaches.
class NpcShopDetailWindow : public ShopDetailWidget {
public:
    Ref<ItemAbilityWidget> abilities; // what it does; may be absent

    void DoInvalidate() override;
    COMPONENT

protected:
    void OnBuy() override;
};

// A trader: he sells, buys, and at times he plays.
class NpcShopWindow : public ShopWindow {
public:
    GAME_NESTED_ENUM(SubState, Menu, Sell, Buy)

    // --- From the template ---
    Ref<SceneObject> menu;
    Ref<Button> Btn_Buy, Btn_Sell, Btn_RockPaperScissors;
    Ref<Label> sellerName;
    Ref<SceneObject> buyWindow; // with the grid
    Ref<Button> Btn_CloseBuy;
    Ref<SmartGrid> tabGrid; // the kinds of recipes that he teaches
    Ref<NpcShopDetailWindow> craftDetailWnd;
    Ref<ItemSellWindow> sellWindow;

    void ShowSub(SubState state);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

protected:
    bool FilterError(const LobbyNpc& seller) const override { return !isTrader(seller); }

private:
    void InvalidateTabGrid(const StoreHelper::Entries& all);
    StoreHelper::Entries FilterList(const StoreHelper::Entries& all) const;
    void choose(const StoreData& data);

    SubState state_ = SubState::Menu;
    std::string selectedCategory_; // of recipes; empty for none
};

} // namespace game
