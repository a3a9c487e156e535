/*
 * Shows the ticket time that is left for a content during a stay, and offers to buy more. Init
 * picks the content that the later calls ask about. UpdateElapsedSec then takes the time used
 * today off what the team has left and redraws both labels, while purchases go through MoreTime
 * and refresh the count when they succeed.
 */
#include "client/widgets/timers/DungeonTicketTimerWidget.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/timers/BattleTimer.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"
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
    // Without this a widget that is used again after an exit would keep standing still.
    isExiting = false;
    UpdateMoreTimeItemCount();
}

// --- The time ---

// Counts only the present game day, since what came before was paid with yesterday's tickets.
void DungeonTicketTimerWidget::UpdateElapsedSec(uint32_t startUsec, uint32_t endUsec) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team || isExiting) return;
    const int32_t today = TimeUtil::getGameDay();
    // Yesterday's end is where today begins. A stay that began ten minutes before it counts from
    // there; one that began today counts from its own start.
    const uint32_t from = std::max(startUsec, TimeUtil::CalcEndOfDayInUSec(today - 1));
    const int32_t left =
        team->GetTicketRemain(contentType_, today) - TicketSchema::CalcUsedTicket(from, endUsec);
    DoSetRemainSec(static_cast<float>(std::max(left, 0)));
    // Redrawn here as well, so that the count follows the change of day during a stay.
    UpdateMoreTimeItemCount();
}

void DungeonTicketTimerWidget::DoSetRemainSec(float seconds) {
    const int32_t whole = BattleTimer::wholeSeconds(seconds);
    // The choice is made after rounding up: 58.3 reads "59", but 59.3 becomes 60 and reads "01 :
    // 00".
    tmp_labelTimer->setText(secOnly || whole <= 59 ? format("{0:00}", whole)
                                                   : format("{0:00} : {1:00}", whole / 60, whole % 60));
}

} // namespace game
