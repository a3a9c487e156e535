/*
 * Builds the list of one tab from the stone table and feeds it to the grid. Set stores the tab and
 * the callback and calls UpdateFiltered, which filters, sorts and settles the selection; the
 * grid's cells are then filled by index into filtered_. Filter choices, inventory and levels are
 * read only during an update, so a change to them shows after the next one.
 */
#include "client/collections/stones/BrekStoneListWidget.h"

#include <algorithm>
#include <utility>

#include "client/app/storage/ClientSaveData.h"
#include "client/collections/stones/BrekStoneListItem.h"
#include "client/ui/windows/Window.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

AUTHORED(BrekStoneListWidget, WidgetBase, rows<BrekStoneListItem>(grid), includeCompleted, optional(nothing))

void BrekStoneListWidget::onCreate() {
    includeCompleted->callback = [this](TabMenu&) { ToggleIncludeCompleted(); };
}

void BrekStoneListWidget::Set(BrekStoneTabType type, Callback callback) {
    callback_ = std::move(callback);
    type_ = type;
    // Restored before the update, since UpdateFiltered reads the toggle and not the saved setting.
    includeCompleted->setSelected(ClientSaveData::BrekStoneListIncludeCompleted.get());
    UpdateFiltered();
}

void BrekStoneListWidget::ToggleIncludeCompleted() {
    TabMenu::Toggle(*includeCompleted);
    ClientSaveData::BrekStoneListIncludeCompleted.set(includeCompleted->selected());
    UpdateFiltered();
    // The filter may have moved the selection, and the window takes its detail from selected()
    // when it is redrawn.
    WindowManager::Invalidate();
}

// --- Which there are, and in which order ---

namespace {

std::vector<MonsterAbilityType> wantedAbilities(const BrekStoneTable& table) {
    std::vector<MonsterAbilityType> wanted = table.GetUsingAbilityList();
    std::erase_if(wanted, [](auto each) { return !ClientSaveData::GetBrekStoneStatFilterSelected(each); });
    return wanted;
}

bool gives(const BrekStoneData& stone, const std::vector<MonsterAbilityType>& wanted) {
    // Only the buff at level 0 is compared, so an ability that a stone gives only at a higher
    // level does not make it match.
    const BrekStoneBuff* const buff = stone.GetBuff(0);
    return buff && std::ranges::find(wanted, buff->abilityType) != wanted.end();
}

std::pair<int32_t, int32_t> sortOrderOf(const BrekStoneData* stone) {
    const bool hasMaterial = mine().inventory.hasMaterial(static_cast<int32_t>(stone->materialType), 1);
    // Pairs compare by rank and then by id: 0 with material, 1 without, and 2 for a perfect stone
    // whatever the inventory holds.
    return {mine().isBrekStonePerfect(*stone) ? 2 : hasMaterial ? 0 : 1, stone->id};
}

} // namespace

void BrekStoneListWidget::UpdateFiltered() {
    filtered_.clear();
    const BrekStoneTable* const table = Data::GetTable<BrekStoneTable>();
    const auto* const all = table ? table->get(type_) : nullptr;
    if (all && Session::getTeamInfo()) {
        // An empty result means that nothing was chosen, and the condition below then lets every
        // ability through.
        const auto wanted = wantedAbilities(*table);
        const DateTimeOffset now = TimeUtil::Now();
        std::ranges::copy_if(*all, std::back_inserter(filtered_), [&](const BrekStoneData* stone) {
            return stone->IsInEventTime(now) && (wanted.empty() || gives(*stone, wanted)) &&
                   (!includeCompleted->selected() || mine().isBrekStonePerfect(*stone));
        });
        std::ranges::sort(filtered_, {}, sortOrderOf);
    }
    // A selection that is still listed survives the update; otherwise the first stone takes its
    // place. Without a character the list is empty, and the selection becomes none.
    if (std::ranges::find(filtered_, selected_) == filtered_.end())
        selected_ = filtered_.empty() ? nullptr : filtered_.front();
    EngineHelper::setActive(nothing, filtered_.empty());
    grid->SetData(this, true);
}

void BrekStoneListWidget::Set(int32_t idx, SceneObject& cell, bool force) {
    const BrekStoneData* const stone = filtered_[static_cast<std::size_t>(idx)];
    cell.need<BrekStoneListItem>().Set(*stone, stone == selected_, force,
                                       [this](const BrekStoneData& data) { OnClicked(data); });
}

void BrekStoneListWidget::OnClicked(const BrekStoneData& data) {
    selected_ = &data;
    // The callback is copied before the call, because the window's handler sets this list again
    // and so replaces callback_ while it is still running. selected_ is set first, since that
    // handler reads it.
    if (const auto call = callback_) call(data);
}

} // namespace game
