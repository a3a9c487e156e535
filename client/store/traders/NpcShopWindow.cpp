/*
 * Runs the shop of a trader who has a menu for buying, selling and a game. ShowSub is the one
 * place that changes state_: it shows the part that belongs to the state, hides the others and
 * redraws. While buying, DoInvalidate takes the goods, settles the recipe tab, filters the list by
 * it and refreshes the detail window that is open. choose sends recipes to craftDetailWnd and all
 * else to detailWnd, and keeps only one of them open.
 */
#include "client/store/traders/NpcShopWindow.h"

#include <algorithm>

#include "client/events/hands/EventGameHandlerRSP.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/store/cells/StoreListItem.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "data/craft/CraftTable.h"

namespace game {

AUTHORED(NpcShopDetailWindow, ShopDetailWidget, optional(abilities))
AUTHORED(NpcShopWindow, ShopWindow, within(menu, sellerName, Btn_Buy, Btn_Sell, Btn_RockPaperScissors),
         within(buyWindow, tabGrid, Btn_CloseBuy), craftDetailWnd, sellWindow)

using EngineHelper::setActive;

// --- One of his goods ---

void NpcShopDetailWindow::DoInvalidate() {
    ShopDetailWidget::DoInvalidate();
    // The abilities part is optional in the template, and there may be no entry yet.
    if (!abilities || !data()) return;
    setActive(abilities, abilities->SetItem(data()->itemType, mine().raceType()));
}

void NpcShopDetailWindow::OnBuy() {
    if (amount() <= 0) return;
    DoBuy(this, {*data(), amount()}, [this](const NetMsg::BuyItem::Result& reply) {
        // A failed purchase keeps the chosen amount, so the player can try again; after a success
        // it goes back to 1.
        if (reply.result != BuyItemResultType::Ok) return;
        countSlider->setValue(1);
        if (reply.reward && !reply.reward->craftRecipes.empty()) Close(); // he can learn it once
    });
}

// --- What he does ---

void NpcShopWindow::onCreate() {
    ShopWindow::onCreate();
    onClick(Btn_Buy, [this] { ShowSub(SubState::Buy); });
    onClick(Btn_Sell, [this] { ShowSub(SubState::Sell); });
    onClick(Btn_CloseBuy, [this] { ShowSub(SubState::Menu); });
    onClick(Btn_RockPaperScissors, [this] { leadTo({"RSPWindow"}, getParam<std::string>()); });
    sellWindow->onClosed = [this] {
        // Only an open shop goes back to its menu; when the whole window is closing, nothing must
        // be shown again.
        if (isActive()) ShowSub(SubState::Menu);
    };
}

void NpcShopWindow::Show(bool show) {
    craftDetailWnd->Show(false);
    ShopWindow::Show(show);
    if (!show || !isActive()) return;
    // Each opening starts at the menu, whatever was shown last.
    ShowSub(SubState::Menu);
    if (talks()) TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_28);
}

void NpcShopWindow::ShowSub(SubState state) {
    // Must be set before InvalidateNow below, since DoInvalidate decides by it what to draw.
    state_ = state;
    detailWnd->Show(false);
    craftDetailWnd->Show(false);
    setActive(menu, state == SubState::Menu);
    setActive(buyWindow, state == SubState::Buy);
    // The sell window gets the same seller, and gets it before it is shown.
    sellWindow->param = getParam<std::string>();
    const bool sells = state == SubState::Sell;
    // Show is called only for a real change, so a sell window that has closed itself and come here
    // through onClosed is not hidden a second time.
    if (sellWindow->isActive() != sells) sellWindow->Show(sells);
    if (state == SubState::Menu) talk();
    InvalidateNow();
}

// --- What he sells ---

// The recipe that an entry teaches, null for other goods.
static const CraftData* recipeOf(const StoreData& entry) {
    const bool isRecipe = entry.category == StoreCategory::CraftRecipe;
    // A recipe entry that the craft table lacks gives null as well, so whoever must tell it from
    // other goods has to look at the category.
    return isRecipe ? Data::LoadedTable<CraftTable>().Get(entry.itemType) : nullptr;
}

void NpcShopWindow::InvalidateTabGrid(const StoreHelper::Entries& all) {
    std::vector<std::string> categories;
    for (const StoreData* const entry : all) {
        const CraftData* const recipe = recipeOf(*entry);
        // Each category gets one tab, in the order of first appearance: recipes of A, B and A give
        // the tabs A and B.
        if (recipe && !std::ranges::count(categories, *recipe->category))
            categories.push_back(*recipe->category);
    }
    setActive(tabGrid, !categories.empty());
    // A tab that has gone is replaced by the first one. FilterList reads selectedCategory_, so
    // this has to run before it.
    if (!std::ranges::count(categories, selectedCategory_))
        selectedCategory_ = categories.empty() ? "" : categories.front();
    tabGrid->SetData<TabMenu>(categories, [this](const std::string& category, TabMenu& tab) {
        tab.setText(textOf("craftcategories", category));
        tab.setSelected(category == selectedCategory_);
        tab.callback = [this, category](TabMenu&) {
            selectedCategory_ = category;
            InvalidateNow();
        };
    });
}

// Leaves out recipes that everybody knows. Those that the player knows by now come last.
StoreHelper::Entries NpcShopWindow::FilterList(const StoreHelper::Entries& all) const {
    StoreHelper::Entries shown, known;
    for (const StoreData* const entry : all) {
        const CraftData* const recipe = recipeOf(*entry);
        if (entry->category == StoreCategory::CraftRecipe) {
            // A recipe without data counts as not belonging here and is skipped. Goods that are
            // not recipes pass under every tab.
            const bool isIn = recipe && recipe->category == selectedCategory_ && !recipe->IsContentLocked();
            if (!isIn || CraftInfo::IsBasisLearned(entry->itemType)) continue;
        }
        (recipe && mine().craft.IsAvailable(entry->itemType) ? known : shown).push_back(entry);
    }
    shown.insert(shown.end(), known.begin(), known.end());
    return shown;
}

void NpcShopWindow::DoInvalidate() {
    if (!Seller()) return;
    sellerName->setText(Seller()->getName());
    setActive(Btn_RockPaperScissors, EventGameHandlerRSP::findFor(getParam<std::string>()) != nullptr);
    if (state_ == SubState::Sell) sellWindow->DoInvalidate();
    // The list of goods is drawn only while buying; the name and the game button above are kept up
    // in every state.
    if (state_ != SubState::Buy) return;
    const auto all = goods();
    InvalidateTabGrid(all);
    // At most one of the two is open, and its entry is the one marked in the grid.
    ShopDetailWidget* const open = detailWnd->isActive()        ? detailWnd.get()
                                   : craftDetailWnd->isActive() ? craftDetailWnd.get()
                                                                : nullptr;
    grid->SetData2<StoreListItem>(FilterList(all),
                                  [this, open](const StoreData* const& entry, StoreListItem& cell, bool) {
                                      cell.Set(*entry, open && open->data() == entry, true);
                                      cell.callback = [this](const StoreData& chosen) { choose(chosen); };
                                  });
    if (open) open->DoInvalidate();
}

void NpcShopWindow::choose(const StoreData& data) {
    const bool isRecipe = data.category == StoreCategory::CraftRecipe;
    // Both are hidden first, so that a change from a recipe to other goods does not leave two
    // open. The entry is set before the window is shown, and the redraw then moves the mark in the
    // grid.
    detailWnd->Show(false);
    craftDetailWnd->Show(false);
    ShopDetailWidget& chosen = isRecipe ? *craftDetailWnd : *detailWnd;
    chosen.Set(*this, data);
    chosen.Show(true);
    Invalidate();
}

} // namespace game
