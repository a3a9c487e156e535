#pragma once

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "records/cash/IPurchaseSchema.h"
#include "sync/ISynchronizer.h"

namespace game {

// How often a character has bought one store entry, whose id is the subId.
class PurchaseSchema : public TeamCombinedElementSchemaBase_String, public IPurchaseSchema {
public:
    using TeamCombinedElementSchemaBase_String::TeamCombinedElementSchemaBase_String;

    const Text& storeId() const override { return subId; }

protected:
    void doSync(ISynchronizer& s) override {
        s.sync("time", time);
        s.sync("count", count);
    }
};

} // namespace game
