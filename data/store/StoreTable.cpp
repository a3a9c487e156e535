#include "data/store/StoreTable.h"

#include <algorithm>

#include "core/time/TimeUtil.h"

namespace game {

std::vector<const StoreData*> StoreTable::findByPaymentType(RewardType type) const {
    return findBy([&](const StoreData& entry) { return entry.priceInfo.paymentType == type; });
}

std::vector<const StoreData*> StoreTable::findGuildStore(int32_t guildLevel) const {
    return findBy([&](const StoreData& entry) {
        const bool forLevel = entry.guildLevel == guildLevel || (entry.guildLevel == 0 && guildLevel != -1);
        return forLevel && std::ranges::find(entry.menu, StoreMenuCategory::Guild) != entry.menu.end();
    });
}

std::vector<const StoreData*> StoreTable::findByMenuCategory(StoreMenuCategory menu,
                                                             std::string_view buildStage) const {
    std::vector<const StoreData*> found;
    const auto* const entries = listByMenu_.find(menu);
    if (!entries) return found;
    const DateTimeOffset now = TimeUtil::Now().toLocal();
    std::ranges::copy_if(*entries, std::back_inserter(found), [&](const StoreData* entry) {
        return entry->IsActivated(now) && entry->checkByBuildStage(buildStage);
    });
    return found;
}

void StoreTable::OnPostLoadData(bool) {
    listByMenu_.clear();
    for (const StoreData* entry : GetAll()) {
        for (const StoreMenuCategory menu : entry->menu) listByMenu_[menu].push_back(entry);
    }
}

} // namespace game
