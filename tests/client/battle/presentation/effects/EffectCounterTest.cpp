/*
 * EffectCounter decides from the number of running effects whether one more may start, depending
 * on its data and on whether it is the player's own.
 */
#include <gtest/gtest.h>

#include "client/battle/presentation/effects/EffectSpawner.h"

namespace game {
namespace {

TEST(EffectCounter, KeepsWhatMattersMostWhenThereAreMany) {
    const EffectData usual;
    EffectData always, least;
    always.ignoreEffectCounter = true;
    least.lowPriority = true;
    struct Case {
        int32_t count;
        const EffectData* effect;
        bool mine, others;
    };
    // Low priority ends at 20, even for one's own; at 50 others' usual effects are refused. Null
    // data count as usual.
    const Case cases[] = {{19, &least, true, true},  {20, &least, false, false}, {49, &usual, true, true},
                          {50, &usual, true, false}, {50, nullptr, true, false}, {50, &always, true, true}};
    for (const auto& [count, effect, mine, others] : cases) {
        EffectCounter::curEffectCount = count;
        EXPECT_EQ(EffectCounter::IsAvailable(true, effect), mine) << count;
        EXPECT_EQ(EffectCounter::IsAvailable(false, effect), others) << count;
    }
    // The count is static and would carry over into later tests.
    EffectCounter::curEffectCount = 0;
}

} // namespace
} // namespace game
