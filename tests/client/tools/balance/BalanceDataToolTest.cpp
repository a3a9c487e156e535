/*
 * Drives the tool that enciphers balance files, deciphers them in background jobs and replaces its
 * folder from a zip archive. The fixture supplies a key through a file named in GAME_SERVICES,
 * packs small archives, waits for each update to finish and reads the written folder back through
 * the cipher. The tool is a single shared instance, so its progress and its files carry over from
 * one step to the next within a test.
 */
#include "client/tools/balance/BalanceDataTool.h"

#include <gtest/gtest.h>

#include <cstdlib>

#include "core/generic/EnumUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ZipFiles.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestDevice.h"

namespace game {
namespace {

using Files = std::map<std::string, std::string>;

class BalanceDataToolTest : public testing::Test {
protected:
    const LogCapture log{Logger::levelError};
    const TestDevice device;
    const TempFolder folder;
    BalanceDataTool& tool = BalanceDataTool::instance();

    BalanceDataToolTest() {
        const std::string edition = toText(BuildSetting::currentSetting().buildStage);
        // The key is filed under the current build stage, so the lookup works whichever stage the
        // tests are built for. Doubled braces are literal ones for format.
        folder.write("keys.json", format(R"({{"{0}": {{"balanceDataKey": "8letters"}}}})", edition));
        setenv("GAME_SERVICES", (folder.path / "keys.json").c_str(), 1);
    }
    ~BalanceDataToolTest() override { unsetenv("GAME_SERVICES"); }

    static std::vector<uint8_t> bytes(const std::string& text) { return {text.begin(), text.end()}; }
    static std::string text(const std::vector<uint8_t>& bytes) {
        const std::string all(bytes.begin(), bytes.end());
        // Deciphered bytes are longer than the text they hold, so the text is cut at the first
        // zero byte. Without a zero byte, find gives npos and the whole is kept.
        return all.substr(0, all.find('\0'));
    }
    void update(const Files& files) {
        ZipWriter archive(folder.path / "balance.zip");
        for (const auto& [name, content] : files) {
            // The source file is named after the length of its content: "wolf" goes to source/4
            // and "boar!" to source/5. Give the entries of one archive different lengths, or they
            // share a source file.
            folder.write("source/" + toText(content.size()), content);
            archive.addFile(name, folder.path / "source" / toText(content.size()), 9);
        }
        archive.finish();
        send(FileUtil::readBytes(folder.path / "balance.zip"));
    }
    void send(std::vector<uint8_t> archive) {
        // The update runs in the background. Waiting here lets the callers look at the progress,
        // the log and the folder as soon as this returns.
        BalanceDataTool::updateBalanceData(std::move(archive));
        while (tool.isUpdating()) std::this_thread::yield();
    }
    // The files that the tool has written, without the cipher.
    Files there() const {
        Files files;
        for (const auto& each : std::filesystem::recursive_directory_iterator(tool.extractPath())) {
            if (!each.is_regular_file()) continue;
            const std::string name = each.path().lexically_relative(tool.extractPath()).string();
            files[name] = text(*BalanceDataTool::decrypt(FileUtil::readBytes(each.path())));
        }
        return files;
    }
};

TEST_F(BalanceDataToolTest, ReadsWhatOtherBuildsHaveEnciphered) {
    // Eight bytes of text become sixteen, and no text at all becomes eight: a text that fills its
    // last block gets a further block of padding.
    EXPECT_EQ(toHex(*BalanceDataTool::encrypt(bytes("12345678"))),
              "F5 A7 BA AB 39 D0 10 97 4B 3C 99 52 42 83 5B D8");
    EXPECT_EQ(BalanceDataTool::encrypt({})->size(), 8u);
    const std::string twenty = "a text of 20 letters";
    auto whole = *BalanceDataTool::encrypt(bytes(twenty));
    const auto plain = *BalanceDataTool::decrypt(whole);
    // Twenty letters are padded to 24 bytes of cipher, and the result has 10,000 bytes more than
    // that. Callers therefore can't take the size of the result for the length of the text.
    EXPECT_EQ(plain.size(), 10'024u);
    EXPECT_EQ(text(plain), twenty);
    whole.pop_back();
    // With one byte gone, 23 remain, which hold two whole blocks. The second of them is held back
    // as well, so 8 letters come out and not 16.
    EXPECT_EQ(text(*BalanceDataTool::decrypt(whole)), twenty.substr(0, 8))
        << "the last whole block is missing";
    EXPECT_FALSE(BalanceDataTool::decrypt({}).present());
}

TEST_F(BalanceDataToolTest, ParallelJobsTakeTheirTurns) {
    // The results are written back into these maps, so both have to live until isDecrypting turns
    // false. The second job is handed over while the first may still be running.
    RawBalanceData data{{"a", *BalanceDataTool::encrypt(bytes("first"))},
                        {"b", *BalanceDataTool::encrypt(bytes("second"))}};
    RawBalanceData more{{"c", *BalanceDataTool::encrypt(bytes("third"))}};
    tool.decryptBalanceData(data);
    tool.decryptBalanceData(more);
    while (tool.isDecrypting()) std::this_thread::yield();
    EXPECT_EQ(text(data["a"]) + text(data["b"]) + text(more["c"]), "firstsecondthird");
}

TEST_F(BalanceDataToolTest, ReplacesItsFilesAllAtOnceOrNotAtAll) {
    update({{"units.csv", "wolf"}, {"old.csv", "boar!"}});
    const Files first{{"units.csv", "wolf"}, {"old.csv", "boar!"}};
    EXPECT_EQ(there(), first);
    EXPECT_EQ(tool.updateProgress(), 1);

    send(bytes("no archive"));
    EXPECT_LT(tool.updateProgress(), 1) << "a failure is no success";
    // One entry climbs out of the folder with "..". The whole archive has to be refused, since the
    // comparison with the first files below would also notice new.csv.
    update({{"new.csv", "goblin"}, {"../outside.csv", "x"}});
    EXPECT_FALSE(std::filesystem::exists(tool.extractPath().parent_path() / "outside.csv"));
    unsetenv("GAME_SERVICES");
    update({{"new.csv", "goblin"}});
    EXPECT_LT(tool.updateProgress(), 1);
    // One error for each refused update: the bytes that are no archive, the entry outside the
    // folder and the missing key.
    EXPECT_EQ(log.lines().size(), 3u);
    // The key has to be back before there() is called, because that deciphers the files.
    setenv("GAME_SERVICES", (folder.path / "keys.json").c_str(), 1);
    EXPECT_EQ(there(), first) << "nothing is lost";

    // A successful update clears the files that lie directly in the folder, so notes, units.csv
    // and old.csv go, but what lies in a subfolder stays.
    FileUtil::writeText(tool.extractPath() / "notes", "");
    std::filesystem::create_directories(tool.extractPath() / "mine");
    FileUtil::writeText(tool.extractPath() / "mine/kept", "");
    Folders::data = Folders::data / "." / ""; // as somebody may write it
    update({{"new.csv", "goblin"}});
    EXPECT_EQ(there(), (Files{{"new.csv", "goblin"}, {"mine/kept", ""}}));
}

} // namespace
} // namespace game
