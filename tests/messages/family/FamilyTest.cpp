/*
 * Checks how a family is built from a marriage row and child rows, which buffs its members get,
 * and that it survives a round trip. The tests share one family of four, with the second child
 * offline. Buffs depend on which relatives are online, so SetOnline changes what GetFamilyBuffs
 * returns.
 */
#include "messages/family/Family.h"

#include <gmock/gmock.h>

#include "tests/support/RecordBytes.h"

namespace game::NetMsg {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The mother's id is also the id of the family, as the first key of its rows.
constexpr uint64_t mother = 1, father = 2, first = 3, second = 4;

// Everybody but the second child is online. The mother has proposed.
Family family() {
    const FamilySchema marriage(mother, father, FamilyState::ACCEPTED, FamilyMemberType::MOTHER, 12, 0);
    const auto child = [](uint64_t id) {
        return std::make_shared<FamilySchema>(mother, id, FamilyState::ACCEPTED, FamilyMemberType::CHILD, 0,
                                              0);
    };
    // The null among the children must be passed over: the count of children below is 2.
    return {&marriage, {child(first), nullptr, child(second)}, [](uint64_t id) { return id != second; }};
}

std::vector<int32_t> buffsOf(const Family& family, uint64_t member) {
    std::vector<int32_t> buffs;
    family.GetFamilyBuffs(member, buffs);
    return buffs;
}

TEST(Family, ComesFromItsRows) {
    const Family home = family();
    EXPECT_EQ(home.FamilyId(), mother);
    EXPECT_EQ(home.GetMemberType(father), FamilyMemberType::FATHER);
    EXPECT_EQ(home.GetSpouse(mother)->memberId, father);
    EXPECT_EQ(home.CountMemberType(FamilyMemberType::CHILD), 2);
    EXPECT_EQ(home.GetMemberType(9), FamilyMemberType::NONE);
}

TEST(Family, HelpsThoseWhoseRelativesAreOnline) {
    Family home = family();
    EXPECT_THAT(buffsOf(home, mother), ElementsAre(12, 104, 107));
    // He gets buffs for his relatives although he is offline himself.
    EXPECT_THAT(buffsOf(home, second), ElementsAre(101, 102, 105));
    EXPECT_TRUE(home.SetOnline(second, true));
    // SetOnline reports a change, so a repeated state and an unknown member both give false.
    EXPECT_FALSE(home.SetOnline(second, true) || home.SetOnline(9, true));
    // 107 came with the first child; 108 joins it now that the second is online.
    EXPECT_THAT(buffsOf(home, father), ElementsAre(12, 104, 107, 108));
}

TEST(Family, TravelsWithItsMembers) {
    Family home = family();
    home.AddMember(nullptr); // nobody
    EXPECT_EQ(roundTrip(home)->Members().size(), 4u);
    EXPECT_THAT(Family::Empty.Members(), IsEmpty());
}

} // namespace
} // namespace game::NetMsg
