/*
 * Runs the store window: it sorts and fills the tabs, picks a panel for the selected menu and
 * hands a pressed entry to its confirmation. Show builds the tabs once, lets openParam choose one
 * from the parameter, and then restores the scroll position or moves to the wanted entry. Tab
 * changes, selectMenu and openParam all meet in doSelectMenu, which sets selectedMenu_ and
 * selectedPanel_ together. The static FindMenuCategory functions need no open window; they search
 * the store table for a menu that sells something.
 */
#include "client/store/window/StoreWindow.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/hud/MainUI.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "client/store/InAppMgr.h"
#include "client/store/StoreLockManager.h"
#include "client/store/confirm/StoreConfirmWindow.h"
#include "client/ui/windows/Attention.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/field/FieldData.h"
#include "data/store/StoreMenuTable.h"
#include "engine/device/Input.h"

namespace game {

AUTHORED(StoreMenu, TabMenu, category)
AUTHORED(StoreWindow, WidgetWindow, listPanels, initCategory_Thai, initCategory_Kor)

using Menu = StoreMenuCategory;

void StoreWindow::onCreate() {
    listen(InAppMgr::offerChanged, [](const std::string& storeId) {
        InvalidateWnd(storeId);
        StoreConfirmWindow::checkContinueBuyAble(storeId);
    });
}

// --- Its tabs ---

static const StoreMenuData* rowOf(Menu menu) {
    return Data::LoadedTable<StoreMenuTable>().Get(menu);
}

// Sorts the tabs by the table. Tabs without a row come last, in the order of the template.
void StoreWindow::initTabs() {
    // Both Show and selectMenu call this, and whichever comes first does the work.
    if (!menus_.empty()) return;
    for (StoreMenu* const each : object()->allInTree<StoreMenu>(true)) menus_.emplace_back(each);
    // Works on a copy, because menus_ is being rearranged while the sort asks for positions.
    const auto orderOf = [known = menus_](const Ref<StoreMenu>& menu) {
        const StoreMenuData* const row = rowOf(menu->category);
        // The third tab of the template gets 2 + 100 = 102 if it has no row. That puts it last as
        // long as the orders in the table stay below 100.
        return row ? row->order : static_cast<int32_t>(std::ranges::find(known, menu) - known.begin()) + 100;
    };
    std::ranges::stable_sort(menus_, {}, orderOf);
    // Moving each tab to the end in turn leaves them all in sorted order.
    for (StoreMenu* const each : menus_) each->object()->toLast();
    tabs_.init(menus_);
    tabs_.OnTabChanged = [this](TabMenu& tab) { doSelectMenu(static_cast<StoreMenu&>(tab), true); };
    if (StoreMenu* const first = findTab(getDefaultMenuCat())) doSelectMenu(*first, true);
}

StoreMenu* StoreWindow::findTab(Menu category) const {
    const auto found =
        std::ranges::find_if(menus_, [&](const Ref<StoreMenu>& each) { return each->category == category; });
    return found == menus_.end() ? nullptr : found->get();
}

Menu StoreWindow::getDefaultMenuCat() const {
    const BuildStage edition = BuildSetting::runtimeStage();
    // A range check, so it depends on the order in which BuildStage declares its values.
    const bool isKorean = edition >= BuildStage::BIRCH && edition <= BuildStage::BIRCHGALAXYSTORE;
    const Menu wanted = edition == BuildStage::ASPEN ? initCategory_Thai
                        : isKorean                   ? initCategory_Kor
                                                     : Menu::Crystal;
    // If the preferred menu is empty, the first tab with something to sell takes its place, in the
    // sorted order of menus_. None means that no tab has anything, and findTab may then find
    // nothing to select.
    if (!StorePanel::isEmpty(wanted)) return wanted;
    const auto first = std::ranges::find_if(
        menus_, [](const Ref<StoreMenu>& each) { return !StorePanel::isEmpty(each->category); });
    return first == menus_.end() ? Menu::None : (*first)->category;
}

// The menu that can be opened for a category. Companions and costumes that are not sold directly are found
// under summons.
Menu StoreWindow::GetOpenAbleMenuCat(Menu category) const {
    const auto isThere = [](Menu menu) {
        const std::string edition = toText(BuildSetting::currentSetting().buildStage);
        return !Data::LoadedTable<StoreTable>().findByMenuCategory(menu, edition).empty();
    };
    const bool isMoney = category == Menu::Gold || category == Menu::Topaz;
    // Replaced before the lookup: in this edition a request for Gold or Topaz is answered as one
    // for Crystal, even if the table has entries under the old category.
    if (isMoney && BuildSetting::runtimeStage() == BuildStage::ASPEN) category = Menu::Crystal;
    if (isThere(category)) return category;
    const bool isSummoned = category == Menu::Costume || category == Menu::Pet || category == Menu::Vehicle;
    // For example, Pet without entries of its own gives Summon if that has some, and otherwise the
    // default menu.
    return isSummoned && isThere(Menu::Summon) ? Menu::Summon : getDefaultMenuCat();
}

void StoreWindow::selectMenu(Menu category) {
    initTabs();
    if (StoreMenu* const tab = findTab(GetOpenAbleMenuCat(category))) doSelectMenu(*tab, true);
}

void StoreWindow::doSelectMenu(StoreMenu& tab, bool needResetPos) {
    tabs_.setSelected(&tab);
    selectedMenu_ = tab.category;
    const StoreMenuData* const row = rowOf(tab.category);
    const auto type = static_cast<std::size_t>(row ? row->listType : 0);
    // A list type without a panel falls back to the first: with 2 panels, type 1 takes the second
    // and type 5 the first.
    selectedPanel_ = listPanels.at(type < listPanels.size() ? type : 0);
    for (StorePanel* const each : listPanels) each->object()->setActive(each == selectedPanel_);
    selectedPanel_->Set(
        selectedMenu_, [this](const StoreData& pressed) { onStoreItemSelected(pressed); }, needResetPos);
    Invalidate();
}

void StoreWindow::DoInvalidate() {
    for (StoreMenu* const each : menus_) each->object()->setActive(!StorePanel::isEmpty(each->category));
    if (selectedPanel_) selectedPanel_->InvalidateNow();
}

void StoreWindow::InvalidateWnd(std::string_view storeId) {
    auto* const window = WindowManager::get<StoreWindow>(false);
    const StoreData* const entry = Data::LoadedTable<StoreTable>().Get(std::string(storeId));
    // Ids that are not in the table and a store that is not showing are passed over quietly.
    if (window && window->isActive() && entry) window->Invalidate();
}

// --- Open and closed ---

// Shows a dead hero's choices again, if he came to the store from there.
static void showDeathAgain() {
    const Monster* const hero = CurrentBattle::hero();
    const FieldData* const field = CurrentBattle::getFieldData();
    // Only a hero who is still dead, is not being revived and is in a battle of type Field gets
    // the choices back.
    if (!hero || !hero->IsDead() || hero->isReviving() || !field || field->type != BattleType::Field) return;
    MainUI* const ui = MainUI::instance;
    if (ui && !ui->isDeathShown()) ui->popups->dieHelp->Show();
}

static Routine redrawNowAndThen(Ref<StoreWindow> window) {
    for (;;) {
        // This loop has no end of its own. Show stops the previous one before it starts another,
        // so that reopening does not pile up redraws. The window is checked after each wait, since
        // it may have gone in that minute.
        co_await realSeconds(60);
        if (window) window->Invalidate();
    }
}

// Selects the entry in the next frame, when the store is open: the confirmation lies above it.
static Routine onStoreItemSelectedFromOtherWnd(Ref<StoreWindow> window, const StoreData* wanted) {
    co_await nextFrame();
    if (window) window->onStoreItemSelected(*wanted);
}

void StoreWindow::Show(bool show) {
    if (!show) return WidgetWindow::Show(false);
    // Must come before openParam, which searches menus_ for the tab.
    initTabs();
    const StoreData* const wanted = openParam();
    onClosed = showDeathAgain;
    InAppMgr::startAutoRefresh();
    WidgetWindow::Show(true);
    refreshing_.stop(); // it may be shown already
    refreshing_ = start(redrawNowAndThen(this));
    // openParam has reset this to {0, 1} if a menu or an entry was asked for; otherwise it is
    // where the player left the list. Moving to a wanted entry has to follow, or this would undo
    // it.
    if (selectedPanel_) selectedPanel_->SetScrollPos(savedScrollPos_);
    if (!wanted) return;
    selectedPanel_->setGridPosToData(*wanted);
    start(onStoreItemSelectedFromOtherWnd(this, wanted));
}

// Gives the entry that it is opened for, if there is one.
const StoreData* StoreWindow::openParam() {
    // Taken out of param, so that showing the store again without a new one does not jump back to
    // the old entry.
    const auto given = std::exchange(param, {});
    const auto* const menu = std::any_cast<Menu>(&given);
    const auto* const entry = std::any_cast<const StoreData*>(&given);
    // A null entry pointer counts as no parameter, and the selected tab stays.
    const bool isEntry = entry && *entry;
    if (!menu && !isEntry) return nullptr;
    savedScrollPos_ = {0, 1};
    const auto sells = [&](const Ref<StoreMenu>& tab) {
        // An entry can be listed in several menus; the first tab that shows one of them is chosen.
        // A menu first goes through GetOpenAbleMenuCat, which may name a substitute.
        return isEntry ? std::ranges::count((*entry)->menu, tab->category) > 0
                       : tab->category == GetOpenAbleMenuCat(*menu);
    };
    const auto found = std::ranges::find_if(menus_, sells);
    StoreMenu* const tab = found == menus_.end() ? findTab(getDefaultMenuCat()) : found->get();
    if (tab) doSelectMenu(*tab, true);
    return isEntry ? *entry : nullptr;
}

bool StoreWindow::Close() {
    // Read before the window closes, for the next Show without a parameter.
    if (selectedPanel_) savedScrollPos_ = selectedPanel_->GetScrollPos();
    StoreConfirmWindow::CloseWnd();
    return WidgetWindow::Close();
}

void StoreWindow::onFrame() {
    if (Attention::wentDown(Key::u)) {
        Input::use(Key::u);
        Close();
    }
    WidgetWindow::onFrame();
}

void StoreWindow::onStoreItemSelected(const StoreData& data) {
    const StoreData* const entry = &data;
    // Changes of class and of team name have windows of their own and skip the confirmation.
    if (data.category == StoreCategory::ChangeClass) return void(leadTo({"StoreChangeClassWindow"}, entry));
    if (data.category == StoreCategory::ChangeTeamName) return void(leadTo({"StoreChangeNameWindow"}, entry));
    if (selectedPanel_) savedScrollPos_ = selectedPanel_->GetScrollPos();
    StoreConfirmWindow::Show(data, this);
}

// --- Where something is sold ---

template <class Sells>
static Menu findMenu(Menu otherwise, Sells sells) {
    for (const StoreData* const each : Data::LoadedTable<StoreTable>().GetAll()) {
        if (!sells(*each) || StoreLockManager::isDisable(each->id)) continue;
        const auto shown =
            std::ranges::find_if(each->menu, [](Menu menu) { return StoreData::IsAbleMenu(menu); });
        if (shown == each->menu.end()) continue;
        // Each match overwrites the result, and the search stops at the first one whose purchase
        // count still allows buying. If A is used up and B is not, B's menu is returned; if both
        // are used up, it is still that of B, the last match. The given default survives only if
        // nothing matches.
        otherwise = *shown;
        if (StoreHelper::isAbleCheckPurchasedCount(each->id)) break;
    }
    return otherwise;
}

Menu StoreWindow::FindMenuCategory(RewardType pointType, Menu defaultMenu) {
    return findMenu(defaultMenu, [=](const StoreData& each) { return each.pointType == pointType; });
}
Menu StoreWindow::FindMenuCategory(ItemType itemType, Menu defaultMenu) {
    return findMenu(defaultMenu, [=](const StoreData& each) { return each.itemType == itemType; });
}
Menu StoreWindow::FindMenuCategory(const StorePriceInfo& price, Menu defaultMenu) {
    // With materials X and Y the search goes by X alone, and paymentType is not looked at.
    return price.materialItemTypes.empty() ? FindMenuCategory(price.paymentType, defaultMenu)
                                           : FindMenuCategory(price.materialItemTypes[0], defaultMenu);
}

} // namespace game
