#pragma once

#include <memory>
#include <string_view>

#include "records/cash/IPurchaseSchema.h"
#include "sync/ISyncObject.h"

namespace game {

class StoreData;

// How often an account has bought one store entry, with all its characters together.
class UserPurchaseSchema : public ISyncObjectNullable, public IPurchaseSchema {
public:
    UserPurchaseSchema() = default;
    explicit UserPurchaseSchema(Text storeId) : storeId_(std::move(storeId)) {}

    const Text& storeId() const override { return storeId_; }

    void sync(ISynchronizer& s) override;

private:
    Text storeId_;
};

// All that an account has bought of the store entries that are limited by account. Times are in USec.
class UserPurchaseInfo : public ISyncObjectNullable {
public:
    List<std::shared_ptr<UserPurchaseSchema>> userPurchases;

    UserPurchaseInfo() = default;
    explicit UserPurchaseInfo(List<std::shared_ptr<UserPurchaseSchema>> purchases);

    std::shared_ptr<UserPurchaseSchema> findUserPurchase(std::string_view storeId) const; // null for none

    // What counts now. PurchaseSchemaExtensions has the rules.
    int32_t GetUserPurchaseCount(uint32_t curTime, const StoreData& storeData) const;
    // Gives the record that changed.
    std::shared_ptr<UserPurchaseSchema> AddUserPurchase(const StoreData& storeData, int32_t count,
                                                        uint32_t time);

    void sync(ISynchronizer& s) override;
};

} // namespace game
