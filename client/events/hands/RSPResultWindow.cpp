/*
 * Shows the won or the lost half of the result with its sound, and fills the grid with the event's
 * rewards for a winner. It only displays them; the window beneath asks the server for the prize.
 */
#include "client/events/hands/RSPResultWindow.h"

#include <algorithm>

#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/social/MailDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/events/EventDataInfo.h"
#include "records/mail/MailRewardItem.h"

namespace game {

AUTHORED(RSPResultWindow, WidgetBase, bg, within(win, rows<ItemIconWidget>(itemGrid), btnWinOK),
         within(lose, btnLoseOK))

void RSPResultWindow::onCreate() {
    for (const auto& button : {bg, btnWinOK, btnLoseOK}) onClick(button, [this] { Close(); });
}

void RSPResultWindow::Set(const EventDataInfo& event, bool isWin) {
    Show(true);
    EngineHelper::setActive(win, isWin);
    EngineHelper::setActive(lose, !isWin);
    SoundPlayer::PlaySfx(isWin ? "rsp_win" : "rsp_lose");
    // The loser's half has no grid, so whatever an earlier win left in the hidden one can stay.
    if (!isWin) return;
    std::vector<std::shared_ptr<MailRewardItem>> items;
    // Units without an item are left out here, because the lambda below dereferences each one.
    for (const auto& unit : *event.rewards) {
        if (unit && unit->rewardItem) items.push_back(unit->rewardItem);
    }
    // As many columns as items, within 1 to 4: 3 items give 3 columns, 6 give 4 and so a second
    // row, and none still gives 1.
    itemGrid->fixedColumns = std::clamp(static_cast<int32_t>(items.size()), 1, 4); // in the middle
    itemGrid->SetData<ItemIconWidget>(
        items, [](const auto& item, ItemIconWidget& icon) { MailRewardItemDescTool::SetIcon(*item, &icon); });
}

} // namespace game
