/*
 * Runs the bad word filter against a local web server that plays the operator's side: /info names
 * a version and the address of a list, and /list holds the words. The fixture registers the sample
 * list, points the status file at the server and loads the version check, all before the filter is
 * added. Each start() replaces the filter module as a new launch would, while the stored list and
 * its version stay on the device.
 */
#include "client/assets/text/BadWordChecker.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Preferences.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/login/StatusFile.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

using testing::ElementsAre;

class BadWordCheckerTest : public testing::Test {
protected:
    BadWordCheckerTest() {
        FileSystemDataProvider::addAssetBundleFolder("cab_etclist", sampleDataDir() / "cab_etclist");
        // The text passes through format, so doubled braces come out single and {0} becomes the
        // server's address.
        writeStatus(format(R"({{"ServerInfo": {{"ServerState": {{"State": "Normal"}},
                                        "BadWordInfoURL": "{0}/info"}}}})",
                           server.address()));
        finish(engine, ModuleManager::AddModule<VersionCheckModule>());
    }
    ~BadWordCheckerTest() override { FileSystemDataProvider::addAssetBundleFolder("cab_etclist", ""); }

    // The next start of the client. Gives what it asked for.
    std::vector<std::string> start() {
        ModuleManager::ReleaseModule<BadWordChecker>();
        finish(engine, ModuleManager::AddModule<BadWordChecker>());
        // The requests are handed over once: each call gives those made since the call before.
        return server.asked();
    }
    static bool refuses(const char* text) { return BadWordChecker::Instance->checkBadWordChat(text); }
    void publish(const std::string& version, const std::string& words) {
        server.set("/info",
                   R"({"version": ")" + version + R"(", "extendurl": ")" + server.address() + R"(/list"})");
        server.set("/list", words);
    }

    const LogCapture log;
    TestEngine engine;
    TestWebFiles server;
};

TEST_F(BadWordCheckerTest, KeepsTheOperatorsListForTheNextStart) {
    // Words below the //Name line are refused in names but allowed in chat, so mayor passes
    // refuses and fails checkBadWordName.
    publish("5", "bumpkin\n//Name\nmayor");
    EXPECT_THAT(start(), ElementsAre("/info", "/list"));
    // Neither capitals nor a hyphen hide a word. Scoundrel is not in the published list and comes
    // from the one the client brings along.
    EXPECT_TRUE(refuses("what a Bum-pkin") && refuses("Scoundrel"));
    EXPECT_THAT(start(), ElementsAre("/info")) << "it is that version";
    EXPECT_TRUE(refuses("bumpkin"));

    Text word;
    EXPECT_FALSE(refuses("ask the mayor"));
    EXPECT_TRUE(BadWordChecker::Instance->checkBadWordName("TheMayor", word));
    EXPECT_EQ(word, "mayor");
    EXPECT_TRUE(BadWordChecker::checkSpcharWord("a<b"));
    // One star for each of the seven letters.
    EXPECT_EQ(BadWordChecker::Instance->checkAndConverter("you bumpkin"), "you *******");

    publish("6", "oaf");
    start();
    // On this start the stored list is still loaded beside the new one, so the words of both
    // count. The next start finds the new list alone.
    EXPECT_TRUE(refuses("oaf") && refuses("bumpkin"));
    start();
    EXPECT_TRUE(refuses("oaf") && !refuses("bumpkin")) << "only the last list is kept";

    // The stored version still matches, but without the file it does not count, and the list is
    // fetched again.
    std::filesystem::remove(Folders::data.parent_path() / "DownTextures/BadWordsExtend.txt");
    EXPECT_THAT(start(), ElementsAre("/info", "/list")) << "the player has lost it";
    EXPECT_TRUE(refuses("oaf"));
}

TEST_F(BadWordCheckerTest, FiltersWithoutAPlaceForTheOperatorsList) {
    // A file takes the folder's place, so the list cannot be saved. The second round shows that
    // the failed save does not keep the list from being fetched again.
    FileUtil::writeText(Folders::data.parent_path() / "DownTextures", "no folder");
    publish("5", "oaf");
    for (int i = 0; i < 2; ++i) {
        start();
        EXPECT_TRUE(BadWordChecker::Instance->Initialized() && refuses("oaf") && refuses("scoundrel"));
    }
}

TEST_F(BadWordCheckerTest, ErrorPagesAreNoLists) {
    publish("5", "oaf");
    // Two replies carry a word under an error status and the third is empty. None may be taken for
    // a list.
    const TestWebFiles::Reply useless[] = {{"bumpkin", 404}, {"bumpkin", 500}, {""}};
    for (const auto& each : useless) {
        server.set("/list", each);
        start();
        EXPECT_FALSE(refuses("bumpkin")) << each.status;
    }
    server.set("/info", "no JSON");
    EXPECT_THAT(start(), ElementsAre("/info"));
    server.set("/info", TestWebFiles::Reply{R"({"version": "5", "extendurl": "x"})", 503});
    EXPECT_THAT(start(), ElementsAre("/info"));
    // The version is stored together with a usable list; stored alone, it would keep the next
    // start from asking for the words.
    EXPECT_EQ(Preferences::text("BadWordsVersion"), "");

    // A static limit, shortened for a server that does not answer and set back below for later
    // tests.
    BadWordChecker::longestWait = 50;
    server.set("/info", TestWebFiles::Reply{.isMissing = true});
    start();
    EXPECT_TRUE(BadWordChecker::Instance->Initialized()) << "a silent server stops nobody";
    BadWordChecker::longestWait = 10'000;
}

// LARCH takes the wide space U+3000 but refuses an empty text, while the default stage takes each
// of these texts, the empty one too.
TEST(BadWordChecker, OneEditionKnowsOnlyEnglishLetters) {
    const std::pair<const char*, bool> cases[] = {{"Ann, 20 (new)!", true}, {"a\u3000b", true},
                                                  {"Zoë", false},           {"앤", false},
                                                  {"a/b", false},           {"", false}};
    for (const auto& [text, supported] : cases) {
        EXPECT_EQ(BadWordChecker::checkSupportLanguage(text, BuildStage::LARCH), supported) << text;
        EXPECT_TRUE(BadWordChecker::checkSupportLanguage(text)) << text;
    }
}

} // namespace
} // namespace game
