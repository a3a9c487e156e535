/*
 * Holds the server's locks on store entries by store id, and answers whether an entry is locked,
 * disabled or listed. Each start of a battle stage asks for the list, which comes in parts through
 * onList, while onChange takes single changes, also between two parts. Both ignore what comes
 * while there is no team info.
 */
#include "client/store/StoreLockManager.h"

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/windows/WindowManager.h"
#include "data/store/StoreData.h"

namespace game {

namespace {
// A locked entry is not listed; a disabled one still can be, see isListed. An id without a lock
// reads as 0.
constexpr int32_t locked = 1, disabled = 2;
}

int32_t StoreLockManager::lockOf(std::string_view storeId) {
    const int32_t* const lock = Instance ? Instance->storeLockDic_.find(storeId) : nullptr;
    return lock ? *lock : 0;
}
bool StoreLockManager::isLock(std::string_view storeId) {
    return lockOf(storeId) == locked;
}
bool StoreLockManager::isDisable(std::string_view storeId) {
    return lockOf(storeId) == disabled;
}

bool StoreLockManager::isListed(const StoreData& entry) {
    return StoreData::IsAbleMenu(entry.menu) && !isLock(entry.id);
}

// --- The server's list ---

Routine StoreLockManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &StoreLockManager::onList, true);
        client->SubscribePacket(this, &StoreLockManager::onChange, true);
    }
    co_return;
}
void StoreLockManager::OnBattleStageInit(const FieldData&) {
    NetMsgExtension::Request(NetMsg::GetStoreLockList());
}

void StoreLockManager::onList(const NetMsg::GetStoreLockList::Result_StoreLock& part) {
    if (!Session::getTeamInfo()) return;
    if (part.isStart()) storeLockDic_.clear();
    for (const auto& each : part.infolist) {
        // If a change sets an entry to 2 after the first part has cleared the map, a later part
        // with 1 for it is passed over and 2 stays.
        if (each && !storeLockDic_.contains(each->storeId)) // one change may have overtaken it
            storeLockDic_.add(each->storeId, each->lockType);
    }
    // Windows are drawn anew once, after the last part, and not with half a list.
    if (part.isEnd()) WindowManager::Invalidate();
}
void StoreLockManager::onChange(const NetMsg::StoreLockInfo& change) {
    if (!Session::getTeamInfo() || !change.storeLockInfo) return;
    const StoreLockInfoScheme& lock = *change.storeLockInfo;
    // The id is removed only for type 0. If it was not there, 0 is stored instead, which reads as
    // open and keeps a later part of the list from adding a lock for it.
    const bool isOpenAgain = lock.lockType == 0 && storeLockDic_.remove(lock.storeId);
    if (!isOpenAgain) storeLockDic_[lock.storeId] = lock.lockType;
    WindowManager::Invalidate();
}

} // namespace game
