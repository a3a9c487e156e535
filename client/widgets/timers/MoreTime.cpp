/*
 * Sells more ticket time for a content, with the limit and the price from its row in
 * ContentsUnlockTable. offer goes through its checks in order: no request under way, a row and a
 * team, today's limit, then the price. Only after these does it ask the player and send the
 * request. Who cannot pay is asked about the store instead. bought is called by the server's
 * result, not by the player's yes.
 */
#include "client/widgets/timers/MoreTime.h"

#include "client/net/session/Session.h"
#include "client/net/stores/IStore.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/Ask.h"
#include "core/time/TimeStringUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/store/StoreData.h"
#include "messages/tickets/Tickets.h"
#include "state/tickets/TicketPrice.h"

namespace game {

static const ContentsUnlockData* rowOf(ContentType content) { // null for none
    const auto* const table = Data::GetTable<ContentsUnlockTable>();
    return table ? table->Get(content) : nullptr;
}
static int32_t boughtToday(ContentType content) {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team nothing counts as bought.
    return team ? team->GetTicketRechargedCount(content, TimeUtil::getGameDay()) : 0;
}

void MoreTime::showLeft(Label* label, ContentType content) {
    const ContentsUnlockData* const row = rowOf(content);
    const int32_t most = row ? row->maxRechargeCount : 0;
    // A limit of 3 with one bought today gives 2 of 3.
    GUIHelper::setRate(label, most - boughtToday(content), most);
}

static void offerStore(ItemType item, const std::string& name) {
    const StoreMenuCategory menu = IStore::get().FindMenuCategory(item, StoreMenuCategory::None);
    // The question is put only if there is somewhere to go: the item needs a menu, and that menu
    // must be able to open.
    if (menu == StoreMenuCategory::None || !StoreData::IsAbleMenu(menu)) return;
    const auto answered = [menu](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        // The lock is looked at when the player answers, not when he is asked.
        if (!ContentLocks::get().isLock(ContentLockType::Store, true)) IStore::get().open(menu, nullptr);
    };
    MessageWindow::ShowYesNo("gotoshop_insufficientitem", answered, {name});
}

void MoreTime::offer(Component& asker, ContentType content, std::function<void()> bought) {
    if (mustWait<NetMsg::AddPaidTickets>()) return; // the answer may come before his next yes
    const ContentsUnlockData* const row = rowOf(content);
    const TeamInfo* const team = Session::getTeamInfo();
    if (!row || !team) return;
    const int32_t most = row->maxRechargeCount, count = boughtToday(content);
    // With a limit of 0 this holds at once, so such a content sells nothing.
    if (count >= most) {
        MessageWindow::ShowOk("maxdailyrechargecount");
        return;
    }
    const std::string name = ItemDescTool::BuildName(row->rechargePriceType);
    // Checked after the limit, so that nobody is sent to the store for something he could not use
    // today.
    if (!TicketPrice::canPay(*team, content)) return offerStore(row->rechargePriceType, name);
    // Everything is captured by value, because the answer comes after offer has returned. The
    // asker is held by a Ref and tested again, since it may be gone by then.
    const auto answered = [=, asker = Ref(&asker)](MessageWindowResultType answer) {
        if (!asker || answer != MessageWindowResultType::Yes) return;
        NetMsg::AddPaidTickets request;
        request.contentType = content;
        ask(asker, request, [bought](const NetMsg::AddPaidTickets::Result&) {
            if (bought) bought();
        });
    };
    const std::string time =
        TimeStringUtil::GetTimeString(row->rechargeableTime, TimeStringUtil::fmtStr.plain);
    // The values fill the text by position, so their order must match it. With a limit of 3 and
    // one bought, the last three are 3, 2 and 3.
    MessageWindow::ShowYesNo("addpaidtickets", answered,
                             {name, row->rechargePrice, time, most, most - count, most});
}

} // namespace game
