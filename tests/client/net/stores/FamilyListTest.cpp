/*
 * Puts a FamilyList through lookups, server updates and open requests. Each test starts from a
 * fixture that installs the session for team 1 and then hands the list two families, the player's
 * own and that of its parents. The static helpers build single rows and whole families, and ids()
 * reduces members to their ids so that comparisons check the order as well. A family is addressed
 * by the id of its head, so 1 is the own one and 7 the parents'.
 */
#include "client/net/stores/FamilyList.h"

#include <gtest/gtest.h>

#include "client/net/session/Session.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

using NetMsg::Family;
using NetMsg::FamilyMemberInfo;

// The player is 1, married to 2, with the children 3 and 4; its parents are 7 and 8, its sister 9.
class FamilyListTest : public testing::Test {
protected:
    FamilyListTest() {
        // The next line dereferences getTeamInfo(), so the object has to exist first.
        Session::init().teamInfo = std::make_shared<TeamInfo>();
        Session::getTeamInfo()->team.Id = 1;
        // The player itself stands among the children of family 7; that is what makes 9 a sibling.
        list.SetFamily(family(1, 2, {3, 4}), family(7, 8, {1, 9}), {});
    }
    ~FamilyListTest() override { Session::release(); }

    static std::shared_ptr<FamilySchema> relation(uint64_t from, uint64_t to, FamilyState state,
                                                  FamilyMemberType type) {
        return std::make_shared<FamilySchema>(from, to, state, type, 0, 0);
    }
    static std::shared_ptr<Family> family(uint64_t head, uint64_t spouse,
                                          const std::vector<uint64_t>& children) {
        std::vector<std::shared_ptr<FamilySchema>> rows;
        for (const uint64_t child : children) {
            rows.push_back(relation(head, child, FamilyState::ACCEPTED, FamilyMemberType::CHILD));
        }
        // Family gets a raw pointer to this row, which dies when the function returns, so nothing
        // may use that pointer later.
        const auto marriage = relation(head, spouse, FamilyState::ACCEPTED, FamilyMemberType::FATHER);
        return std::make_shared<Family>(marriage.get(), rows, [](uint64_t) { return false; });
    }
    static std::vector<uint64_t> ids(const FamilyList::Members& members) {
        std::vector<uint64_t> ids;
        for (const auto& member : members) ids.push_back(member->memberId);
        return ids;
    }

    // Declared before the list, so that it is built first and destroyed last.
    TestEngine engine;
    FamilyList list;
};

TEST_F(FamilyListTest, KnowsWhatTheMembersAreToEachOther) {
    // The order is spouse, own children, parents, siblings. The player is left out here, which is
    // why the count on the next line is 7 and not 6.
    EXPECT_EQ(ids(list.Families()), (std::vector<uint64_t>{2, 3, 4, 7, 8, 9}));
    EXPECT_EQ(list.getFamilyCount_ContainSelf(), 7);
    EXPECT_TRUE(list.IsHeadOfFamily(1) && list.isMarried(2) && !list.isMarried(8) && list.IsMyChild(3));
    // 9 is a child in the parents' family, so IsChild() holds while IsMyChild() does not.
    EXPECT_TRUE(list.IsChild(9) && !list.IsMyChild(9) && !list.IsFamily(5));

    using enum FamilyRelationType;
    const std::pair<uint64_t, FamilyRelationType> cases[] = {
        {1, NONE}, {2, SPOUSE}, {3, CHILD}, {8, PARENT}, {9, SIBLING}};
    for (const auto& [id, relation] : cases) EXPECT_EQ(list.GetRelationType(id, 1), relation) << id;
    EXPECT_EQ(list.FindMemberByRelation(PARENT, 1, 1)->memberId, 8u);
    // Positions count from zero: of the children 3 and 4, position 1 is 4, and position 2 lies
    // past the end and gives null.
    EXPECT_EQ(list.FindMemberByRelation(CHILD, 1, 1)->memberId, 4u);
    EXPECT_EQ(list.FindMemberByRelation(CHILD, 2, 1), nullptr);

    EXPECT_FALSE(list.IsAdoptCountMax());
    // Two children are below the limit, and this third one reaches it.
    list.Add(1, std::make_shared<FamilyMemberInfo>(5, FamilyMemberType::CHILD, FamilyState::ACCEPTED, true));
    EXPECT_TRUE(list.IsAdoptCountMax());
}

TEST_F(FamilyListTest, FollowsTheServerAndTellsEachTime) {
    int heard = 0;
    SceneObject::create("family")->add<Component>()->listen(FamilyList::changed, [&] { ++heard; });
    list.UpdateMember(1, {3, FamilyMemberType::CHILD, FamilyState::ACCEPTED, true});
    EXPECT_TRUE(list.FindMember(3)->online);
    list.UpdateMember(1, {2, FamilyMemberType::MOTHER, FamilyState::ACCEPTED, true});
    EXPECT_FALSE(list.FindMember(2)->online) << "of children only";
    list.Remove(5, 3); // no such family
    list.Remove(1, 3);
    list.Destroy(7);
    EXPECT_EQ(ids(list.Families()), (std::vector<uint64_t>{2, 4}));
    EXPECT_EQ(list.ParentFamilyId(), 0u);
    // Five calls, five events: the update of the spouse and the removal from the unknown family 5
    // changed nothing but are told too.
    EXPECT_EQ(heard, 5);
    list.Create(nullptr);
    EXPECT_TRUE(list.Families().empty() && list.MyFamilyId() == 0);
}

TEST_F(FamilyListTest, SortsTheOpenRequests) {
    using enum FamilyState;
    list.AddRequest(relation(1, 5, REQUESTED, FamilyMemberType::FATHER)); // the player asks 5
    list.AddRequest(relation(6, 1, REQUESTED, FamilyMemberType::FATHER)); // 6 asks the player
    list.AddRequest(relation(1, 12, ADOPTREQUEST_SPOUSE, FamilyMemberType::CHILD));
    list.AddRequest(relation(20, 21, ADOPTREQUEST_SPOUSE, FamilyMemberType::CHILD)); // in another family
    list.AddRequest(relation(22, 1, REQUESTED, FamilyMemberType::CHILD));
    list.AddRequest(nullptr);
    // Both names speak from the other's side: 5 gets the player's proposal, and 6 sends one to the
    // player.
    EXPECT_TRUE(list.IsGetPropose(5) && !list.IsGetPropose(6));
    EXPECT_TRUE(list.IsSendPropose(6) && !list.IsSendPropose(5));
    EXPECT_EQ(list.ProposeRequest().size(), 2u);
    // Only 12 and 22 count. The row between 20 and 21 touches neither the player nor its family,
    // and the null is ignored.
    EXPECT_EQ(list.ChildRequest().size(), 2u);

    // The same pair replaces its earlier row. It can still be found, but being refused it no
    // longer counts as a proposal, so two become one.
    list.AddRequest(relation(1, 5, REFUSED, FamilyMemberType::FATHER)); // the same one
    EXPECT_EQ(list.FindRequest(1, 5)->state, REFUSED);
    EXPECT_EQ(list.ProposeRequest().size(), 1u);
    list.DeleteProposeList();
    EXPECT_FALSE(list.IsSendPropose(6));
    list.DeleteRequest(22, 1);
    EXPECT_TRUE(list.ProposeRequest().empty());
    // One of the two adoption rows is left, so DeleteProposeList() took only the proposals.
    EXPECT_EQ(list.ChildRequest().size(), 1u);
}

} // namespace
} // namespace game
