/*
 * Ties tabs, a list and a detail panel together around the selected kind, preSelType. Show picks
 * the tab, a change of tab stores the kind and invalidates, and DoInvalidate fills the list first
 * and then gives its selection to the detail panel. A click in the list comes back through a
 * callback and redraws the window. Panels that lie over it are hidden on opening, and Close takes
 * them off one at a time.
 */
#include "client/collections/sets/CollectionWindow.h"

#include <algorithm>

#include "client/collections/CollectionDescTool.h"
#include "client/collections/sets/CollectionAutoCompleteWidget.h"
#include "client/collections/sets/CollectionImprintWidget.h"
#include "client/collections/sets/CollectionListWidget.h"
#include "client/collections/sets/CollectionNotifierWidget.h"
#include "client/hud/tutorials/TutorialMgr.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "messages/inventory/ItemCheats.h"
#include "state/collections/Collecting.h"

namespace game {

AUTHORED(CollectionWindow, WidgetWindow, list, detail, autoComplete, Btn_AutoComplete, tabs, completedNums,
         optional(Btn_ShowBuffList), optional(Btn_Filter), optional(buffDetailList), optional(filterWidget))

std::string CollectionWindow::TabData::getText() const {
    return CollectionDescTool::BuildTypeName(type);
}
void CollectionWindow::TabData::initNotifier(TabMenu&, INotifierWidget* notifier) {
    // A badge of another class, or none, gives a null cast and is left alone.
    if (auto* const badge = dynamic_cast<CollectionNotifierWidget*>(notifier)) badge->collectionType = type;
}

void CollectionWindow::onCreate() {
    onClick(Btn_AutoComplete, [this] { OnAutoComplete(); });
    // This handler and the next use their panels unchecked; they rely on the buttons being hidden
    // below where a panel is absent.
    onClick(Btn_ShowBuffList, [this] { buffDetailList->Show(!buffDetailList->isActive()); });
    onClick(Btn_Filter, [this] { filterWidget->Show(true); });
    EngineHelper::setActive(Btn_ShowBuffList, buffDetailList != nullptr);
    EngineHelper::setActive(Btn_Filter, filterWidget != nullptr);
    if (filterWidget) InnerPanel::on(filterWidget, [this] { filterWidget->Close(); });
    autoComplete->OnInvalidate = [this] { Invalidate(); };
}

void CollectionWindow::Show(bool show) {
    if (show) {
        // The casts give all entries the type WidgetBase*; the braces need one common type to be
        // looped over.
        for (WidgetBase* const each : {static_cast<WidgetBase*>(autoComplete.get()),
                                       static_cast<WidgetBase*>(detail->imprintWidget.get()),
                                       buffDetailList.get(), filterWidget.get()}) {
            if (each) each->Show(false);
        }
        // Read before showTabs, which looks for preSelType, and cleared afterwards, so that
        // opening the window later without a param keeps the last kind.
        if (param.has_value()) preSelType = getParam<CollectionType>();
        clearParam();
        showTabs();
        TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_20);
    }
    WidgetWindow::Show(show);
}

// --- Tabs ---

std::vector<std::shared_ptr<CollectionWindow::TabData>> CollectionWindow::offeredTabs() const {
    using enum CollectionType;
    const CollectionTable& table = *Data::CollectionTable();
    const DateTimeOffset now = TimeUtil::Now();
    std::vector<std::shared_ptr<TabData>> offered;
    for (const CollectionType type : {Costume, Pet, Vehicle, Item, Monster, Item2, Period, Event}) {
        const auto rows = table.get(type);
        // Costume, Pet and Vehicle are offered even without rows, Event just while one of its rows
        // is in its time, the others once they have a row. If all event rows are over, there is no
        // Event tab.
        const bool isOffered =
            type == Event ? std::ranges::any_of(rows, [&](auto* row) { return row->IsInEventTime(now); })
                          : !rows.empty() || type == Costume || type == Pet || type == Vehicle;
        if (isOffered) offered.push_back(std::make_shared<TabData>(type));
    }
    return offered;
}

void CollectionWindow::showTabs() {
    const auto offered = offeredTabs();
    // The wanted kind may not be offered, such as Event after its last event. Index 0 is then
    // taken, which exists because Costume is offered in any case.
    const auto wanted = std::ranges::find(offered, preSelType, [](const auto& tab) { return tab->type; });
    const auto first = wanted == offered.end() ? 0 : static_cast<int32_t>(wanted - offered.begin());
    tabs->init<TabData>([this](const std::shared_ptr<TabData>& tab) { OnTabChanged(tab->type); }, first,
                        offered);
    IngamePushManager::RemoveByData(PushType::Collection_FullImprintable, toText(preSelType));
}

void CollectionWindow::OnTabChanged(CollectionType type) {
    // Compared before preSelType changes, so what counts is a click on the tab that is already
    // selected. The order of the conditions keeps other clicks away from tabClick_.
    if (type == preSelType && Session::IsManager() && tabClick_.click()) OnCheatTab();
    preSelType = type;
    list->grid->setPos(0);
    list->SetPeriodFilter(type);
    Invalidate();
}

// --- What it shows ---

void CollectionWindow::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    // Ended collections are removed before the list and the total are worked out, so neither still
    // counts them.
    InvalidatePeriodicCollection();
    list->Set(preSelType, [this](const CollectionData& data) { OnListClicked(data); });
    // Must follow list->Set, which can change the selection; an empty list gives null here.
    detail->Set(list->selected());
    if (buffDetailList) buffDetailList->DoInvalidate();
    GUIHelper::setFormat(completedNums, mine().collection.GetCollectionCount(),
                         Data::CollectionTable()->GetTotalCount());
    NotifierManager::Notify(NotifyType::Collection);
    WidgetWindow::DoInvalidate();
}

void CollectionWindow::InvalidatePeriodicCollection() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    const uint32_t next = Collecting::removeEnded(mine().collection, now);
    if (next != 0) InvalidateAt(next);
    // The next multiple of 60 after now: 125 gives 125 - 5 + 60 = 180, and 120 also gives 180, so
    // the time is never the present one.
    InvalidateAt(now - now % 60 + 60); // events begin and end, too
}

// DoInvalidate sets the detail panel once more from list->selected(), so the list must have taken
// the click as its selection before it calls this. Otherwise the panel would fall back to the
// former collection.
void CollectionWindow::OnListClicked(const CollectionData& data) {
    detail->Set(&data);
    if (buffDetailList) buffDetailList->Close();
    TutorialMgr::ShowTutorial(object(), TutorialInfoType::Info_20_1);
    DoInvalidate();
}

// --- What lies over it ---

void CollectionWindow::OnAutoComplete() {
    autoComplete->Set();
    autoComplete->Show(true);
}

// Each call closes the first open panel in this order and returns false, as the window itself
// stays. With the auto-complete panel and the buff list both open, the third call reaches the
// window.
bool CollectionWindow::Close() {
    for (WidgetBase* const each :
         {static_cast<WidgetBase*>(autoComplete.get()), static_cast<WidgetBase*>(detail->imprintWidget.get()),
          buffDetailList.get()}) {
        if (!each || !each->isActive()) continue;
        each->Close();
        return false;
    }
    return WidgetWindow::Close();
}

void CollectionWindow::OnCheatTab() {
    std::vector<int32_t> ids;
    for (const CollectionData* const each : Data::CollectionTable()->get(preSelType)) ids.push_back(each->id);
    CheatToggle(ids);
}
void CollectionWindow::CheatToggle(const std::vector<int32_t>& ids) {
    // Tested here too, since this is public and static and can be called without going through a
    // tab.
    if (!Session::IsManager()) return;
    NetMsg::CheatCollection request;
    // One incomplete collection is enough to add: two complete of three gives true, three of three
    // gives false and takes them away.
    request.add =
        std::ranges::any_of(ids, [](const int32_t id) { return !mine().isCollectionCompleted(id); });
    request.collections = ids;
    // The reply's content is taken over by the handler for CheatCollection replies, so only a
    // redraw is left to do.
    NetMsgExtension::Request(request,
                             [](const NetMsg::CheatCollection::Result&) { WindowManager::Invalidate(); });
}

} // namespace game
