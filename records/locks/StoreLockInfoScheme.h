#pragma once

#include "core/containers/Maybe.h"
#include "records/base/SchemaBase.h"

namespace game {

// A store entry that the operators have locked.
class StoreLockInfoScheme : public SchemaBase {
public:
    Text storeId;
    int32_t lockType = 0; // a ContentsLockInfoScheme::LockType up to Disable

    int32_t getSize() const; // about how much of a message it takes

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
