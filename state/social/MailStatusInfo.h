#pragma once

#include "sync/ISynchronizer.h"

namespace game {

// What is in a character's mailbox.
class MailStatusInfo : public ISyncObjectNullable {
public:
    int32_t totalCount = 0;
    uint32_t lastTime = 0; // USec, when the latest mail came

    void sync(ISynchronizer& s) override {
        s.sync("totalCount", totalCount);
        s.sync("lastTime", lastTime);
    }
};

} // namespace game
