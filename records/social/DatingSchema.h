#pragma once

#include "core/containers/Maybe.h"
#include "records/base/TeamComponentSchemaBase.h"

namespace game {

// Whom a character dates, and how far they have come.
class DatingSchema : public TeamComponentSchemaBase {
public:
    uint64_t target = 0;     // the partner
    uint32_t expiration = 0; // USec, the end of the cooltime
    List<int32_t> cleareds;  // dating dungeons

    using TeamComponentSchemaBase::TeamComponentSchemaBase;

    bool IsInCooltime() const;

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
