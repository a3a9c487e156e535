#pragma once

#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// The points that all characters of an account share.
class UserPointsSchema : public SchemaBase {
public:
    int64_t mileage = 0;

protected:
    void doSync(ISynchronizer& s) override { s.sync("mileage", mileage); }
};

} // namespace game
