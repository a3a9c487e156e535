#pragma once

#include <cstdint>

#include "records/base/ISchema.h"
#include "sync/ISyncObject.h"

namespace game {

struct DbTable;

// The season of a content that is played in seasons.
class SeasonSchema : public ISyncObjectNullable, public ISchema {
public:
    int32_t contentType = 0; // a ContentType
    int32_t season = 0;
    int32_t phase = 0;        // of the season
    uint32_t phaseEndSec = 0; // USec

    RowCondition QueryWhere() const override;
    static RowCondition BuildWhere(int32_t contentType);
    static DbTable dbTable();

    void sync(ISynchronizer& s) override;
};

} // namespace game
