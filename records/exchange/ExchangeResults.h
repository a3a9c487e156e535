#pragma once

#include <cstdint>
#include <memory>

#include "core/containers/Maybe.h"
#include "sync/ISyncObject.h"

namespace game {

class ExchangeSchema;
class ItemSchema;
class MaterialSchema;

// What the player market answers. Of `item` and `material` one is there, the other null.

class ExchangeBuyResult : public ISyncObjectNullable {
public:
    uint64_t billUid = 0; // the purchase's bill
    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material;

    void sync(ISynchronizer& s) override;
};

class ExchangeWithdrawResult : public ISyncObjectNullable {
public:
    uint64_t exchangeNid = 0; // the listing
    int64_t price = 0;        // paid out to the seller

    void sync(ISynchronizer& s) override;
};

// What goes back to the seller.
class ExchangeReclaimCanceledResult : public ISyncObjectNullable {
public:
    uint64_t exchangeNid = 0; // the listing
    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<MaterialSchema> material;

    void sync(ISynchronizer& s) override;
};

class ExchangeSearchResult : public ISyncObjectNullable {
public:
    int32_t totalCount = 0; // of the listings found, on all pages
    int32_t page = 0;
    List<std::shared_ptr<ExchangeSchema>> list; // those of this page

    void sync(ISynchronizer& s) override;
};

} // namespace game
