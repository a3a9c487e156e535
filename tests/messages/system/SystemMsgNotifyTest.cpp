/*
 * Sends each kind of system message inside a SystemMsgNotify and compares it with what arrives.
 * The name of the kind travels first, and the reader uses it to create the right message before
 * reading its fields. An unknown name leaves the notice empty, while writing an empty notice
 * throws.
 */
#include "messages/system/SystemMsgNotify.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "messages/system/SystemMsgFactory.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/FieldValues.h"
#include "tests/support/data/WireForm.h"

namespace game {
namespace {

using namespace NetMsg;

TEST(SystemMsgNotify, CarriesEveryKindOfMessage) {
    WireForm wire;
    int kinds = 0;
    for (const auto& [name, entry] : wire.entries()) {
        if (entry.kind != "system") continue;
        SCOPED_TRACE(name);
        ++kinds;
        SystemMsgNotify sent;
        sent.msg = SystemMsgFactory::create(name);
        // The lines below dereference the message, so the test has to stop here if there is none.
        ASSERT_TRUE(sent.msg);
        EXPECT_THAT(wire.differences(name, *sent.msg), testing::IsEmpty());

        FieldValues before(true), after(false);
        sent.msg->sync(before);
        const auto received = roundTrip(sent);
        ASSERT_TRUE(received->msg);
        EXPECT_EQ(received->msg->type(), name);
        received->msg->sync(after);
        EXPECT_EQ(before.values, after.values);
    }
    // Without this count the loop would also pass if it found no kinds; it changes when a kind is
    // added.
    EXPECT_EQ(kinds, 11);
}

TEST(SystemMsgNotify, IsEmptyWhenItsKindIsUnknown) {
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(Visit{[](ISynchronizer& s) {
        // The fields of a reply come before the type, so they have to be written first.
        NetMsgResult().sync(s);
        Text type = "getitem";
        s.sync("type", type);
    }});
    SynchronizerMem s(bytes);
    SystemMsgNotify read;
    read.sync(s);
    EXPECT_FALSE(read.msg);
}

TEST(SystemMsgNotify, IsNotWrittenWithoutAMessage) {
    EXPECT_THROW(SynchronizerMem::Save(SystemMsgNotify()), InvalidOperationException);
}

} // namespace
} // namespace game
