#pragma once

#include "records/base/SchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// What an account, whose number is the Id, remembers for all of its events.
class EventDataUserSchema : public SchemaBase {
public:
    int32_t checkedGameDay = 0; // when its events were last checked

    EventDataUserSchema() = default;
    explicit EventDataUserSchema(uint64_t userNid) { Id = userNid; }

protected:
    void doSync(ISynchronizer& s) override { s.sync("checkedGameDay", checkedGameDay); }
};

} // namespace game
