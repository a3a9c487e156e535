/*
 * Turns rewards into a grid of titled rows, each with its own grid of icons. rewardValidate
 * filters the items of a table row and appends its points in the form of items, ready for a
 * derived widget to return from getRewards. Drawing goes from DoInvalidate to InvalidateGrid,
 * which fills each ClearRewardItem from its key and the highest key done.
 */
#include "client/modes/ClearRewardWidget.h"

#include <algorithm>
#include <limits>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/IsForMe.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/rewards/RewardTable.h"
#include "data/rewards/RewardTypeUtil.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ClearRewardWidget, WidgetBase, grid)
AUTHORED(ClearRewardItem, Component, optional(cleared), optional(notclear), tmp_title, grid)

// --- What there is ---

static bool isGroup(const RewardItem& item) {
    using enum RewardItem::Type;
    // Relies on the group types standing together in the enum, from ItemGroup to ItemGroupStore.
    return item.type >= ItemGroup && item.type <= ItemGroupStore;
}

// Icons of things count up to the highest int32: more points than that are shown as so many.
static int32_t countOf(int64_t points) {
    // 3000000000 points become 2147483647; the cast alone would turn them negative.
    return static_cast<int32_t>(std::min<int64_t>(points, std::numeric_limits<int32_t>::max()));
}

ClearRewardWidget::Items ClearRewardWidget::rewardValidate(const Items& items,
                                                           const std::vector<RewardPoint>& points) {
    Items shown;
    std::ranges::copy_if(items, std::back_inserter(shown),
                         [](const RewardItem& each) { return !isGroup(each) && isForMe(each); });
    for (const RewardPoint& point : points) {
        const RewardItem::Type type = RewardTypeUtil::Convert(point.type);
        // Points that have no counterpart among the item types get no icon.
        if (type == RewardItem::Type::None) continue;
        RewardItem& made = shown.emplace_back();
        made.type = type;
        made.min = countOf(point.min);
        made.max = countOf(point.max);
    }
    return shown;
}
ClearRewardWidget::Items ClearRewardWidget::itemsOf(const std::string& rewardId) {
    const RewardData* const row = Data::RewardTable()->Get(rewardId);
    return row ? rewardValidate(row->items, row->points) : Items();
}

// --- How it is shown ---

void ClearRewardWidget::DoInvalidate() {
    if (!grid) return;
    InvalidateGrid();
    // Set after the grid has its data, since the position is that of a row.
    grid->setPos(getInitPos());
}
void ClearRewardWidget::InvalidateGrid() {
    const int32_t done = getCleared();
    grid->SetData<ClearRewardItem>(getRewards(), [=, this](const auto& each, ClearRewardItem& row) {
        row.Set(each.first, each.second, getStringFmt(each.first), done);
    });
}

void ClearRewardItem::Set(int32_t key, const ClearRewardWidget::Items& items, const std::string& fmt,
                          int32_t clearIdx) {
    GUIHelper::setText(tmp_title, format(fmt, key));
    // With clearIdx 3, keys 1 to 3 show cleared and key 4 shows notclear; with -1, even key 0 is
    // not done.
    EngineHelper::setActive(cleared, clearIdx >= key);
    EngineHelper::setActive(notclear, clearIdx < key);
    grid->SetData<ItemIconWidget>(items,
                                  [](const RewardItem& item, ItemIconWidget& icon) { icon.Set(item); });
}

} // namespace game
