/*
 * Builds the list of entries for a menu, or takes a ready one, and keeps it current as sales end.
 * offersOf narrows the table by build stage, locks, in-app purchase and events; GetStoreItemList
 * then resolves the groups and sorts. Both forms of Set store their state and call InvalidateNow,
 * whose DoInvalidate refills the grid and books the next redraw.
 */
#include "client/store/window/StorePanel.h"

#include <algorithm>

#include "client/news/events/EventDataManager.h"
#include "client/store/StoreLockManager.h"
#include "client/store/cells/StoreListItem.h"
#include "client/ui/windows/Window.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "data/store/StoreTable_Group.h"

namespace game {

AUTHORED(StorePanel, WidgetBase, rows<StoreListItem>(grid))

// --- What there is ---

static StoreTable::CheckActivated onSale() {
    return {TimeUtil::Now().toLocal(), toText(BuildSetting::currentSetting().buildStage)};
}

// What is for sale, whoever may buy it.
static StoreHelper::Entries offersOf(StoreMenuCategory menu) {
    auto all = Data::LoadedTable<StoreTable>().findByMenuCategory(menu, onSale().buildStage);
    all = StoreHelper::checkIapAble(StoreLockManager::checkLocked(all));
    const EventDataManager* const events = EventDataManager::Instance;
    return events ? events->checkUnable(all) : all;
}

StoreHelper::Entries StorePanel::GetStoreItemList(StoreMenuCategory menu) {
    auto all = StoreHelper::checkStoreGroup(offersOf(menu));
    // Stable, so entries with the same order value keep the sequence in which they came.
    std::ranges::stable_sort(all, {}, &StoreData::order);
    return all;
}

// Whether the menu has nothing to offer. Entries in a chain only count if one of their steps can be bought.
bool StorePanel::isEmpty(StoreMenuCategory menu) {
    const auto all = offersOf(menu);
    const auto& groups = Data::LoadedTable<StoreTable_Group>();
    // The filters return true for what this character can't have. Entries of a group are left to
    // checkStoreGroup, which runs only if no plain entry was found.
    const bool hasPlain = std::ranges::any_of(all, [&](const StoreData* each) {
        return !StoreHelper::FilterRaceType(*each) && !StoreHelper::FilterLevel(*each) &&
               !groups.findGroupUnit(each->id);
    });
    return !hasPlain && StoreHelper::checkStoreGroup(all).empty();
}

// --- The list ---

void StorePanel::Set(StoreMenuCategory menu, Callback callback, bool needResetPos) {
    currentMenu_ = menu;
    callback_ = std::move(callback);
    InvalidateNow();
    if (needResetPos) SetScrollPos({0, 1});
}

void StorePanel::Set(StoreHelper::Entries storeDatas, Callback callback) {
    // None tells DoInvalidate to keep list_ instead of fetching a menu's entries over it.
    currentMenu_ = StoreMenuCategory::None;
    list_ = std::move(storeDatas);
    callback_ = std::move(callback);
    InvalidateNow();
}

void StorePanel::DoInvalidate() {
    if (currentMenu_ != StoreMenuCategory::None) {
        list_ = GetStoreItemList(currentMenu_);
    } else {
        // Dropped for good: an entry erased from a given list comes back only with another Set.
        std::erase_if(list_, [now = onSale()](const StoreData* each) { return now.CheckNot(*each); });
    }
    grid->SetData<StoreListItem>(list_, [this](const StoreData*, StoreListItem& cell) {
        cell.callback = [this](const StoreData& pressed) {
            // Looked up at the press, so a cell calls the callback of the latest Set.
            if (callback_) callback_(pressed);
        };
    });
    redrawAtNextEnd();
}

void StorePanel::redrawAtNextEnd() {
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    for (const StoreData* each : list_) {
        if (each->periodEnd.absent()) continue;
        const DateTimeOffset end = PeriodDateTime::GetAbsDate(each->periodEnd, now, false);
        // One second late, so that the period is over when the list is redrawn: an end at 12:00:00
        // asks for 12:00:01.
        InvalidateAtTick(end.utcTicks() + DateTimeOffset::ticksPerSecond);
    }
}

void StorePanel::setGridPosToData(const StoreData& data) {
    // Compares addresses, not ids. An entry that is not in the list leaves the position alone.
    const auto found = std::ranges::find(list_, &data);
    if (found != list_.end()) grid->setPos(static_cast<int32_t>(found - list_.begin()));
}

} // namespace game
