/*
 * Shows the starter packs of the account, a tab for each, and the days of the chosen one as a grid
 * of rewards to claim. A change in EventDataManager leads to DoInvalidate: showTabs first settles
 * which pack is chosen, then the pack and its row are looked up by that id, changePanel picks the
 * panel by the number of days, and the panel fills a cell for each day. A claim goes from the cell
 * to the server; its answer brings messages and may close the window, while the cell gets a new
 * state only when Set runs again.
 */
#include "client/store/starterpacks/StarterPackMainWindow.h"

#include <algorithm>
#include <numeric>
#include <utility>
#include <vector>

#include "client/news/NotifierManager.h"
#include "client/news/events/EventDataManager.h"
#include "client/social/MailDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "messages/events/EventRewards.h"
#include "records/mail/MailRewardItem.h"

namespace game {

AUTHORED(StarterPackListItem, WidgetBase, curday, rewardItemWidget, today, passed, completed, Btn_Reward)
AUTHORED(StarterPackPanel, WidgetBase, curType, optional(bgLink), rows<StarterPackListItem>(mainGrid))
AUTHORED(StarterPackMainWindow, WidgetWindow, tabGrid, title, several(1, workPanels), refreshMessage)

using EngineHelper::setActive;

// --- A day ---

void StarterPackListItem::onCreate() {
    onClick(object(), [this] { onRewardRequest(); });
    onClick(Btn_Reward, [this] { onRewardRequest(); });
}

void StarterPackListItem::Set(EventDataInfo& pack, const EventDataSchema& row, int32_t day) {
    using enum StarterPackState;
    eventId_ = pack.eventId;
    day_ = day;
    // A reward already taken comes before everything else; of the other days, those up to row.day
    // can be claimed and later ones not yet. With row.day at 3 and only day 1 taken, day 1 is
    // AlreadyReward, days 2 and 3 are RewardAble and day 4 is AheadReward.
    state_ = row.checkRewardInfoBit(day) ? AlreadyReward : day <= row.day ? RewardAble : AheadReward;
    curday->setText(textOf("starterpack", "day", {day}));
    setActive(completed, state_ == AlreadyReward);
    setActive(today, day == row.day);
    // The current day is included, so on that day both today and passed are shown.
    setActive(passed, day <= row.day);
    setActive(Btn_Reward, state_ == RewardAble);
    const auto rewards = pack.GetRewardItems(day, EventDataInfo::IncludeRewardType::None);
    // Only the first reward gives the icon, even if the day has several. The empty check has to
    // come first, because front() of an empty list is undefined.
    const bool hasIcon = !rewards.empty() && rewards.front()->rewardItem;
    if (setActive(rewardItemWidget, hasIcon))
        MailRewardItemDescTool::SetIcon(*rewards.front()->rewardItem, rewardItemWidget.get());
    rewardItemWidget->callback = [this](ItemIconWidget&) { onRewardRequest(); }; // a hold explains it
}

void StarterPackListItem::onRewardRequest() {
    // The cell and its icon can be clicked in every state, not just while Btn_Reward is shown, so
    // the state is checked here and a toast says why nothing is sent.
    if (state_ != StarterPackState::RewardAble) {
        const bool isTaken = state_ == StarterPackState::AlreadyReward;
        return Toast::ShowMsg(Toast::Key("starterpack", isTaken ? "alreadyreward" : "aheadreward"));
    }
    NetMsg::EventDataRewardRequest request;
    request.eventId = eventId_;
    request.day = static_cast<uint8_t>(day_);
    auto* const window = getParent<StarterPackMainWindow>();
    // The answer is handled for the window and captures nothing of the cell, so it does not matter
    // if the grid has given the cell another day by then.
    ask(window, request, [window](const NetMsg::EventDataRewardRequest::Result& reply) {
        Toast::ShowMsg(Toast::Key("starterpack", "successreward"));
        NotifierManager::Notify(NotifyType::EventData);
        if (reply.deleteEventId == 0) return;
        // Any id but 0 names a pack that is over with this claim. It is looked up before the
        // window closes; if it is not found, the window closes without the message.
        const auto pack = EventDataManager::Instance->getEventData(reply.deleteEventId);
        window->Close();
        if (pack) MessageWindow::ShowOk("eventdatadelete", {}, {pack->GetTitle()});
    });
}

// --- The days of a pack ---

StarterPackPanel::PanelType StarterPackPanel::typeFor(int32_t days) {
    using enum PanelType;
    // Up to 7 days give Type_7, 8 to 14 give Type_14, and 15 or more give Type_28.
    return days < 8 ? Type_7 : days <= 14 ? Type_14 : Type_28;
}

void StarterPackPanel::showPanel(const std::shared_ptr<EventDataInfo>& pack,
                                 const std::shared_ptr<EventDataSchema>& row) {
    object()->setActive(true);
    showPicture(*pack);
    // Days count from 1, so a pack of 7 gives 1 to 7. A negative number is raised to 0 first,
    // since the cast would turn it into a huge size.
    std::vector<int32_t> days(static_cast<std::size_t>(std::max(pack->GetMaxRewardNum(), 0)));
    std::iota(days.begin(), days.end(), 1);
    mainGrid->SetData2<StarterPackListItem>(days, [pack, row](const int32_t& day, StarterPackListItem& cell,
                                                              bool) { cell.Set(*pack, *row, day); });
}

void StarterPackPanel::showPicture(const EventDataInfo& pack) {
    // The exchange stores the new id and hands back the old one, so the picture is loaded only
    // when the panel turns to another pack and not at each redraw.
    if (std::exchange(pictureOf_, pack.eventId) != pack.eventId)
        TextureUpDownLoader::showBehind(bgLink, pack.eventId, pack.GetBgUrl());
}

// --- All of them ---

void StarterPackMainWindow::onEnable() {
    listen(EventDataManager::changed, [this] { Invalidate(); });
    UITimeUpdater::SetCustomUpdater(refreshMessage, [label = refreshMessage] {
        const std::string left = TimeUtil::GetRemainUSecStringShorten(TimeUtil::getNextGameDayUsec());
        label->setText(textOf("starterpack", "nextday", {left}));
    });
}

void StarterPackMainWindow::Show(bool show) {
    const EventDataManager* const events = EventDataManager::Instance;
    // Only opening is refused; hiding always goes on to the base.
    if (show && !(events && events->isHasStarterPack())) return void(WidgetWindow::Close());
    WidgetWindow::Show(show);
}

bool StarterPackMainWindow::Close() {
    // With 0 as the choice, showTabs falls back to the first pack at the next opening.
    curSelectEventId_ = 0;
    return WidgetWindow::Close();
}

void StarterPackMainWindow::showTabs() {
    const auto& packs = EventDataManager::Instance->getAbleStarterPackIds();
    // A chosen pack that has ended gives way to the first one. DoInvalidate relies on this and
    // looks the pack up only afterwards.
    if (!std::ranges::count(packs, curSelectEventId_)) curSelectEventId_ = packs.empty() ? 0 : packs.front();
    setActive(tabGrid, packs.size() > 1);
    tabGrid->SetData<TabMenu>(packs, [this](const uint64_t& id, TabMenu& tab) {
        const auto pack = EventDataManager::Instance->getEventData(id);
        tab.setText(pack ? pack->GetTitle() : "");
        tab.setSelected(id == curSelectEventId_);
        tab.callback = [this, id = id](TabMenu&) {
            curSelectEventId_ = id;
            InvalidateNow();
        };
    });
}

// Shows the panel that is made for the pack's number of days, or else the last one.
void StarterPackMainWindow::changePanel(EventDataInfo& pack) {
    const auto type = StarterPackPanel::typeFor(pack.GetMaxRewardNum());
    const auto found = std::ranges::find(workPanels, type, [](const auto& each) { return each->curType; });
    // The fallback needs at least one panel in workPanels. The others are hidden below, while
    // showPanel turns the chosen one on.
    curPanel_ = found == workPanels.end() ? workPanels.back() : *found;
    for (const auto& each : workPanels) {
        if (each != curPanel_) each->hidePanel();
    }
}

void StarterPackMainWindow::DoInvalidate() {
    const EventDataManager* const events = EventDataManager::Instance;
    if (!events) return;
    if (!events->isHasStarterPack()) return void(Close()); // they have ended while he was looking
    showTabs();
    const auto pack = events->getEventData(curSelectEventId_);
    const auto row = events->getEventDataSchema(curSelectEventId_);
    // If either is missing, the tabs are already new but title and panel stay as they were.
    if (!pack || !row) return;
    title->setText(pack->GetTitle());
    changePanel(*pack);
    curPanel_->showPanel(pack, row);
}

} // namespace game
