#pragma once

#include "records/base/SchemaBase.h"

namespace game {

// A server's settings. So far they are nothing but their row.
class ServerConfigSchema : public SchemaBase {
protected:
    void doSync(ISynchronizer&) override {}
};

} // namespace game
