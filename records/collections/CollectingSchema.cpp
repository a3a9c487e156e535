/*
 * Syncs the imprinted counts under one key each. A greater MaxCount needs more keys, or the added
 * ones would be null.
 */
#include "records/collections/CollectingSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void CollectingSchema::doSync(ISynchronizer& s) {
    static constexpr std::array<const char*, MaxCount> keys = {"count0", "count1", "count2",
                                                               "count3", "count4", "count5"};
    for (int32_t i = 0; i < MaxCount; ++i) s.sync(keys[i], counts[i]);
}

} // namespace game
