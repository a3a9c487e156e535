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

void ItemUsageMgr::onFrame() {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::erase_if(itemCooltimes_, [=](const ItemUsageData& each) { return each.endCoolTime < now; });
    for (ItemUsageData& each : itemCooltimes_) each.remaintime = static_cast<float>(each.endCoolTime - now);
}

} // namespace game
