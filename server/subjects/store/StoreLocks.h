#pragma once

#include <map>
#include <string>

#include "messages/events/StoreLocks.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/subjects/Announcements.h"

namespace game {

// The entries of the store that whoever runs the server has closed: 1 nobody sees them, 2 nobody can buy
// them.
struct StoreLocks {
    List<std::shared_ptr<StoreLockInfoScheme>> locks;
    void sync(ISynchronizer& s) { s.sync("locks", locks); }

    bool has(std::string_view storeId) const {
        return std::ranges::any_of(locks, [&](const auto& each) { return each->storeId == storeId; });
    }
};
inline const SharedState<StoreLocks> storeLocks("storelocks");

// Closes an entry of the store as above, and tells all who play. 0 opens it again.
inline void lockInStore(GameServer& server, const std::string& storeId, int32_t lockType) {
    NetMsg::StoreLockInfo news;
    news.storeLockInfo = std::make_shared<StoreLockInfoScheme>();
    news.storeLockInfo->storeId = storeId;
    news.storeLockInfo->lockType = lockType;
    auto& locks = storeLocks.of(server).locks.edit();
    std::erase_if(locks, [&](const auto& each) { return each->storeId == storeId; });
    if (lockType != 0) locks.push_back(news.storeLockInfo);
    tellAll(server, news);
}

} // namespace game
