/*
 * Builds account files of older forms byte by byte, starts a server on their folder and checks
 * what it has taken over from them. The fields are serialised by written(), framed as named parts
 * by join() and guarded by the digest of withDigest(). Two starts follow on the same folder: the
 * first has to read the old files, and the second must give the same answers without reporting the
 * damaged ones again.
 */
#include <gmock/gmock.h>

#include "core/tools/FileUtil.h"
#include "core/values/RaceType.h"
#include "records/base/SyncRows.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/NewCharacter.h"
#include "server/subjects/Purchases.h"
#include "state/TeamInfo.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct Note {
    std::string text;
    void sync(ISynchronizer& s) { s.sync("text", text); }
};
// The names are the keys of the parts in the files: a character's state is stored under its id, a
// slash and the name, as in 1001/test.olddiary, and the shared one under its bare name.
const CharacterState<Note> diary("test.olddiary");
const SharedState<Note> board("test.oldboard");

using Parts = std::vector<std::pair<std::string, Bytes>>;

// The MD5 digest is taken from the content alone and stands before it, so a reader can check the
// bytes that follow.
Bytes withDigest(const Bytes& content) {
    const Hash::Digest digest = Hash::MD5().Calc(content, 0, static_cast<int32_t>(content.size()));
    Bytes all(digest.bytes.begin(), digest.bytes.end());
    all.insert(all.end(), content.begin(), content.end());
    return all;
}

// Each part is a size of four bytes, the digest, then the name, a zero byte and the data. The size
// counts name, zero and data but not the digest: a part "ab" with three bytes has size 6 and takes
// 4 + 16 + 6 = 26 bytes.
Bytes join(const Parts& parts) {
    Bytes all;
    for (const auto& [name, bytes] : parts) {
        Bytes content(name.begin(), name.end());
        content.push_back(0);
        content.insert(content.end(), bytes.begin(), bytes.end());
        const auto size = static_cast<uint32_t>(content.size());
        const auto* const number = reinterpret_cast<const uint8_t*>(&size);
        all.insert(all.end(), number, number + sizeof size);
        const Bytes checked = withDigest(content);
        all.insert(all.end(), checked.begin(), checked.end());
    }
    return all;
}

Bytes written(const std::function<void(SynchronizerMem&)>& fields) {
    SynchronizerMem writer(40960);
    fields(writer);
    return writer.getBuffer();
}

class OldFiles : public testing::Test {
protected:
    // An account with one character, and what follows in the oldest form.
    static Bytes account(uint64_t id, const char* name, UserPurchaseInfo* bought = nullptr) {
        // Character ids are 1000 plus the account id, so Ann of account 1 is 1001. Her diary's
        // part and the check of lastTeam rely on this.
        std::vector teams{createCharacter(name, RaceType("Crusader"), 3)};
        teams[0]->team.Id = 1000 + id;
        Text device = "phone";
        uint64_t lastTeam = 1000 + id;
        return written([&](SynchronizerMem& s) {
            s.WriteString(SerializerHelper::version);
            s.sync("id", id);
            s.sync("guestDevice", device);
            syncRows(s, "teams", teams);
            s.sync("lastTeam", lastTeam);
            if (bought) s.sync("purchases", *bought);
        });
    }
    static Bytes note(std::string text) {
        return written([&](SynchronizerMem& s) { s.sync("text", text); });
    }
    // Passes the length along, since the bytes contain zeroes at which a plain C string would end.
    void write(const char* name, const Bytes& bytes) const {
        folder.write(name, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    }

    TestEngine engine;
    const SampleData data;
    const TempFolder folder;
};

TEST_F(OldFiles, AreTakenOverOnce) {
    uint64_t number = 9001;
    // The part with the empty name is the account itself; the others are states that belong to it.
    const Bytes ann = join({{"", account(1, "Ann")},
                            {"guestnumber", written([&](auto& s) { s.sync("number", number); })},
                            {"1001/test.olddiary", note("wolves")}});
    Bytes bob = join({{"", account(2, "Bob")}, {"test.other", note("lost")}});
    // Flips one bit in the data of the last part, whose digest then no longer fits. The part with
    // the account stays intact, so Bob must still be found.
    bob.back() ^= 1;
    const Bytes version = written([](auto& s) { s.WriteString(SerializerHelper::version); });
    write("1.account", {1, 2, 3}); // its last save was interrupted
    write("2.account", bob);
    write("3.account", {1, 2, 3});
    write("server.states", join({{"", version}, {"test.oldboard", note("welcome")}}));
    // Holds Ann's whole file under its file name. It has to replace the three bytes in 1.account
    // before the accounts are read, or she would be lost.
    write("unfinished.save", join({{"1.account", ann}}));
    UserPurchaseInfo bought;
    bought.userPurchases.edit().push_back(std::make_shared<UserPurchaseSchema>("gems"));
    // A single digest before the bare account, with no sizes or part names.
    write("4.account", withDigest(account(4, "Cid", &bought)));

    for (int start = 0; start < 2; ++start) {
        const LogCapture log;
        // Lives for one round, so its database is closed before the next start opens it.
        GameServer server(0, folder.path);
        Accounts& accounts = server.accounts;
        const auto hers = accounts.guest("phone", number);
        ASSERT_TRUE(hers);
        EXPECT_EQ(hers->lastTeam, 1001u);
        EXPECT_EQ(hers->teams.at(0)->Name(), "Ann");
        EXPECT_EQ(diary.of(server, 1001).text, "wolves");
        EXPECT_EQ(board.of(server).text, "welcome");
        EXPECT_TRUE(accounts.character(Text("Bob")));
        EXPECT_FALSE(accounts.find(3));
        EXPECT_TRUE(purchases.of(*accounts.find(4)).findUserPurchase("gems"));
        EXPECT_THAT(log.lines(), testing::SizeIs(start == 0 ? 2 : 0)) << "two files are damaged";
    }
    // What could not be read is kept unchanged in another folder, where the second start does not
    // stumble over it.
    EXPECT_EQ(FileUtil::readBytes(folder.path / "old" / "3.account"), (Bytes{1, 2, 3}));
}

} // namespace
} // namespace game
