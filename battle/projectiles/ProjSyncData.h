#pragma once

#include "core/containers/Maybe.h"
#include "sync/ISynchronizer.h"

namespace game {

// A projectile as the server tells clients of it.
class ProjSyncData : public ISyncObjectNullable {
public:
    List<uint8_t> buf; // for Projectile::Read

    void sync(ISynchronizer& s) override { s.syncbytes("buf", buf); }
};

} // namespace game
