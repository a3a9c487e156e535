/*
 * Lets the player browse destroyed things page by page and choose one to get back. A main tab
 * fills the sub tabs, a sub tab sets the search class, and that asks the server for page 0. The
 * answer replaces the elements and the grid is drawn from them. A line's button opens the confirm
 * window, whose callback removes the line and loads the page again. The event is looked up anew at
 * each step, since it can end while the window is open.
 */
#include "client/events/bringback/BringBackWindow.h"

#include <algorithm>

#include "client/assets/text/WithComma.h"
#include "client/events/bringback/BringBackConfirmWindow.h"
#include "client/events/bringback/BringBackEventHandler.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "data/events/BringBackTable.h"

namespace game {

AUTHORED(BringBackListItem, WidgetBase, icon, label, Btn_BringBack)
AUTHORED(BringBackItemDesc, WidgetBase, descItemNormal, descItemCash)
AUTHORED(BringBackPetDesc, WidgetBase, grade)
AUTHORED(BringBackVehicleDesc, WidgetBase, grade)
AUTHORED(BringBackWindow, WidgetWindow, mainTabs, subTabs, refreshing, rows<BringBackListItem>(grid),
         Btn_PrevPage, page, Btn_NextPage, remainCount, itemDesc, petDesc, vehicleDesc, confirm)

static ToastKey said(const char* key) {
    return Toast::Key("BringBackWindow", key);
}

// --- What comes back ---

void BringBackItemDesc::DoInvalidate() {
    const auto& table = Data::LoadedTable<BringBackTable>();
    const auto show = [](Label* label, const ItemLimit& limit) {
        GUIHelper::setFormat(label, limit.itemLevel, limit.itemStrengthen);
    };
    show(descItemNormal, table.NormalItemLimit);
    show(descItemCash, table.CashItemLimit);
}
void BringBackPetDesc::DoInvalidate() {
    GUIHelper::setFormat(grade,
                         ItemDescTool::BuildGradeName(Data::LoadedTable<BringBackTable>().PetGradeLimit));
}
void BringBackVehicleDesc::DoInvalidate() {
    GUIHelper::setFormat(grade,
                         ItemDescTool::BuildGradeName(Data::LoadedTable<BringBackTable>().VehicleGradeLimit));
}

// --- Tabs ---

std::string BringBackWindow::SubTabData::getText() const {
    return textOf("BringBackWindow", tabType);
}
std::string BringBackWindow::MainTabData::getText() const {
    return textOf("BringBackWindow", tabType);
}

using MainTabs = std::vector<std::shared_ptr<BringBackWindow::MainTabData>>;

// Numbers the sub tabs in the order of their texts, counting up from firstClass. With 0 the weapon
// tab gets 0 and the belt tab 7. The number goes to the server as the search class, so changing
// the order of the texts changes what a tab asks for.
static BringBackWindow::MainTabData::SubTabs subTabsOf(std::initializer_list<const char*> texts,
                                                       int32_t firstClass) {
    BringBackWindow::MainTabData::SubTabs all;
    for (const char* const text : texts)
        all.push_back(std::make_shared<BringBackWindow::SubTabData>(text, firstClass++));
    return all;
}

// In one edition nothing but bought equipment can get lost, so it has no tab for the rest.
static MainTabs mainTabList() {
    using enum NetMsg::BringBackSubType;
    MainTabs all;
    const auto add = [&](const char* text, NetMsg::BringBackSubType type, auto subTabs) {
        all.push_back(std::make_shared<BringBackWindow::MainTabData>(text, type, std::move(subTabs)));
    };
    if (BuildSetting::runtimeStage() != BuildStage::ASPEN) {
        add("MainTabItem", Item,
            subTabsOf({"SubItemWeapon", "SubItemArmor", "SubItemGlove", "SubItemBoots", "SubItemRing",
                       "SubItemNecklace", "SubItemEarring", "SubItemBelt"},
                      0));
    }
    // Both item tabs ask for the same type, so only the search class tells them apart: here it
    // runs from 100 for the ring to 104 for the bracelet, clear of the 0 to 7 above.
    add("MainTabCashAcc", Item,
        subTabsOf({"SubCashAccRing", "SubCashAccNecklace", "SubCashAccEarring", "SubCashAccBelt",
                   "SubCashAccBracelet"},
                  100));
    add("MainTabPet", Pet, subTabsOf({"Pet"}, 0));
    add("MainTabVehicle", Vehicle, subTabsOf({"Vehicle"}, 0));
    return all;
}

void BringBackWindow::OnMainTabChanged(const MainTabData& tab) {
    subTabs->init<SubTabData>([this](const auto& sub) { OnSubTabChanged(*sub); }, 0, tab.subTabDatas);
}

void BringBackWindow::OnSubTabChanged(const SubTabData& tab) {
    searchClass_ = tab.searchClass;
    page_ = 0;
    // Emptied before the request, so that lines of the former tab cannot be chosen under the new
    // one.
    elems_.clear();
    RefreshGrid();
    RefreshList(0);
    Invalidate();
}

// --- The window ---

void BringBackWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_PrevPage, [this] { OnPrevPage(); });
    GUIHelper::AddButtonHandler(Btn_NextPage, [this] { OnNextPage(); });
    confirm->object()->setActive(false);
}

void BringBackWindow::onEnable() {
    listen(EventDataManager::changed, [this] { Invalidate(); });
}

std::shared_ptr<BringBackEventHandler> BringBackWindow::event() const {
    const EventGameManager* const games = EventGameManager::Instance;
    const auto found = games ? games->FindEventGame<BringBackEventHandler>(eventId_) : nullptr;
    // An event that is known but not active counts as none, so callers need just one check for
    // null.
    return found && found->IsActive() ? found : nullptr;
}

// Selecting the first tab asks the server for its first page.
void BringBackWindow::Show(bool show) {
    if (show) eventId_ = getParam<uint64_t>();
    const auto shown = show ? event() : nullptr;
    if (shown) {
        // Only main tabs of the event's kind are offered: a pet event shows the pet tab alone.
        const auto isOffered = [kind = shown->kind()](const MainTabData& tab) { return tab.subType == kind; };
        mainTabs->init<MainTabData>([this](const auto& tab) { OnMainTabChanged(*tab); }, 0, mainTabList(),
                                    isOffered);
    }
    WidgetWindow::Show(show);
}

void BringBackWindow::DoInvalidate() {
    using enum NetMsg::BringBackSubType;
    const auto shown = event();
    // This is how the window ends with its event: any redraw after the end closes it.
    if (!shown) return void(Close());
    // Plans a redraw for just after the end, so that the window closes even if the player does
    // nothing.
    InvalidateAt(shown->GetEndTime() + 1);
    itemDesc->Show(shown->kind() == Item);
    petDesc->Show(shown->kind() == Pet);
    vehicleDesc->Show(shown->kind() == Vehicle);
    remainCount->setText(WithComma::Rate(shown->used(), shown->GetMaxCount(), true));
    // Pages count from 0 inside and from 1 on the screen.
    GUIHelper::setInt(page, page_ + 1);
    RefreshGrid();
    WidgetWindow::DoInvalidate();
}

// --- Pages ---

void BringBackWindow::setRefreshing(bool isOnItsWay) {
    // The sign also serves as a lock: turn does nothing while it is up. Each way out of a request
    // must therefore take it down again.
    EngineHelper::setActive(refreshing, isOnItsWay);
    EngineHelper::setActive(grid, !isOnItsWay);
}

void BringBackWindow::turn(int32_t pages) {
    // Going back from page 0 asks for page 0 again, as -1 is raised to 0.
    if (!refreshing->activeSelf()) RefreshList(std::max(page_ + pages, 0));
}

// Asks for a page. If the player changes the tab before the answer, only the page of the new tab is shown.
void BringBackWindow::RefreshList(int32_t newPage) {
    const auto shown = event();
    if (!shown) return;
    setRefreshing(true);
    NetMsg::BringBack_GetList request;
    // The wanted page travels with the request, while page_ stays as it is until showPage has
    // something to show.
    request.listKey =
        std::make_shared<NetMsg::BringBackListKey>(eventId_, shown->kind(), searchClass_, newPage);
    const auto answered = [=, this](const NetMsg::BringBack_GetList::Result& reply) {
        setRefreshing(false);
        if (reply.list) showPage(*reply.list, newPage);
    };
    fetch(this, request, answered, [this](const ReqError&) {
        setRefreshing(false);
        Toast::ShowMsg(said("event_not_available"));
        Close();
    });
}

void BringBackWindow::showPage(const NetMsg::BringBackList& list, int32_t newPage) {
    auto elems = BringBackElem::allOf(list);
    // An empty answer changes neither the page nor the lines. Turning on from page 3 to an empty
    // page 4 gives the "emptynomore" message and stays on 3; an empty page 0 gives "emptytoast".
    if (elems.empty()) return Toast::ShowMsg(said(newPage > 0 ? "emptynomore" : "emptytoast"));
    elems_ = std::move(elems);
    page_ = newPage;
    RefreshGrid();
    Invalidate();
}

void BringBackWindow::RefreshGrid() {
    const auto shown = event();
    const bool available = shown && shown->hasMore();
    grid->SetData<BringBackListItem>(elems_, [=, this](const BringBackElem& elem, BringBackListItem& line) {
        line.Set(elem, available);
        // The element is captured by value, because elems_ may be replaced or emptied while the
        // button still exists.
        onClick(line.Btn_BringBack, [this, elem] { ShowBringBackConfirm(elem); });
    });
}

void BringBackListItem::Set(const BringBackElem& elem, bool available) {
    // A line has no room for the date and the abilities; these appear in the confirm window.
    elem.Set(*icon, label, nullptr, nullptr);
    offer(Btn_BringBack, true, need(available, "bringback.noticket"));
}

// --- One comes back ---

void BringBackWindow::ShowBringBackConfirm(const BringBackElem& elem) {
    confirm->Set(event(), elem);
    // Only the uid is kept: the list may have been loaded anew by then, so the element is searched
    // for again.
    confirm->onBringBack = [this, uid = elem.GetUid()] { restored(uid); };
    Modal::instance()->Show(*confirm->object(), object(), {}, true);
}

void BringBackWindow::restored(uint64_t uid) {
    // The line goes at once, without waiting for the server. After a timeout this is a guess, and
    // the page loaded below brings the thing back if it is still there.
    std::erase_if(elems_, [=](const BringBackElem& each) { return each.GetUid() == uid; });
    RefreshGrid();
    Invalidate();
    // When the last line of a page is gone, the page before it is loaded: from page 2 to page 1,
    // while page 0 stays 0.
    RefreshList(elems_.empty() ? std::max(page_ - 1, 0) : page_);
}

} // namespace game
