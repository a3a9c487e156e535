#pragma once

#include <cstdint>

#include "core/containers/Maybe.h"
#include "core/values/Vec3.h"
#include "sync/ISynchronizer.h"

namespace game {

// A place of a field that sets something off.
class TriggerPointData : public ISyncObjectNullable {
public:
    Maybe<Vec3> pos;
    int32_t nodeIndex = 0;
    bool activeSelf = false;

    void sync(ISynchronizer& s) override {
        s.sync("pos", pos);
        s.sync("nodeIndex", nodeIndex);
        s.sync("activeSelf", activeSelf);
    }
};

} // namespace game
