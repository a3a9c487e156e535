#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"

namespace game {

// How often an account or a character has bought one store entry. PurchaseSchemaExtensions has the rules.
class IPurchaseSchema {
public:
    uint32_t time = 0; // of the last purchase, in USec; of a subscription its start
    int32_t count = 0; // purchases in the current period, or units of a subscription

    virtual ~IPurchaseSchema() = default;
    virtual const Text& storeId() const = 0;
};

} // namespace game
