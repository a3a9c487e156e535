/*
 * Draws the premium pass one day at a time: tabs for the days and, for the day shown, a line per
 * step with a free and a paid reward. DoInvalidate settles the day, where None in passDay_ stands
 * for today's, and hands it to the body; the body fills the lines, and each line its two halves.
 * Everything is read from the event manager at each redraw, which its signal asks for. The
 * player's row of the paid track tells whether he has bought it. Claims go through
 * takeEventReward, a purchase through the store's confirmation window.
 */
#include "client/events/premiumpass/EventPremiumPassWindow.h"

#include <algorithm>
#include <set>

#include "client/events/pages/EventClaims.h"
#include "client/events/premiumpass/EventPremiumPassTab.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/social/MailDescTool.h"
#include "client/texts/AchievementDescTool.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/labels/PriceWidget.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "data/store/StoreTable.h"
#include "records/events/EventDataSchema.h"
#include "records/mail/MailRewardItem.h"

namespace game {

AUTHORED(EventPremiumPassRewardItemSub, WidgetBase, rewardIcon, noreward, btnReward, btnDisable, markComplete)
AUTHORED(EventPremiumPassRewardItem, Component, tmpTxtGoal, itemSubNormal, itemSubPremium)
AUTHORED(EventPremiumPassRewardBody, WidgetBase, optional(bgLink), fmtTitleGoal,
         rows<EventPremiumPassRewardItem>(itemGrid), within(buyPremium, btnBuyPremium, buyPriceInfo))
AUTHORED(EventPremiumPassWindow, WidgetWindow, rows<EventPremiumPassTab>(dayTabs), tmpEndDate, rewardBody,
         objEmpty)

static const EventDataManager& events() {
    // Does not check the instance, so it must exist by then; todayPassDay tests it first.
    return *EventDataManager::Instance;
}

// --- The window ---

uint32_t EventPremiumPassWindow::todayPassDay() {
    // Today's number is the day in the player's free row of the first day. Beyond the last day it
    // is None, which DoInvalidate takes for the end: with 7 days, 7 gives 7 and 8 gives None.
    const auto first =
        EventDataManager::Instance ? events().getPremiumPassEventDataSchema(PrePassDay::Day1, true) : nullptr;
    if (!first) return PrePassDay::None;
    // The maximum is taken while the number is signed; a negative day cast first would become a
    // huge one and look like the end.
    const auto day = static_cast<uint32_t>(std::max(first->day, static_cast<int32_t>(PrePassDay::Day1)));
    return day <= events().getMaxPremiumPassDay() ? day : PrePassDay::None;
}

void EventPremiumPassWindow::onEnable() {
    listen(EventDataManager::changed, [this] { Invalidate(); });
}

void EventPremiumPassWindow::Show(bool show) {
    if (show) passDay_ = PrePassDay::None;
    WidgetWindow::Show(show);
}
void EventPremiumPassWindow::selectPassDay(uint32_t day) {
    // std::clamp requires that the last day is not below Day1.
    passDay_ = std::clamp(day, PrePassDay::Day1, events().getMaxPremiumPassDay());
    if (passDay_ == todayPassDay()) passDay_ = PrePassDay::None; // it goes on with the days
    InvalidateNow();
}

void EventPremiumPassWindow::showTabs(uint32_t shown) {
    std::vector<uint32_t> days;
    for (uint32_t day = PrePassDay::Day1; day <= events().getMaxPremiumPassDay(); ++day) {
        if (events().getPremiumPassEventData(day, true)) days.push_back(day);
    }
    // Days without a free event get no tab, and a single day needs no choice. DoInvalidate
    // switches the tabs on for any running pass, so this has to come after it.
    if (!EngineHelper::setActive(dayTabs, days.size() > 1)) return;
    dayTabs->SetData<EventPremiumPassTab>(days, [=, this](uint32_t day, EventPremiumPassTab& tab) {
        tab.Set(day, day == shown, [this](uint32_t chosen) { selectPassDay(chosen); });
    });
}

void EventPremiumPassWindow::DoInvalidate() {
    if (events().isListOnItsWay()) return;
    const auto first = events().getPremiumPassEventData(PrePassDay::Day1, true);
    // The first day's free event and the player's row of it carry the whole pass: today's number
    // and the end date come from them.
    if (!first || !events().getPremiumPassEventDataSchema(PrePassDay::Day1, true)) return void(Close());
    // Operators may take a day's event away before the player's row of it goes.
    if (!events().getPremiumPassEventData(passDay_, true)) passDay_ = PrePassDay::None;
    const uint32_t day = passDay_ == PrePassDay::None ? todayPassDay() : passDay_;
    // Also over when the day to show has no free event, as the body could not fill itself without
    // one.
    const bool isOver = todayPassDay() == PrePassDay::None || !events().getPremiumPassEventData(day, true);
    EngineHelper::setActive(objEmpty, isOver);
    EngineHelper::setActive(tmpEndDate, !isOver);
    EngineHelper::setActive(rewardBody, !isOver);
    EngineHelper::setActive(dayTabs, !isOver);
    NotifierManager::Notify(NotifyType::EventPremiumPass);
    // Set before the return below, so that the empty window is redrawn on the next game day too.
    InvalidateAt(TimeUtil::getNextGameDayUsec());
    if (isOver) return;
    // The time left is that of the first day's event, whichever day is shown.
    UITimeUpdater::SetRemainTimeToEnd(tmpEndDate, first->endTime, true, false);
    showTabs(day);
    rewardBody->refreshRewardBoby(day);
    WidgetWindow::DoInvalidate();
}

// --- A day ---

static constexpr Way shop{.window = "StoreConfirmWindow", .overlay = true};

// Null means that nothing is sold for that day, and both callers test for it.
static const StoreData* entryOf(uint32_t passDay) {
    const std::string id = events().getPremiumPassStoreId(passDay);
    return id.empty() ? nullptr : Data::StoreTable()->Get(id);
}

// The steps of both tracks, as each may have some that the other one lacks.
static std::vector<int32_t> stepsOf(uint32_t passDay) {
    // The set merges and sorts: steps 1 and 3 of one track with 1 and 2 of the other give 1, 2, 3.
    std::set<int32_t> steps;
    for (const bool isFree : {true, false}) {
        const auto event = events().getPremiumPassEventData(passDay, isFree);
        if (event) steps.insert(event->getRewardStepKeys().begin(), event->getRewardStepKeys().end());
    }
    return {steps.begin(), steps.end()};
}

// Empty if the track has no event on that day, so callers need to test only for that.
static EventDataInfo::Units unitsOf(uint32_t passDay, int32_t step, bool isFree) {
    const auto event = events().getPremiumPassEventData(passDay, isFree);
    return event ? event->GetRewardItems(step, EventDataInfo::IncludeRewardType::None)
                 : EventDataInfo::Units();
}

void EventPremiumPassRewardBody::onCreate() {
    leads(btnBuyPremium, shop, [this] { processBuyPremiumPass(); });
}
// The entry is looked up at the click, because the button is bound once while passDay_ changes
// with each day shown.
void EventPremiumPassRewardBody::processBuyPremiumPass() const {
    if (const StoreData* const entry = entryOf(passDay_)) leadTo(shop, entry);
}

void EventPremiumPassRewardBody::refreshRewardBoby(uint32_t passDay) {
    // Comes first, as the title, the picture and the purchase all read it.
    passDay_ = passDay;
    const auto event = events().getPremiumPassEventData(passDay, true);
    if (!event) return;
    refreshTargetString(*event);
    itemGrid->SetData<EventPremiumPassRewardItem>(
        stepsOf(passDay),
        [=](int32_t step, EventPremiumPassRewardItem& line) { line.initListItem(passDay, step); });
    const StoreData* const entry = entryOf(passDay);
    const bool hasBought = events().getPremiumPassEventDataSchema(passDay, false) != nullptr;
    const bool isToday = passDay == EventPremiumPassWindow::todayPassDay(); // no other day is sold
    EngineHelper::setActive(buyPremium, entry && !hasBought && isToday);
    // Filled in even where the button is hidden, for instance after the purchase.
    if (entry) buyPriceInfo->SetStorePrice(*entry, 0, 1);
    showPicture();
}

void EventPremiumPassRewardBody::showPicture() {
    // The picture is the paid event's, while the title is taken from the free one.
    const auto paid = events().getPremiumPassEventData(passDay_, false);
    TextureUpDownLoader::showBehind(bgLink, paid ? paid->eventId : 0, paid ? paid->GetBgUrl() : "");
}

void EventPremiumPassRewardBody::refreshTargetString(EventDataInfo& event) {
    const auto row = events().getPremiumPassEventDataSchema(passDay_, true);
    // Without a row of the player's the progress is shown as 0.
    GUIHelper::setFormat(fmtTitleGoal, static_cast<int32_t>(passDay_),
                         AchievementDescTool::getTargetString(event.getFirstAchievementTaskType(), ""),
                         row ? row->getProgressByPos(0) : 0);
}

// --- A step ---

// The tracks may ask for different numbers: "5 · 10".
static std::string goalOf(uint32_t passDay, int32_t step) {
    std::string goal;
    for (const bool isFree : {true, false}) {
        const auto units = unitsOf(passDay, step, isFree);
        const std::string own = units.empty() ? "" : GUIHelper::buildInt(units.front()->condition, true);
        // Compared as formatted text: 5 and 5 give a single 5. A goal that only the paid track has
        // stands alone, without the dot. Only the first reward of a step is asked for its goal.
        if (own != goal && !own.empty()) goal += (goal.empty() ? "" : " · ") + own;
    }
    return goal;
}

void EventPremiumPassRewardItem::initListItem(uint32_t passDay, int32_t step) {
    GUIHelper::setText(tmpTxtGoal, goalOf(passDay, step));
    itemSubNormal->initListItem(passDay, step, true);
    itemSubPremium->initListItem(passDay, step, false);
}

void EventPremiumPassRewardItemSub::initListItem(uint32_t passDay, int32_t step, bool isFree) {
    const auto event = events().getPremiumPassEventData(passDay, isFree);
    const auto row = events().getPremiumPassEventDataSchema(passDay, isFree);
    const auto units = unitsOf(passDay, step, isFree);
    // Only the step's first reward is shown. The pointer leads into units, which is kept as a
    // local for that reason.
    const MailRewardItem* const thing = units.empty() ? nullptr : units.front()->rewardItem.get();
    EngineHelper::setActive(noreward, !thing);
    EngineHelper::setActive(rewardIcon, thing != nullptr);
    if (thing) MailRewardItemDescTool::SetIcon(*thing, rewardIcon);

    // Claims reach up to a step, so all steps up to rewardedDay are taken: with 3, steps 1 to 3
    // are marked and 4 is not.
    const bool isTaken = thing && row && row->rewardedDay >= step;
    // The event needs no check here, because there is no thing without one. Without the player's
    // row, as on a paid track not bought, nothing is open.
    const bool isOpen = thing && row && !isTaken && event->isTodayProgressAble(); // on its own day
    // The reward's pos picks the progress that counts for it. With a condition of 10, 9 is too
    // little and 10 is enough.
    const bool isReached = isOpen && row->getProgressByPos(units.front()->pos) >= units.front()->condition;
    // At most one of these three is shown. With no reward, no row, or an untaken step on another
    // day, none is.
    EngineHelper::setActive(btnReward, isReached);
    EngineHelper::setActive(btnDisable, isOpen && !isReached);
    EngineHelper::setActive(markComplete, isTaken);
    // Id and step are copied, since the locals are gone when the click comes.
    if (event) onClick(btnReward, [id = event->eventId, step] { takeEventReward(id, step); });
}

} // namespace game
