#pragma once

#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The account to which a row belongs.
class UserSchema : public SchemaBase {
public:
    int32_t userNid = 0;

protected:
    void doSync(ISynchronizer& s) override { s.sync("userNid", userNid); }
};

} // namespace game
