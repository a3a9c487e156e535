/*
 * Checks who in a guild can be demoted and by whom, and what a member shows when its card is
 * missing. GuildMemberInfo joins a membership, which it requires, with a card that may be null.
 * Absence is measured from the last login to the current time against degradeDays, so the first
 * test needs both the parameter table and a fixed clock.
 */
#include "records/guild/GuildMemberInfo.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "data/parameters/GameParameters.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(GuildMemberInfo, OfficersWhoStayAwayCanBeDemoted) {
    using enum GuildSchema::MemberType;
    TestRegistry registry;
    registry.addTable<GameParameters>().guildParameters.degradeDays = 20;
    const TestClock clock(TestClock::utc(2024, 5, 31));
    // From 11 to 31 May is exactly the 20 days of degradeDays, so longAgo just counts as away and
    // one second later does not.
    const uint32_t longAgo = TimeUtil::ToUSec(TestClock::utc(2024, 5, 11));

    const struct {
        GuildSchema::MemberType grade;
        uint64_t teamId;
        uint32_t lastLogin;
        bool demotable;
    } cases[] = {
        {Elder, 7, longAgo, true},          {Elder, 7, longAgo + 1, false}, {Member, 7, 0, false},
        {Master, 7, longAgo + 1, false}, // the master himself
        {Master, 0, longAgo + 1, true},  // whose character no longer exists
        {SubMaster, 0, longAgo + 1, false},
    };
    for (const auto& c : cases) {
        const auto avatar = AvatarGuildSchema::CreateDeleted(c.teamId);
        avatar->lastLoginTime = c.lastLogin;
        const GuildJoinStateSchema state(GuildSchema(), c.teamId, c.grade);
        // A master with id 0 can be demoted without the wait, but the same id does not help
        // against a SubMaster. A plain Member cannot be demoted even with a last login of 0.
        EXPECT_EQ(GuildMemberInfo(&state, avatar).CanBeDegraded(), c.demotable)
            << static_cast<int32_t>(c.grade) << " " << c.lastLogin;
    }

    // Only by those who are members for as long.
    GuildJoinStateSchema actor;
    // The same limit holds for the one who demotes, measured from the time of joining.
    actor.joined = longAgo;
    EXPECT_TRUE(actor.CanDegrade());
    ++actor.joined;
    EXPECT_FALSE(actor.CanDegrade());
}

TEST(GuildMemberInfo, IsMadeOfAMembershipAndACardThatMayBeMissing) {
    GuildJoinStateSchema state(7);
    state.AddContribution(3, 40);
    state.joined = 99;
    state.memberType = static_cast<int32_t>(GuildSchema::MemberType::Master);
    const GuildMemberInfo member(&state, nullptr);
    EXPECT_EQ(member.GetId(), 7);
    EXPECT_EQ(member.GetContribution(3), 40);
    EXPECT_EQ(member.GetContribution(4), 0);
    EXPECT_EQ(member.joinDate, 99);
    EXPECT_TRUE(member.GetName().absent());
    EXPECT_FALSE(member.GetOnline());
    EXPECT_EQ(member.GetLastLoginTime(), 0);
    // The last login of 0 is no long absence here: without a card the master cannot be demoted.
    EXPECT_FALSE(member.CanBeDegraded());
    EXPECT_THROW(GuildMemberInfo(nullptr, nullptr), Exception);
}

} // namespace
} // namespace game
