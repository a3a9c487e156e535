/*
 * Checks how a member's position and health are made coarse for sending, and which differences
 * count as a change.
 */
#include "messages/party/PartyMemberState.h"

#include <gtest/gtest.h>

#include <limits>

namespace game::NetMsg {
namespace {

TEST(PartyMemberState, KeepsRoughPositions) {
    constexpr float inf = std::numeric_limits<float>::infinity();
    // Positions are cut towards zero to even numbers, so 7.9 gives 6 and -7.9 gives -6; infinities
    // become 0.
    const std::pair<float, int32_t> cases[] = {{7.9f, 6}, {1.99f, 0}, {-7.9f, -6},
                                               {8, 8},    {inf, 0},   {-inf, 0}};
    for (const auto& [pos, kept] : cases) EXPECT_EQ(PartyMemberState::FPos2IPos(pos), kept) << pos;

    PartyMemberState before;
    before.setPosition({7, 5, 9});
    PartyMemberState after = before;
    after.teamId = 5;
    // 6.5 and 9.9 still give 6 and 8, as 7 and 9 did, and the middle coordinate is ignored.
    after.setPosition({6.5f, 0, 9.9f});
    EXPECT_FALSE(after.changed(before)) << "less than a step, and ids do not count";
    after.setPosition({8, 0, 9});
    EXPECT_TRUE(after.changed(before));
}

TEST(PartyMemberState, KeepsPartsOfTheWhole) {
    PartyMemberState state;
    // Rates are scaled by 65535 and rounded up, so the smallest rest of health still shows as 1.
    const std::pair<float, uint16_t> cases[] = {{0, 0}, {1, 65535}, {1e-9f, 1}, {0.5f, 32768}, {1.5f, 32767}};
    for (const auto& [rate, steps] : cases) {
        state.setHp(rate);
        EXPECT_EQ(state.hp, steps) << rate;
    }
    state.setFlag(0xFF, true);
    state.setOnline(false);
    EXPECT_TRUE(state.flagHolder() && !state.online());
}

} // namespace
} // namespace game::NetMsg
