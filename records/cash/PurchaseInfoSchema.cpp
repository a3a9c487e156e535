/*
 * Works out how a purchase stands from two stored numbers, its progress and its voided status, and
 * describes its row to the database. GetState looks at the voided status first and uses the
 * progress where that leaves the answer open. IsPurchasing and CanBeConfirmed build on that state,
 * while IsCancelable reads the progress itself. The rest gives the row conditions, the key and the
 * synced columns.
 */
#include "records/cash/PurchaseInfoSchema.h"

#include "core/time/TimeUtil.h"
#include "records/base/DbTable.h"
#include "records/base/RowCondition.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// The progress comes from a plain integer column, so it may hold a number that the enum does not
// name. Such a number falls through the switch and gives Unknown.
PurchaseState stateOf(ePurchaseProgress progress) {
    switch (progress) {
        case ePurchaseProgress::Canceled:
            return PurchaseState::Canceled;
        case ePurchaseProgress::WaitingForReceipt:
            return PurchaseState::WaitingForReceipt;
        case ePurchaseProgress::ReadyForConfirm:
            return PurchaseState::ReadyForConfirm;
        case ePurchaseProgress::Confirmed:
            return PurchaseState::Confirmed;
        case ePurchaseProgress::Error:
            return PurchaseState::ErrorUserNotify;
    }
    return PurchaseState::Unknown;
}

// Only goods that were handed out can be voided. A purchase taken back at any other known
// progress, Error included, counts as cancelled.
PurchaseState stateOfVoided(ePurchaseProgress progress) {
    const PurchaseState state = stateOf(progress);
    if (state == PurchaseState::Unknown) return state;
    return state == PurchaseState::Confirmed ? PurchaseState::Voided : PurchaseState::Canceled;
}

} // namespace

PurchaseState PurchaseInfoSchema::GetState() const {
    switch (GetVoidedStatus()) {
        case ePurchaseVoidedStatus::ePURCAHSE_VOIDED_NONE:
            return stateOf(GetProgress());
        case ePurchaseVoidedStatus::ePURCAHSE_VOIDED:
            return stateOfVoided(GetProgress());
        // Both settle the matter in the player's favour, so the progress no longer counts.
        case ePurchaseVoidedStatus::ePURCAHSE_REPURCHASE:
        case ePurchaseVoidedStatus::ePURCAHSE_DEV_VOIDED:
            return PurchaseState::Confirmed;
    }
    return PurchaseState::Unknown;
}

bool PurchaseInfoSchema::Check(std::string_view deviceId, uint64_t userNid, uint64_t teamId,
                               std::string_view storeId) const {
    return this->deviceId == deviceId && this->userNid == userNid && this->teamId == teamId &&
           this->storeId == storeId;
}

bool PurchaseInfoSchema::IsCancelable() const {
    // Reads the progress and not GetState, so the voided status plays no part here. A wait of just
    // CANCELABLE_TIME is enough.
    return GetProgress() == ePurchaseProgress::WaitingForReceipt &&
           TimeUtil::GetElapsedUSec(createTime) >= CANCELABLE_TIME;
}

bool PurchaseInfoSchema::IsPurchasing() const {
    const PurchaseState state = GetState();
    return state == PurchaseState::WaitingForReceipt || state == PurchaseState::ReadyForConfirm;
}

bool PurchaseInfoSchema::CanBeConfirmed() const {
    // Must come before the look at the state: a purchase that was taken back while ReadyForConfirm
    // has the state Canceled and would pass the test below.
    if (GetVoidedStatus() == ePurchaseVoidedStatus::ePURCAHSE_VOIDED) return false;
    const PurchaseState state = GetState();
    return state == PurchaseState::ReadyForConfirm || state == PurchaseState::Canceled;
}

RowCondition PurchaseInfoSchema::QueryWhere() const {
    return BuildWhere(payload);
}

RowCondition PurchaseInfoSchema::BuildWhere(const std::string& payload) {
    return Column("payload") == payload;
}

RowCondition PurchaseInfoSchema::BuildUserAll(uint64_t userNid) {
    return Column("userNid") == userNid;
}

DbTable PurchaseInfoSchema::dbTable() {
    return {.generatedKey = "payload"};
}

void PurchaseInfoSchema::sync(ISynchronizer& s) {
    s.sync("payload", payload);
    s.sync("storeId", storeId);
    s.sync("marketType", marketType);
    s.sync("gameServerIdx", gameServerIdx);
    s.sync("teamId", teamId);
    s.sync("userNid", userNid);
    s.sync("deviceId", deviceId);
    // Goes as a bare integer, like voidedType, and is not checked on reading.
    s.sync("progress", progress);
    s.sync("createTime", createTime);
    s.sync("completeTime", completeTime);
    s.sync("purchaseTime", purchaseTime);
    s.sync("voidedTime", voidedTime);
    s.sync("voidedPayload", voidedPayload);
    s.sync("voidedType", voidedType);
}

} // namespace game
