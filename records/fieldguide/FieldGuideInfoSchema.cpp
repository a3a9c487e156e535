/*
 * Keeps one week's record with five target counters and passes it to a synchronizer under fixed
 * column names.
 */
#include "records/fieldguide/FieldGuideInfoSchema.h"

#include "sync/ISynchronizer.h"

namespace game {

void FieldGuideInfoSchema::SetCount(int32_t index, int32_t value) {
    // Index 1 lands in counts[0] and 5 in counts[4]; 0 and 6 change nothing.
    if (index >= 1 && index <= std::ssize(counts)) counts[index - 1] = value;
}

void FieldGuideInfoSchema::doSync(ISynchronizer& s) {
    // Needs a name for each element of counts, since the loop below is bounded by counts alone.
    static constexpr std::array keys = {"count1", "count2", "count3", "count4", "count5"};
    s.sync("week", week);
    for (std::size_t i = 0; i < counts.size(); ++i) s.sync(keys[i], counts[i]);
    s.sync("rewarded", rewarded);
    s.sync("completed", completed);
}

} // namespace game
