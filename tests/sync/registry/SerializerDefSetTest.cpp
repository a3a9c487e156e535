/*
 * Checks how a set of serializers assigns ids and what it does with duplicates, looking both by
 * class and by id.
 */
#include "sync/registry/SerializerDefSet.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"

namespace game {
namespace {

using testing::ElementsAre;

// Each number makes a distinct class, which is all that the tables need.
template <int number>
struct Message : ISyncObjectNullable {
    void sync(ISynchronizer&) override {}
};

TEST(SerializerDefSet, NumbersClassesWithoutAnIdBehindTheLargestOne) {
    // The largest id given is 9, so the two classes without one get 10 and 11 in their order; the
    // gap from 6 to 8 stays free.
    const SerializerDefSet set({SerializerDef<Message<0>>(5), SerializerDef<Message<1>>(),
                                SerializerDef<Message<2>>(9), SerializerDef<Message<3>>()});
    EXPECT_EQ(set.typeTbl.at(typeid(Message<1>)).Idx, 10);
    EXPECT_EQ(set.idxTbl.at(11).type, typeid(Message<3>));

    const SerializerDefSet unnumbered({SerializerDef<Message<0>>(), SerializerDef<Message<1>>()});
    EXPECT_EQ(unnumbered.typeTbl.at(typeid(Message<0>)).Idx, 0);
    EXPECT_EQ(unnumbered.typeTbl.at(typeid(Message<1>)).Idx, 1);
}

TEST(SerializerDefSet, LogsWhatIsThereTwiceAndFindsTheFirst) {
    const LogCapture log;
    const SerializerDefSet set(
        {SerializerDef<Message<0>>(5), SerializerDef<Message<0>>(6), SerializerDef<Message<1>>(5)});
    EXPECT_THAT(log.lines(), ElementsAre(testing::StartsWith("typeTbl duplicated "), "idxTbl duplicated 5"));
    EXPECT_EQ(set.Count(), 2);
    // Message<0> keeps 5 as its own id, but 6 leads to it as well. Id 5 stays with Message<0>
    // although Message<1> asks for it later.
    EXPECT_EQ(set.typeTbl.at(typeid(Message<0>)).Idx, 5);
    EXPECT_EQ(set.idxTbl.at(5).type, typeid(Message<0>));
    EXPECT_EQ(set.idxTbl.at(6).type, typeid(Message<0>));
}

} // namespace
} // namespace game
