/*
 * Keeps a grid of tabs and the page of the selected event in step with the event manager.
 * refreshList gathers the rows, destroys the old pages and selects the first row; selecting hides
 * the old page and shows the new one, made on first use and then kept in pages_. The manager's
 * signal asks for a redraw, and DoInvalidate rebuilds the list only if isOutOfDate says so, so
 * that otherwise the player's selection stays. Claims go out for the selected event through
 * takeEventReward.
 */
#include "client/events/pages/EventPagesWindow.h"

#include <algorithm>

#include "client/app/options/OptionManager.h"
#include "client/events/pages/EventClaims.h"
#include "client/events/pages/EventDataTab.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"

namespace game {

AUTHORED(EventPagesWindow, WidgetWindow, rows<EventDataTab>(tabGrid), rwdWindowParent, noeventMsg,
         optional(Btn_AllRewardGet))
AUTHORED(EventPage, WidgetBase, optional(bgLink))

void EventPagesWindow::onCreate() {
    onClick(Btn_AllRewardGet, [this] { requestEventDataRewardAll(); });
}
void EventPagesWindow::onEnable() {
    listen(EventDataManager::changed, [this] { Invalidate(); });
}
void EventPagesWindow::Show(bool show) {
    if (show) refreshList();
    WidgetWindow::Show(show);
}

// --- Which there are ---

std::vector<EventPagesWindow::Row> EventPagesWindow::running() const {
    std::vector<Row> found;
    const EventDataManager* const events = EventDataManager::Instance;
    if (!events || !Session::getTeamInfo()) return found;
    const auto add = [&](const auto& rows, EventRestrictType whose) {
        for (const Row& row : rows) {
            const auto event = row ? events->getEventData(row->eventId()) : nullptr;
            // The end is inclusive: an event still runs in the second of its endTime.
            if (event && event->restrictType == whose && event->endTime >= TimeUtil::GetCurrentUSec() &&
                lists(*event))
                found.push_back(row);
        }
    };
    if (const EventUserInfo* const account = Session::getUserEventInfo())
        add(account->eventList, EventRestrictType::User);
    add(mine().teamEvents, EventRestrictType::Character);
    // The highest id comes first, and refreshList selects that one: ids 5, 9, 7 become 9, 7, 5.
    std::ranges::stable_sort(found, std::greater(), &EventDataSchema::eventId);
    return found;
}

void EventPagesWindow::refreshList() {
    for (const auto& [id, page] : pages_) {
        if (page) page->object()->destroy();
    }
    pages_.clear();
    // Cleared together with the pages, so that selectEventData does not look for an old page to
    // hide.
    selectedEventId_ = 0;
    listedHour_ = TimeUtil::getGameHour();
    rows_ = running();
    if (OptionManager::options.hideCompleteRewards.get() == 1) {
        // Needs no check of the manager: without one, running() gives no rows and this is never
        // called.
        std::erase_if(
            rows_, [](const Row& row) { return EventDataManager::Instance->isRewardCompleted(row.get()); });
    }
    EngineHelper::setActive(noeventMsg, rows_.empty());
    selectEventData(rows_.empty() ? 0 : rows_.front()->eventId());
    tabGrid->SetData(this, true);
}

// Whether a listed event is over, or a new one has begun. Events whose last reward was just taken stay
// listed.
bool EventPagesWindow::isOutOfDate() const {
    if (beginsAnewEachHour() && !rows_.empty() && listedHour_ != TimeUtil::getGameHour()) return true;
    const std::vector<Row> now = running();
    const auto isIn = [](const std::vector<Row>& rows, const Row& row) {
        return std::ranges::count(rows, row->eventId(), &EventDataSchema::eventId) > 0;
    };
    // The two directions differ. A listed event that no longer runs always counts. A new one
    // counts only while it has rewards left, since with completed events hidden each rebuild would
    // drop it again and the list would stay out of date.
    return std::ranges::any_of(rows_, [&](const Row& row) { return !isIn(now, row); }) ||
           std::ranges::any_of(now, [&](const Row& row) {
               return !isIn(rows_, row) && !EventDataManager::Instance->isRewardCompleted(row.get());
           });
}

// --- Tabs and pages ---

void EventPagesWindow::Set(int32_t idx, SceneObject& cell, bool) {
    const uint64_t eventId = rows_[static_cast<std::size_t>(idx)]->eventId();
    cell.need<EventDataTab>().Set(eventId, eventId == selectedEventId_,
                                  [this](uint64_t chosen) { selectEventData(chosen); });
}

// The old page must be hidden before the id changes, as the old id is the key to it. An event
// without a page can still be selected; its tab is marked and no page is shown.
void EventPagesWindow::selectEventData(uint64_t eventId) {
    if (const auto page = pages_.find(selectedEventId_); page != pages_.end() && page->second)
        page->second->Show(false);
    selectedEventId_ = eventId;
    if (EventPage* const page = createRewardWindow(eventId)) page->Show(true);
    refreshAllRewardBtn();
    tabGrid->Refresh(true);
}

// Gives the event's page, made at the first call. On null nothing is stored, so the next selection
// tries again.
EventPage* EventPagesWindow::createRewardWindow(uint64_t eventId) {
    if (const auto known = pages_.find(eventId); known != pages_.end()) return known->second;
    const auto event =
        EventDataManager::Instance ? EventDataManager::Instance->getEventData(eventId) : nullptr;
    const std::string name = event ? pageOf(*event) : "";
    if (name.empty()) return nullptr;
    SceneObject* const made = Templates::make("Ui/Windows/" + name, rwdWindowParent);
    auto* const page = made ? made->get<EventPage>() : nullptr;
    if (!page) return nullptr;
    pages_[eventId] = page;
    page->initRewardWindow(eventId);
    return page;
}

void EventPagesWindow::DoInvalidate() {
    // While a list is on its way, the tabs, the page and the times for redrawing stay as they are.
    if (EventDataManager::Instance && EventDataManager::Instance->isListOnItsWay()) return;
    if (isOutOfDate()) refreshList();
    tabGrid->Refresh(true);
    // Looked up only after refreshList, which may have destroyed the page and changed the
    // selection.
    if (const auto page = pages_.find(selectedEventId_); page != pages_.end() && page->second)
        page->second->DoInvalidate();
    refreshAllRewardBtn();
    NotifierManager::Notify(badge());
    // The next full hour, always later than now: 7300 - 100 + 3600 is 10800, and 7200 gives 10800
    // as well.
    const uint32_t now = TimeUtil::GetCurrentUSec();
    InvalidateAt(now - now % 3600 + 3600); // some are for certain hours
    for (const Row& row : rows_) {
        const auto event = EventDataManager::Instance->getEventData(row->eventId());
        // One second past the end, because running() would still list the event at endTime itself.
        if (event) InvalidateAt(event->endTime + 1);
    }
    WidgetWindow::DoInvalidate();
}

// --- What is due ---

void EventPagesWindow::refreshAllRewardBtn() {
    const EventDataManager* const events = EventDataManager::Instance;
    const Row row = events ? events->getEventDataSchema(selectedEventId_) : nullptr;
    // A due day or step of 0 counts, as lastDue has -1 for none. Without a row the button is not
    // active at all.
    GUIHelper::SetActiveAndInteractable(Btn_AllRewardGet, row != nullptr, row && lastDue(row) >= 0,
                                        hint(Toast::Key("eventdata", "nothingdue")));
}
void EventPagesWindow::requestEventDataRewardAll() {
    const EventDataManager* const events = EventDataManager::Instance;
    const Row row = events ? events->getEventDataSchema(selectedEventId_) : nullptr;
    // A -1 may be passed on: takeEventReward drops it and sends nothing.
    if (row) requestEventDataReward(lastDue(row));
}
void EventPagesWindow::requestEventDataReward(int32_t dayOrStep) const {
    takeEventReward(selectedEventId_, dayOrStep);
}

// --- A page ---

void EventPage::initRewardWindow(uint64_t eventId) {
    // Stored first, because event() and row() look up by it.
    eventId_ = eventId;
    const auto event = this->event();
    TextureUpDownLoader::showBehind(bgLink, eventId, event ? event->GetBgUrl() : "");
}
std::shared_ptr<EventDataInfo> EventPage::event() const {
    return EventDataManager::Instance ? EventDataManager::Instance->getEventData(eventId_) : nullptr;
}
std::shared_ptr<EventDataSchema> EventPage::row() const {
    return EventDataManager::Instance ? EventDataManager::Instance->getEventDataSchema(eventId_) : nullptr;
}

} // namespace game
