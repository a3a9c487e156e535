/*
 * Checks how a group keeps its members, tells its listener about them and sorts them by field and
 * battle. Entering, changing state and leaving go through the group, which raises an event for
 * real changes.
 */
#include "messages/friends/SocialGroupInfo.h"

#include <gmock/gmock.h>

namespace game::NetMsg {
namespace {

using testing::ElementsAre;

std::shared_ptr<SocialMember> member(uint64_t id, const char* field, uint64_t battle) {
    auto member = std::make_shared<SocialMember>();
    member->teamId = id;
    member->teamName = "M" + std::to_string(id);
    member->fieldId = field;
    member->battleStateId = battle;
    return member;
}

TEST(SocialGroupInfo, FollowsItsMembers) {
    SocialGroupInfo group;
    std::vector<std::string> events;
    group.onMemberEvent = [&](const SocialMember& who, SocialMemberState what) {
        // The text is built during the event, so later changes to the member do not alter it.
        events.push_back(who.teamName.get() + "@" + who.fieldId.get() +
                         (what == SocialMemberState::Enter ? " enters" : " leaves"));
    };
    const auto first = member(1, "Village", 5);
    group.onEnter(first);
    group.onEnter(nullptr);
    // The new state is copied into the member already held, which is why first reads "Meadow" at
    // the end.
    group.onStateChange(member(1, "Meadow", 6));
    group.onEnter(member(2, "Meadow", 7));
    EXPECT_EQ(group.getSameStateMembers("Meadow", 6)->size(), 1u);
    // Member 2 is in the same field but in battle 7, so it counts as being elsewhere.
    EXPECT_EQ(group.getOtherStateMembers("Meadow", 6)->front()->teamId, 2);
    EXPECT_TRUE(group.getSameStateMembers("", 6).absent());
    group.onLeave(1);
    // Nobody is left under this id, so no second event follows.
    group.onLeave(1);
    EXPECT_EQ(first->fieldId, "Meadow");
    EXPECT_THAT(events,
                ElementsAre("M1@Village enters", "M1@Meadow enters", "M2@Meadow enters", "M1@ leaves"));
}

// A listener's captures live in it.
TEST(SocialGroupInfo, AListenerMayReplaceItself) {
    SocialGroupInfo group;
    std::string heard;
    group.onMemberEvent = [&, who = std::string(100, 'a')](const SocialMember&, SocialMemberState) {
        // This drops the listener while it runs, yet who is still read on the next line.
        group.onMemberEvent = nullptr;
        heard += who;
    };
    group.onEnter(member(1, "Village", 5));
    group.onLeave(1);
    EXPECT_EQ(heard, std::string(100, 'a'));
}

} // namespace
} // namespace game::NetMsg
