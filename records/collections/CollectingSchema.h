#pragma once

#include <array>

#include "records/base/TeamCombinedElementSchemaBase.h"
#include "sync/ISynchronizer.h"

namespace game {

// A collection that a character has begun. Its id is the subId.
class CollectingSchema : public TeamCombinedElementSchemaBase {
public:
    static constexpr int32_t MaxCount = 6;

    // How much of each material was imprinted, in the columns count0 to count5.
    std::array<int32_t, MaxCount> counts{};

    using TeamCombinedElementSchemaBase::TeamCombinedElementSchemaBase;

protected:
    void doSync(ISynchronizer& s) override {
        static constexpr std::array<const char*, MaxCount> keys = {"count0", "count1", "count2",
                                                                   "count3", "count4", "count5"};
        for (int32_t i = 0; i < MaxCount; ++i) s.sync(keys[i], counts[i]);
    }
};

} // namespace game
