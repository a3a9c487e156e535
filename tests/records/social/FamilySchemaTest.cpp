/*
 * Covers the relation between two characters: who stands at its other end, what its state and
 * member type say together, when it expires and which conditions select it from the database. The
 * constructor takes the two ends in the order of the columns char_nid and family_nid. Most
 * questions accept the ends in either order, but BuildUniqueWhere keeps the order it is given.
 */
#include "records/social/FamilySchema.h"

#include <gtest/gtest.h>

#include "records/base/RowCondition.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using enum FamilyState;

constexpr uint64_t mira = 4, odo = 9, stranger = 5;

TEST(FamilySchema, HasTwoEnds) {
    const FamilySchema marriage(odo, mira, ACCEPTED, FamilyMemberType::MOTHER, 70, 100);
    EXPECT_TRUE(marriage.Find(mira, odo) && marriage.Find(odo, mira));
    EXPECT_FALSE(marriage.Find(odo, odo) || marriage.Find(mira, stranger));
    const struct {
        uint64_t id, opposition, opposite;
    } cases[] = {{mira, odo, odo}, {odo, mira, mira}, {stranger, 0, mira}};
    // For an id at neither end the two lookups differ: GetOppositionId gives 0, while
    // GetOppositeTeamId gives mira, as it does for odo, so its result does not prove that the id
    // belongs to the relation.
    for (const auto& c : cases) {
        EXPECT_EQ(marriage.GetOppositionId(c.id), c.opposition) << c.id;
        EXPECT_EQ(marriage.GetOppositeTeamId(c.id), c.opposite) << c.id;
    }
}

TEST(FamilySchema, TellsWhereTheRelationStands) {
    const struct {
        FamilyState state;
        bool accepted, byHead, bySpouse;
    } cases[] = {{REQUESTED, false, false, false},
                 {REFUSED, false, false, false},
                 {ACCEPTED, true, false, false},
                 {DELETE_REQUESTED, false, false, false},
                 {DELETE_REFUSED, true, false, false},
                 {ADOPTREQUEST_HEAD, false, true, false},
                 {ADOPTREQUEST_SPOUSE, false, false, true},
                 {DELETE_CHILD_REQUEST_HEAD, true, true, false},
                 {DELETE_CHILD_REQUEST_SPOUSE, true, false, true}};
    for (const auto& c : cases) {
        const int32_t state = static_cast<int32_t>(c.state);
        const FamilySchema wife(odo, mira, c.state, FamilyMemberType::MOTHER, 70, 100);
        const FamilySchema child(odo, mira, c.state, FamilyMemberType::CHILD, 0, 100);
        // IsAccepted is wider than IsMarried: it also holds after a refused deletion and while the
        // deletion of a child is requested, whereas IsMarried and IsChild need exactly ACCEPTED.
        EXPECT_EQ(wife.IsAccepted(), c.accepted) << state;
        EXPECT_EQ(wife.IsPropose(), c.state == REQUESTED) << state;
        EXPECT_EQ(wife.IsMarried(), c.state == ACCEPTED) << state;
        EXPECT_EQ(child.IsChild(), c.state == ACCEPTED) << state;
        EXPECT_FALSE(child.IsPropose() || child.IsMarried() || wife.IsChild()) << state;
        // The flag chooses the side: true asks for the two states ending in HEAD, false for those
        // ending in SPOUSE.
        EXPECT_EQ(FamilySchema::IsRequestedBy(c.state, true), c.byHead) << state;
        EXPECT_EQ(FamilySchema::IsRequestedBy(c.state, false), c.bySpouse) << state;
    }
}

TEST(FamilySchema, ExpiresSomeDaysAfterItsLastChange) {
    const uint32_t changed = 1'700'000'000;
    TestClock clock(TimeUtil::FromUSec(changed));
    const FamilySchema request(odo, mira, REQUESTED, FamilyMemberType::MOTHER, 70, changed);
    // Seven days are 7 * 86,400 = 604,800 seconds, and the last of them already counts as expired.
    // With -5 the clock stands before the change; an unsigned difference would wrap to a huge age,
    // so this case must not expire.
    for (const auto& [seconds, expired] : std::initializer_list<std::pair<int32_t, bool>>{
             {604'799, false}, {604'800, true}, {-5, false}}) { // the last on a server whose clock is behind
        clock.set(TimeUtil::FromUSec(changed + seconds));
        EXPECT_EQ(request.IsExpiredTime(7), expired) << seconds;
    }
}

TEST(FamilySchema, IsSelectedByItsEndsAndState) {
    EXPECT_EQ(FamilySchema::BuildUniqueWhere(odo, mira),
              (RowCondition{"char_nid = ? AND family_nid = ?", {odo, mira}}));
    // The values follow the order of the placeholders: mira for both ends, 1 and 2 for the member
    // types, 3 for the state.
    EXPECT_EQ(FamilySchema::BuildMarried(mira),
              (RowCondition{"(char_nid = ? OR family_nid = ?) AND (memberType = ? OR memberType = ?) AND "
                            "state = ?",
                            {mira, mira, 1, 2, 3}}));
    // Here mira is matched against family_nid alone, so relations with mira as char_nid are left
    // out.
    EXPECT_EQ(FamilySchema::BuildAdoptees(mira),
              (RowCondition{"family_nid = ? AND memberType = ? AND state = ?", {mira, 3, 3}}));
}

TEST(FamilyMemberTypeUtil, NamesTheOppositeOfAParent) {
    using namespace FamilyMemberTypeUtil;
    using enum FamilyMemberType;
    EXPECT_EQ(GetOppositionSpouseType(MOTHER), FATHER);
    EXPECT_EQ(GetOppositionSpouseType(FATHER), MOTHER);
    EXPECT_EQ(GetOppositionRequestType(MOTHER), "FATHER");
    EXPECT_EQ(GetOppositionRequestType(FATHER), "MOTHER");
    // The result is a text, not a FamilyMemberType, and for a child it names neither parent in
    // particular.
    EXPECT_EQ(GetOppositionRequestType(CHILD), "PARENT");
}

} // namespace
} // namespace game
