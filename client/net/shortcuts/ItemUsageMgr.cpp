#include "client/net/shortcuts/ItemUsageMgr.h"

#include <algorithm>

#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"

namespace game {

const ItemUsageMgr::ItemUsageData* ItemUsageMgr::getItemUsageData(ItemType eType) const {
    const uint64_t teamId = Session::teamId();
    const auto found = std::ranges::find_if(itemCooltimes_, [=](const ItemUsageData& each) {
        return each.teamId == teamId && each.etype == eType;
    });
    return teamId == 0 || found == itemCooltimes_.end() ? nullptr : &*found;
}

bool ItemUsageMgr::insertCoolTime(ItemType eType, float cooltime) {
    if (Session::teamId() == 0 || hasItemUsageData(eType)) return false;
    const uint32_t end = TimeUtil::GetCurrentUSec() + static_cast<uint32_t>(cooltime);
    itemCooltimes_.push_back({Session::teamId(), eType, end, cooltime, cooltime});
    return true;
}

void ItemUsageMgr::removeCoolTime(ItemType eType) {
    const ItemUsageData* const running = getItemUsageData(eType);
    if (running) itemCooltimes_.erase(itemCooltimes_.begin() + (running - itemCooltimes_.data()));
}

// Also ends those that the clock of the server has left far ahead, when it was set right: they would last as
// much longer. It is corrected by a second now and then.
void ItemUsageMgr::onFrame() {
    constexpr uint32_t correction = 5; // seconds, at most
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(itemCooltimes_, [=](const ItemUsageData& each) {
        const uint32_t latest = now + static_cast<uint32_t>(each.totaltime) + correction;
        return each.endCoolTime < now || each.endCoolTime > latest;
    });
    for (ItemUsageData& each : itemCooltimes_) each.remaintime = static_cast<float>(each.endCoolTime - now);
}

} // namespace game
