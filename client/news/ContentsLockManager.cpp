/*
 * Keeps the server's locks in two forms: a dictionary that lockCheck reads, and flags set on the
 * rows of data tables. Each battle stage asks for the whole list, which replaces the dictionary
 * and reopens rows that are no longer listed; single packets change both in between. Either way
 * each lock passes through processContentsLock, and the crystal flag is worked out again at the
 * end.
 */
#include "client/news/ContentsLockManager.h"

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "records/cash/CashSchema.h"
#include "records/locks/ContentLockUtil.h"

namespace game {

constinit Event<const ContentsLockInfoScheme&> ContentsLockManager::closed;

Routine ContentsLockManager::DoInit(TaskToken) {
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &ContentsLockManager::onLock, true);
        client->SubscribePacket(this, &ContentsLockManager::onUnLock, true);
    }
    co_return;
}

void ContentsLockManager::OnBattleStageInit(const FieldData& fieldData) {
    field_ = &fieldData;
    reqContentsLockList();
}

void ContentsLockManager::reqContentsLockList() {
    using NetMsg::GetContentsLockList;
    // The answer may come after this module has gone, so it is taken only if the reference still
    // holds.
    const auto answered = [self = Ref(this)](const GetContentsLockList::Result& reply) {
        if (self) self->takeList(reply.infolist);
    };
    NetMsgExtension::Request(GetContentsLockList(), NetMsgExtension::OnResult<GetContentsLockList>(answered));
}

// --- Who asks ---

ContentLocks::LockType ContentsLockManager::lockCheck(ContentLockType type, const std::string& subInfo) {
    // The present field is asked first, so a type that it closes gives BattleType whatever locks_
    // holds for it.
    if (field_ && field_->CheckContentLock(type)) return LockType::BattleType;
    return locks_.Get(type, subInfo);
}

// Closed towns are skipped, and a later one wins only if the warp to it costs strictly less: costs
// of 300, 100 and 100 give the second town. From an unknown field no costs are compared, and the
// first open town stays. If all are closed, the last town is returned all the same.
std::string ContentsLockManager::getSafeField(const std::string& curFieldId) {
    const auto& towns = Data::LoadedTable<GameParameters>().townIds;
    const FieldTable& fields = *Data::FieldTable();
    const FieldData* const here = fields.Get(curFieldId);
    std::string safe;
    int32_t least = 0;
    for (const std::string& town : towns) {
        if (lockCheck(ContentLockType::Map, town) != LockType::None) continue;
        const FieldData* const field = fields.Get(town);
        const int32_t cost = here && field ? fields.getWarpCost(here, field) : 0;
        if (!safe.empty() && !(here && field && cost < least)) continue;
        safe = town;
        least = cost;
    }
    return safe.empty() && !towns.empty() ? towns.back() : safe;
}

// --- What the server says ---

void ContentsLockManager::updateLockInfo(const Lock& lockInfo, bool added) {
    if (!Session::getTeamInfo() || !lockInfo) return;
    // Type 0 stands for no lock, so the entry is removed instead of stored.
    if (lockInfo->lockType == 0) {
        locks_.Remove(lockInfo->contentLockType, *lockInfo->lockSubInfo);
    } else {
        locks_.Set(lockInfo->contentLockType, *lockInfo->lockSubInfo, LockType{lockInfo->lockType});
    }
    processContentsLock(lockInfo, added);
    unifyCrystals();
    if (crystalLock() != LockType::None) {
        Toast::ShowMsg(Toast::Key("contents.locked." + toLower(toText(crystalLock()))));
    }
}

// Takes over the server's list. What was closed and is no longer in the list is open again.
void ContentsLockManager::takeList(const List<Lock>& infolist) {
    locks_.Clear();
    // The old locks are set aside because lockRow fills rowLocks_ anew during the loop. If A and B
    // were locked and the list now has B and C, only A is reopened below.
    const auto before = std::exchange(rowLocks_, {});
    for (const Lock& each : infolist) {
        if (!each) continue;
        locks_.Set(each->contentLockType, *each->lockSubInfo, LockType{each->lockType});
        processContentsLock(each, true);
    }
    for (const auto& [key, lock] : before) {
        if (!rowLocks_.contains(key)) lockRow(lock, false);
    }
    unifyCrystals();
}

// Whether crystals of all kinds count as one sum. That holds for the account, whatever the present field
// closes.
void ContentsLockManager::unifyCrystals() const {
    CashSchema::CrystalUnified = crystalLock() == LockType::None;
}

void ContentsLockManager::processContentsLock(const Lock& lockInfo, bool added) {
    const ContentLockType type = lockInfo->contentLockType;
    // Entries of a full list come through here too, so closed can fire again for the same lock at
    // a later battle stage. The unlocking of a chat or map goes to lockRow instead.
    if (lockInfo->IsLocked() && (type == ContentLockType::Chat || type == ContentLockType::Map)) {
        closed(*lockInfo);
    } else {
        lockRow(lockInfo, added);
    }
}

void ContentsLockManager::lockRow(const Lock& lockInfo, bool added) {
    const ILockableData* const row = ContentLockUtil::GetLockableData(*lockInfo);
    // A lock without a row is not remembered, so rowLocks_ holds only what takeList may have to
    // undo.
    if (!row) return;
    row->SetContentLock(ContentLockUtil::GetDisableOverrideValue(added, *lockInfo));
    if (added) {
        rowLocks_[lockInfo->key()] = lockInfo;
    } else {
        rowLocks_.erase(lockInfo->key());
    }
    Logger::Log(format("ContentsLockManager.processContentsLock({0}): {1} {2} {3} {4}",
                       row->IsContentLocked(), lockInfo->contentLockType, *lockInfo->lockSubInfo,
                       lockInfo->lockType, added));
}

} // namespace game
