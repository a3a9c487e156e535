/*
 * Holds the classes that write messages against their description in messages/wire/, so that the
 * two cannot drift apart unnoticed. WireForm reads the description and tells in words where an
 * object writes something else; the tests turn each such text into a failure. Further tests
 * compare the type ids with the registry and the version numbers with the form they stand for, and
 * the last two check the example in the description and the words of WireForm itself.
 */
#include "tests/support/data/WireForm.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "core/effects/CameraShake.h"
#include "core/generic/Type.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "messages/family/FamilyProposals.h"
#include "server/accounts/Copies.h"
#include "state/TeamInfo.h"
#include "sync/packets/SerializerHelper.h"
#include "sync/registry/SerializerBinder.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Goes by the base class, and whatever is neither a request nor a reply counts as a notification.
std::string kindOf(const ISyncObjectNullable& message) {
    if (dynamic_cast<const NetMsgBase*>(&message)) return "request";
    return dynamic_cast<const NetMsgResponse*>(&message) ? "reply" : "notify";
}

// Added to the failures below, because a difference may well be a change that was wanted.
const char* const advice =
    "\nClient and servers go by messages/wire/. If the change is meant, write it there, too. The test of "
    "versions then says which one the new form has.";

TEST(WireForm, IsWhatTheMessagesWrite) {
    WireForm wire;
    SerializerBinder binder;
    // Comes before bound is read; the list of ids in HasAllTypeIds is read without it.
    binder.bindFamilies();
    for (const auto& [kind, classes] : binder.bound) {
        for (const ISerializerDef& def : classes) {
            const std::string name = WireForm::nameOf(Type::named(def.type).fullName);
            const auto entry = wire.entries().find(name);
            if (entry == wire.entries().end()) continue; // a message: the next test names it
            const auto object = def.Create();
            // Only messages are a request, a reply or a notification. The fields are compared for
            // the other kinds, too.
            if (kind == SerializerIdx::NetMsg) {
                EXPECT_EQ(kindOf(*object), entry->second.kind) << name << advice;
            }
            // One failure for each difference, so that a single run shows them all.
            for (const std::string& text : wire.differences(name, *object)) ADD_FAILURE() << text << advice;
        }
    }
}

// Clients get one in pieces of bytes, and accounts keep it so. There, one of another form than the server's
// is set aside when its player comes, and no copy brings it back.
TEST(WireForm, HasAllOfACharacter) {
    TeamInfo character;
    for (const std::string& text : WireForm().differences("TeamInfo", character))
        ADD_FAILURE() << text << advice;
}

TEST(WireForm, HasAllTypeIds) {
    // Compared in both directions: a message without a written id is named by the first loop
    // below, and an id that the registry does not share by the second.
    std::map<std::string, int32_t> listed, written;
    for (const auto& [name, entry] : SerializerBinder().listed) {
        if (entry.kind == SerializerIdx::NetMsg) listed[WireForm::nameOf(name)] = entry.id;
    }
    const WireForm wire;
    for (const auto& [name, entry] : wire.entries()) {
        // An entry with -1 has no type id, as for a class that is only part of others.
        if (entry.id != -1) written[name] = entry.id;
    }
    for (const auto& [name, id] : listed)
        EXPECT_TRUE(written.contains(name)) << name << " has no fields in messages/wire/" << advice;
    // For a name the registry lacks, listed[name] gives 0, so a written id such as 5 fails against
    // it.
    for (const auto& [name, id] : written)
        EXPECT_EQ(listed[name], id) << name << " in sync/registry/, and in messages/wire/" << advice;
}

// By an old version, servers would let in clients that read something else, and set aside all characters of
// their accounts as damaged.
TEST(WireForm, HasTheVersionThatBelongsToIt) {
    const WireForm wire;
    // Programs with this form are out, with a version from before it was worked out.
    const std::string first = "Te7jYu0iBdAte1hRZej6yQ==", all = "dcxPw4DLTqpwtByks5G0Dw==",
                      character = "gyQ2TWewIZNoG4KucRIUdQ==";
    // The version is worked out from the form itself, except for the one form that is already out:
    // it keeps the version those programs have. As soon as the form changes, it no longer equals
    // the one before, and its own version is expected.
    const auto expected = [&](const std::string& form, const std::string& before) {
        return form == before ? first : form;
    };
    // The expected version is printed first when this fails, ready to be copied.
    EXPECT_EQ(expected(wire.version(), all), SerializerList::version)
        << "The first belongs to what messages/wire/ says: write it into sync/registry/SerializerList.cpp.";
    EXPECT_EQ(expected(wire.version("TeamInfo"), character), Copies::version)
        << "The first belongs to what accounts keep now: write it into server/accounts/Copies.h.";
}

TEST(WireForm, ItsExampleIsWhatTravels) {
    NetMsg::FamilyProposeAnswer answer;
    answer.deviceId = "ab";
    // Does not fit into one byte, so the example also shows how a larger number is written.
    answer.authKey = 300;
    answer.packetIdx = 1;
    answer.proposerId = 7;
    answer.accepted = true;
    SerializerHelper::init({});
    std::ifstream file(sampleDataDir() / "../messages/wire/base.txt");
    // Reads the file with its blanks and line ends. If it cannot be opened, the text is empty and
    // the check fails.
    const std::string text(std::istreambuf_iterator<char>(file), {});
    // The full stop makes sure that the example ends where the message does, and has no bytes left
    // over.
    EXPECT_THAT(text, HasSubstr(toHex(SerializerHelper::encode(SerializerIdx::NetMsg, answer)) + "."));
}

TEST(WireForm, SaysInWordsWhatIsDifferent) {
    // Writes what a Ping has, but for two things: its fifth field has a sign, and it contains a
    // class that the description does not know. One number serves three fields, since names and
    // types are compared here.
    struct : ISyncObject {
        void sync(ISynchronizer& s) override {
            Text deviceId;
            int32_t number = 0;
            int64_t sendTime = 0;
            s.sync("deviceId", deviceId);
            s.sync("authKey", number);
            s.sync("packetIdx", number);
            s.sync("sendTime", sendTime);
            s.sync("mobileCode", number);
            s.sync("shake", shake);
        }
        Maybe<CameraShake> shake;
    } changed;
    // Fields are counted from 1, so mobileCode is the fifth. ElementsAre allows no further text,
    // which shows that the four fields before it agree.
    EXPECT_THAT(WireForm().differences("Ping", changed),
                ElementsAre("Ping: its field 5 is mobileCode int32, in messages/wire/login.txt it is "
                            "mobileCode uint32",
                            "CameraShake has no fields in messages/wire/"));
}

} // namespace
} // namespace game
