/*
 * Shows one battle pass event with its bar, its two lists and the purchase of the premium track.
 * The window keeps just the event's id and finds the handler anew through pass(), so it can tell
 * at each redraw whether the event is still there. Show has to store the id before anything asks
 * for the pass. A change of event data, a changed store offer and a timer set for the end each
 * lead to DoInvalidate, which refills everything from the handler. Clicks send a request or start
 * a purchase and leave the pass itself unchanged.
 */
#include "client/events/battlepass/EventBattlePassWindow.h"

#include <algorithm>
#include <map>

#include "client/app/storage/ClientSaveData.h"
#include "client/events/battlepass/BattlePassEventHandler.h"
#include "client/events/battlepass/EventBattlePassItems.h"
#include "client/net/stores/PurchaseRules.h"
#include "client/news/events/EventDataManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/store/InAppMgr.h"
#include "client/store/rules/Purchase.h"
#include "client/ui/display/Progress.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Window.h"
#include "data/store/StoreTable.h"
#include "messages/events/BattlePass.h"

namespace game {

AUTHORED(EventBattlePassWindow, WidgetWindow, bgImg, endDate, pointProgress, pointValue, Btn_RewardList,
         Btn_MissionList, within(objRewardList, rows<EventBattlePassRewardItem>(rewardGrid)),
         within(objMissionList, rows<EventBattlePassMissionItem>(missionGrid)),
         within(objBuyBtn, buyPriceInfo, Btn_BuyPass), objBuyComplete)

EventBattlePassWindow::Pass EventBattlePassWindow::pass() const {
    // A handler is given out only if it is active and has its pass data. Callers that have checked
    // the result for null can therefore use BattlePassData() without another check.
    const EventGameManager* const games = EventGameManager::Instance;
    const auto found = games ? games->FindEventGame<BattlePassEventHandler>(eventId_) : nullptr;
    return found && found->IsActive() && found->BattlePassData() ? found : nullptr;
}

void EventBattlePassWindow::onCreate() {
    GUIHelper::AddButtonHandler(Btn_RewardList, [this] { toggleMissionRewardList(false); });
    GUIHelper::AddButtonHandler(Btn_MissionList, [this] { toggleMissionRewardList(true); });
    GUIHelper::AddButtonHandler(Btn_BuyPass, [this] { OnBuyPass(); });
}
void EventBattlePassWindow::onEnable() {
    listen(EventDataManager::changed, [this] { Invalidate(); });
    listen(InAppMgr::offerChanged, [](const std::string& storeId) { InvalidateWnd(storeId); });
}

void EventBattlePassWindow::Show(bool show) {
    if (show) {
        // The id comes first, because the open message and the redraw that the toggle asks for
        // both depend on it.
        eventId_ = getParam<uint64_t>();
        SendBattlePassOpen();
        toggleMissionRewardList(false);
    }
    WidgetWindow::Show(show);
}
void EventBattlePassWindow::SendBattlePassOpen() const {
    NetMsg::BattlePass_Open news;
    news.eventId = eventId_;
    NetMsgExtension::Request(news);
}

void EventBattlePassWindow::InvalidateWnd(std::string_view storeDataId) {
    auto* const window = WindowManager::get<EventBattlePassWindow>(false);
    // An offer that changes while the window is missing or inactive needs no redraw, and neither
    // does one for another store entry than this pass's premium track.
    const StoreData* const entry = window && window->isActive() ? window->premiumEntry() : nullptr;
    if (entry && entry->id == storeDataId) window->Invalidate();
}

void EventBattlePassWindow::DoInvalidate() {
    const Pass shown = pass();
    // Everything below reads from the handler, so the window closes here instead of keeping old
    // numbers on screen.
    if (!shown) return void(Close());
    // One past the end time, so that the redraw falls after the event and not on its last moment.
    InvalidateAt(shown->GetEndTime() + 1);
    UITimeUpdater::SetRemainTimeToEnd(endDate, shown->GetEndTime(), true, false);
    GUIHelper::setSprite(bgImg, TexturePath(shown->BattlePassData()->bgImgPath.get()));
    const int32_t points = shown->points(), most = shown->GetTotalMaxPoint();
    // 300 of 1200 points fill a quarter of the bar. A pass whose maximum is 0 shows an empty bar
    // instead of dividing by zero.
    pointProgress->setQuietly(most > 0 ? static_cast<float>(points) / static_cast<float>(most) : 0);
    GUIHelper::setFormat(pointValue, points, most);
    const bool isBought = shown->isBought();
    refreshPrice(isBought);
    refreshRewardList(shown);
    refreshMissionList(shown);
    tellPartner(isBought, points);
    WidgetWindow::DoInvalidate();
}

// --- The lists ---

void EventBattlePassWindow::toggleMissionRewardList(bool showMissions) {
    EngineHelper::setActive(objRewardList, !showMissions);
    EngineHelper::setActive(objMissionList, showMissions);
    EngineHelper::setActive(Btn_MissionList, !showMissions);
    EngineHelper::setActive(Btn_RewardList, showMissions);
    Invalidate();
}

void EventBattlePassWindow::refreshMissionList(const Pass& pass) {
    std::vector<BattlePassAchievementStatus> tasks;
    for (int32_t i = 0; i < std::ssize(pass->BattlePassData()->achievements); ++i)
        tasks.push_back(pass->GetAchievementStatus(i));
    missionGrid->SetData<EventBattlePassMissionItem>(
        tasks, [](const BattlePassAchievementStatus& task, EventBattlePassMissionItem& line) {
            line.initListItem(task);
        });
}

// Puts both tracks side by side, by their points.
static auto linesOf(const BattlePassData& pass) {
    using Line = EventBattlePassWindow::BattlePassRewardStepByPoint;
    // The map joins equal thresholds and sorts them. Free rewards at 100 and 200 with premium ones
    // at 200 and 300 give three lines: 100 with no premium reward, 200 with both, and 300 with no
    // free one. Each track has one position per line, so of two rewards on one track with the same
    // points the later index is kept.
    std::map<int32_t, Line> lines;
    // The member pointer says which position to write, so one loop serves both tracks. The
    // position that a track does not touch keeps its -1.
    const auto add = [&](const auto& track, int32_t Line::*pos) {
        for (int32_t i = 0; i < std::ssize(track); ++i) {
            const int32_t points = track[static_cast<std::size_t>(i)].requiredPoint;
            lines[points].requiredPoint = points;
            lines[points].*pos = i;
        }
    };
    add(pass.freeRewards, &Line::rewardPos_Free);
    add(pass.premiumRewards, &Line::rewardPos_Premium);
    std::vector<Line> all;
    for (const auto& [points, line] : lines) all.push_back(line);
    return all;
}

void EventBattlePassWindow::refreshRewardList(const Pass& pass) {
    const bool isBought = pass->isBought();
    // The function gets the handler and the purchase state by value, so it holds no reference to
    // this call's arguments and keeps the handler alive for as long as the grid holds it.
    rewardGrid->SetData<EventBattlePassRewardItem>(
        linesOf(*pass->BattlePassData()),
        [=, this](const BattlePassRewardStepByPoint& step, EventBattlePassRewardItem& line) {
            setLine(pass, isBought, step, line);
        });
}

void EventBattlePassWindow::setLine(const Pass& pass, bool isBought, const BattlePassRewardStepByPoint& step,
                                    EventBattlePassRewardItem& line) {
    const auto set = [&](EventBattlePassRewardItemSub& cell, bool isPremium, int32_t pos) {
        // A position of -1 is passed on as it is. Whether the reward was received or is available
        // is asked only after GetReward has returned one, so those two do not see an empty
        // position.
        const RewardItem* const reward = pass->BattlePassData()->GetReward(isPremium, pos);
        // Only the premium cell can be locked; the free one counts as open whether the pass was
        // bought or not.
        cell.initListItem(step.requiredPoint, reward, reward && pass->isReceived(isPremium, pos),
                          reward && pass->isAvailable(isPremium, pos), !isPremium || isBought,
                          [=, this] { ReceiveReward(isPremium, pos); });
    };
    set(*line.itemSubNormal, false, step.rewardPos_Free);
    set(*line.itemSubPremium, true, step.rewardPos_Premium);
}

void EventBattlePassWindow::ReceiveReward(bool isPremium, int32_t idx) {
    NetMsg::BattlePass_GetReward request;
    request.eventId = eventId_;
    request.isPremium = isPremium;
    request.rewardIndex = idx;
    // The reply only brings up a message. Nothing is marked as received here: the cells take that
    // from the handler at the next redraw.
    ask(this, request, [](const NetMsg::BattlePass_GetReward::Result& reply) {
        Toast::ShowMsg(Toast::Key(reply.mailSent ? "store.mailsent" : "battlepass.reward"));
    });
}

// --- The premium track ---

const StoreData* EventBattlePassWindow::premiumEntry() const {
    // Null when the pass is over or names no store entry. refreshPrice and OnBuyPass then offer
    // nothing for sale.
    const Pass shown = pass();
    const std::string id = shown ? shown->BattlePassData()->premiumStoreId.get() : "";
    return id.empty() ? nullptr : Data::StoreTable()->Get(id);
}

void EventBattlePassWindow::refreshPrice(bool isBought) {
    const StoreData* const entry = premiumEntry();
    // Without a store entry both objects are hidden; with one, exactly one of them is shown.
    EngineHelper::setActive(objBuyBtn, entry && !isBought);
    EngineHelper::setActive(objBuyComplete, entry && isBought);
    if (entry) buyPriceInfo->Set(entry->GetPrice(0), 1);
}

void EventBattlePassWindow::OnBuyPass() {
    const StoreData* const entry = premiumEntry();
    if (!entry) return;
    // The checks stop at the first that fails: the purchase count, then the kind of price on this
    // platform, and only then is the player asked.
    if (!StoreHelper::isAbleCheckPurchasedCount(entry->id))
        return Toast::ShowMsg(Toast::Key("battlepass.purchase"));
    const bool isForMoney = entry->GetPrice(0).paymentType == RewardType::Cash;
    if (isForMoney && PlatformUtil::marketType() == Platform::Standalone)
        return void(MessageWindow::ShowOk("battlepasspcnotable"));
    const auto answered = [self = Ref(this), asked = eventId_, entry](MessageWindowResultType answer) {
        // The answer comes later, when the window may be gone, may show another event, or the pass
        // may have ended. The pointer to the entry is compared with a fresh lookup before it is
        // used, so a Yes buys only what the question was about.
        const bool isOn = self && self->eventId_ == asked && self->premiumEntry() == entry;
        if (isOn && answer == MessageWindowResultType::Yes) DoBuy(nullptr, {*entry});
    };
    MessageWindow::ShowYesNo("battlepasspremium", answered);
}

void EventBattlePassWindow::tellPartner(bool isBought, int32_t points) const {
    using enum PelandroMgr::AddEventType;
    // This runs at each redraw, so what was reported has to be remembered: the purchase as a flag,
    // the points as the last number seen.
    if (isBought && !ClientSaveData::AdjustBattlePassBuy.get()) {
        PelandroMgr::EventCheck(AE_BattlePass_Buy);
        ClientSaveData::AdjustBattlePassBuy.set(true);
    }
    const int32_t before = ClientSaveData::AdjustBattlePassPoint.get();
    // A mark is reported when the points pass it since the last redraw. Going from 900 to 2100
    // reports both marks, going from 1200 to 1500 reports neither.
    if (points >= 1000 && before < 1000) PelandroMgr::EventCheck(AE_BattlePass_Point_1K);
    if (points >= 2000 && before < 2000) PelandroMgr::EventCheck(AE_BattlePass_Point_2K);
    // A lower number is saved too, so after a fall from 1500 to 0 the first mark can be reported
    // again.
    if (points != before) ClientSaveData::AdjustBattlePassPoint.set(points);
}

} // namespace game
