#pragma once

#include <array>

#include "records/base/TeamCombinedElementSchemaBase.h"

namespace game {

// A character's progress with one entry of the field guide. The entry's id is the subId.
class FieldGuideInfoSchema : public TeamCombinedElementSchemaBase {
public:
    int32_t week = 0;                // of the guide
    std::array<int32_t, 5> counts{}; // for each target, in the columns count1 to count5
    bool rewarded = false;           // the entry's own reward was taken
    bool completed = false;

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

    // Targets count from 1. Does nothing for others than these five.
    void SetCount(int32_t index, int32_t value);

protected:
    void doSync(ISynchronizer& s) override;
};

} // namespace game
