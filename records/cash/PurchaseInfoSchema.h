#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// How far the servers are with a purchase.
GAME_ENUM(ePurchaseProgress, Canceled = -1, WaitingForReceipt, ReadyForConfirm, Confirmed, Error = 1000)

// Whether the platform has taken a purchase back. From ePURCAHSE_REPURCHASE on that is settled: the player
// has paid again, or keeps the goods.
GAME_ENUM(ePurchaseVoidedStatus, ePURCAHSE_VOIDED_NONE, ePURCAHSE_VOIDED, ePURCAHSE_REPURCHASE,
          ePURCAHSE_DEV_VOIDED)

// What both together mean for the player.
GAME_ENUM(PurchaseState, Unknown, WaitingForReceipt, ReadyForConfirm, Confirmed, Canceled, Voided,
          ErrorUserNotify)

// A purchase for real money through a platform's store. Times are in USec.
class PurchaseInfoSchema : public ISyncObjectNullable, public ISchema {
public:
    static constexpr uint32_t CANCELABLE_TIME = 3600; // seconds

    Text payload; // the key
    Text storeId;
    int32_t marketType = 0; // the Platform that sold it
    int32_t gameServerIdx = 0;
    uint64_t teamId = 0;
    uint64_t userNid = 0; // the account
    Text deviceId;
    int32_t progress = 0; // an ePurchaseProgress
    uint32_t createTime = 0;
    uint32_t completeTime = 0;
    uint32_t purchaseTime = 0; // on the platform
    uint32_t voidedTime = 0;
    Text voidedPayload;     // of a repurchase: the purchase that it replaces
    int32_t voidedType = 0; // an ePurchaseVoidedStatus

    ePurchaseProgress GetProgress() const { return ePurchaseProgress{progress}; }
    ePurchaseVoidedStatus GetVoidedStatus() const { return ePurchaseVoidedStatus{voidedType}; }
    PurchaseState GetState() const;

    // Whether it belongs to them.
    bool Check(std::string_view deviceId, uint64_t userNid, uint64_t teamId, std::string_view storeId) const;

    // Whether it has waited for its receipt for CANCELABLE_TIME.
    bool IsCancelable() const;
    bool IsRepurchasable() const { return GetState() == PurchaseState::Voided; }
    bool IsPurchasing() const;
    bool IsCanceled() const { return GetState() == PurchaseState::Canceled; }
    // A cancelled purchase can be, when its receipt comes after all, but not one that the platform took back.
    bool CanBeConfirmed() const;

    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(const std::string& payload);
    static RowCondition BuildUserAll(uint64_t userNid); // all purchases of an account
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
