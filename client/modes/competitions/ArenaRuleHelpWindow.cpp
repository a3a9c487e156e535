/*
 * Fills the arena's rule help from the reward table: a text, and a list with a row for each band
 * of ranks and the items it brings. DoInvalidate works out where the bands begin and end and hands
 * them to the rows' Set, which picks the wording for a single rank or for a range.
 */
#include "client/modes/competitions/ArenaRuleHelpWindow.h"

#include <utility>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/modes/ClearRewardWidget.h"
#include "client/ui/windows/Window.h"
#include "data/modes/ArenaTable.h"

namespace game {

AUTHORED(ArenaRuleHelpWindow, WidgetWindow, tmp_text, rows<ArenaRuleHelpRewardWidget>(rewardGrid))
AUTHORED(ArenaRuleHelpRewardWidget, Component, tmp_rank, tmp_rankRange, rows<ItemIconWidget>(rewards))

void ArenaRuleHelpRewardWidget::Set(int32_t first, int32_t last, const std::string& rewardId) {
    tmp_rank->object()->setActive(first == last);
    tmp_rankRange->object()->setActive(first != last);
    tmp_rank->setText(textOf("formatstr", "rank", {last}));
    tmp_rankRange->setText(textOf("formatstr", "rankrange", {first, last}));
    rewards->SetData<ItemIconWidget>(ClearRewardWidget::itemsOf(rewardId),
                                     [](const RewardItem& item, ItemIconWidget& icon) { icon.Set(item); });
}

void ArenaRuleHelpWindow::DoInvalidate() {
    tmp_text->setText(textOf("arena", "rankhelp"));
    const ArenaData* const arena = Data::ArenaTable()->findArenaData("normal");
    if (!arena) return;
    std::vector<std::pair<int32_t, ArenaRewardInfo>> bands; // from a rank to that of the reward
    // An entry names the last rank of its band, so a band begins one past the end of the one
    // before, and the first at its own rank. Ranks 1, 3 and 10 give 1 to 1, 2 to 3 and 4 to 10.
    // This needs rankRewards in ascending order.
    for (const ArenaRewardInfo& each : arena->rankRewards)
        bands.emplace_back(bands.empty() ? each.rank : bands.back().second.rank + 1, each);
    rewardGrid->SetData<ArenaRuleHelpRewardWidget>(
        bands, [](const auto& band, ArenaRuleHelpRewardWidget& row) {
            row.Set(band.first, band.second.rank, band.second.reward);
        });
}

} // namespace game
