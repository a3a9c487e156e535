#include "client/widgets/timers/DungeonTicketTimerWidget.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/net/stores/IStore.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ask.h"
#include "client/widgets/texts/ItemDescTool.h"
#include "client/widgets/timers/BattleTimer.h"
#include "core/time/TimeStringUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/store/StoreData.h"
#include "engine/templates/Authored.h"
#include "messages/tickets/Tickets.h"
#include "records/tickets/TicketSchema.h"

namespace game {

AUTHORED(DungeonTicketTimerWidget, WidgetBase, secOnly, tmp_labelTimer,
         within(optional(objMoreTime), Btn_BuyTicket, tmp_remain_moreTimeItem))

void DungeonTicketTimerWidget::onCreate() {
    if (objMoreTime) objMoreTime->setActive(true);
    GUIHelper::AddButtonHandler(Btn_BuyTicket, [this] { OnBuy(); });
}

void DungeonTicketTimerWidget::Init(ContentType contentType) {
    contentType_ = contentType;
    isExiting = false;
    UpdateMoreTimeItemCount();
}

const ContentsUnlockData* DungeonTicketTimerWidget::row() const {
    const auto* const table = Data::GetTable<ContentsUnlockTable>();
    return table ? table->Get(contentType_) : nullptr;
}
int32_t DungeonTicketTimerWidget::recharged() const {
    const TeamInfo* const team = Session::getTeamInfo();
    return team ? team->GetTicketRechargedCount(contentType_, TimeUtil::getGameDay()) : 0;
}

void DungeonTicketTimerWidget::UpdateMoreTimeItemCount() {
    const int32_t most = row() ? row()->maxRechargeCount : 0;
    GUIHelper::setRate(tmp_remain_moreTimeItem, most - recharged(), most);
}

// --- The time ---

// Before the present game day the stay was paid with yesterday's tickets.
void DungeonTicketTimerWidget::UpdateElapsedSec(uint32_t startUsec, uint32_t endUsec) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team || isExiting) return;
    const int32_t today = TimeUtil::getGameDay();
    const uint32_t from = std::max(startUsec, TimeUtil::CalcEndOfDayInUSec(today - 1));
    const int32_t left =
        team->GetTicketRemain(contentType_, today) - TicketSchema::CalcUsedTicket(from, endUsec);
    DoSetRemainSec(static_cast<float>(std::max(left, 0)));
    UpdateMoreTimeItemCount();
}

void DungeonTicketTimerWidget::DoSetRemainSec(float seconds) {
    const int32_t whole = BattleTimer::wholeSeconds(seconds);
    tmp_labelTimer->setText(secOnly || whole <= 59 ? format("{0:00}", whole)
                                                   : format("{0:00} : {1:00}", whole / 60, whole % 60));
}

// --- More of it ---

bool DungeonTicketTimerWidget::CheckMoreTimeItem(ItemType& item, int32_t& price) const {
    const ContentsUnlockData* const data = row();
    const TeamInfo* const team = Session::getTeamInfo();
    if (!data || !team) return false;
    item = data->rechargePriceType;
    price = data->rechargePrice;
    return team->inventory.hasMaterial(static_cast<int32_t>(item), price);
}

void DungeonTicketTimerWidget::OnBuy() {
    const ContentsUnlockData* const data = row();
    if (!data) return;
    const int32_t most = data->maxRechargeCount, count = recharged();
    if (count >= most) {
        MessageWindow::ShowOk("maxdailyrechargecount");
        return;
    }
    ItemType item = ItemType::None;
    int32_t price = 0;
    const bool isAffordable = CheckMoreTimeItem(item, price);
    const std::string name = ItemDescTool::BuildName(item);
    if (!isAffordable) return offerStore(item, name);
    const std::string time =
        TimeStringUtil::GetTimeString(data->rechargeableTime, TimeStringUtil::fmtStr.plain);
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        if (self && answer == MessageWindowResultType::Yes) self->buy();
    };
    MessageWindow::ShowYesNo("addpaidtickets", answered, {name, price, time, most, most - count, most});
}

// Also when the player has left the dungeon meanwhile.
void DungeonTicketTimerWidget::buy() {
    NetMsg::AddPaidTickets request;
    request.contentType = contentType_;
    ask(this, request, [this](const NetMsg::AddPaidTickets::Result&) { UpdateMoreTimeItemCount(); });
}

void DungeonTicketTimerWidget::offerStore(ItemType item, const std::string& name) {
    const StoreMenuCategory menu = IStore::get().FindMenuCategory(item, StoreMenuCategory::None);
    if (menu == StoreMenuCategory::None || !StoreData::IsAbleMenu(menu)) return;
    const auto answered = [menu](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        if (!ContentLocks::get().isLock(ContentLockType::Store, true)) IStore::get().open(menu, nullptr);
    };
    MessageWindow::ShowYesNo("gotoshop_insufficientitem", answered, {name});
}

} // namespace game
