/*
 * Fetches small files from a local web server and checks how LoadFromUrl chooses between an
 * archive and the plain file, and how it separates errors from unusable content. The requests are
 * coroutines, which finish runs to their end on the test engine. Content and error are separate
 * results: an answer that is no JSON leaves both empty. The last test needs no server and only
 * compares the addresses that are put together from region settings.
 */
#include "client/app/status/LoadFromUrl.h"

#include <gmock/gmock.h>

#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/status/ServerStatus.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/CloudRegions.h"
#include "core/settings/RegionSetting.h"
#include "engine/assets/Zip.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class LoadFromUrlTest : public testing::Test {
protected:
    LoadFromUrl::Result<Text> request(bool notJson, bool checkZip) {
        return finish(engine, LoadFromUrl::Request(server.address() + "/a.txt", notJson, checkZip));
    }

    TestEngine engine;
    TestWebFiles server;
};

TEST_F(LoadFromUrlTest, PrefersTheArchiveUnlessItIsOfNoUse) {
    server.set("/a.txt", "{plain}");
    server.set("/a.txt.zip", Zip::pack("a.txt", "{zipped}"));
    EXPECT_EQ(request(false, true).content, "{zipped}");
    // Only the archive has been asked for, so a usable one saves the second request.
    EXPECT_THAT(server.asked(), ElementsAre("/a.txt.zip"));
    // The cases are a missing archive, one whose content is no JSON, a body that is no archive,
    // and a good archive sent with status 500. Each falls back to the plain file, and the failed
    // attempt leaves no error behind.
    const TestWebFiles::Reply useless[] = {
        {.status = 404}, {Zip::pack("a.txt", "no JSON")}, {"no archive"}, {Zip::pack("a.txt", "{}"), 500}};
    for (const auto& each : useless) {
        server.set("/a.txt.zip", each);
        const auto result = request(false, true);
        EXPECT_EQ(result.content, "{plain}");
        EXPECT_EQ(result.error, "");
    }
}

TEST_F(LoadFromUrlTest, TellsAnErrorFromAnAnswerThatIsNoJson) {
    struct Case {
        TestWebFiles::Reply reply;
        bool notJson;
        Text content;
        std::string error;
    };
    // A byte order mark is removed before the first character is checked, but a leading space
    // already makes the text no JSON. With notJson set, that check is left out. An error status
    // discards the body, and the last reply gives an error although its status is 200.
    const Case cases[] = {{{"\xEF\xBB\xBF{}"}, false, "{}", ""},
                          {{" {}"}, false, {}, ""},
                          {{"<Error/>"}, true, "<Error/>", ""},
                          {{"{}", 404}, true, {}, "(404)"},
                          {{"{}", 503}, false, {}, "(503)"},
                          {{std::string(1000, '{'), 200, "", true}, false, {}, "partial"}};
    for (const auto& [reply, notJson, content, error] : cases) {
        server.set("/a.txt", reply);
        const auto result = request(notJson, false);
        EXPECT_EQ(result.content, content) << reply.body;
        EXPECT_THAT(result.error, HasSubstr(error));
        EXPECT_EQ(result.error.empty(), error.empty()) << result.error;
        EXPECT_EQ(result.IsPageNotFoundError(), reply.status == 404);
    }
    // Asks caches on the way for a fresh copy, since these files change under the same address.
    EXPECT_EQ(server.requests()[0].headers.at("cache-control"), "no-cache");
}

TEST_F(LoadFromUrlTest, ReadsRecordsAndWaitsForNobody) {
    const std::string url = server.address() + "/a.txt";
    server.set("/a.txt", R"({"MESSAGE": "Back soon"})");
    EXPECT_EQ(finish(engine, LoadFromUrl::RequestJson<EmergencyNotice>(url, false)).content->message,
              "Back soon");
    const LogCapture log;
    server.set("/a.txt", "{damaged");
    // Damaged JSON leaves the record null instead of throwing, so callers have to check the
    // content.
    EXPECT_FALSE(finish(engine, LoadFromUrl::RequestJson<EmergencyNotice>(url, false)).content);
    server.set("/a.txt", {.isMissing = true});
    // The request must end by itself with an error and without content, and not keep its caller
    // waiting.
    const auto late = finish(engine, LoadFromUrl::RequestJson<EmergencyNotice>(url, false, true, 50));
    EXPECT_FALSE(late.content || late.error.empty());
}

TEST(ClientBuildSettingHelper, FindsEachFileInItsStorage) {
    RegionSetting settings;
    // The two stages differ so that the addresses show which one is used: build codes lie under
    // the build stage, the other files under the runtime stage.
    settings.buildStage = BuildStage::BIRCH19;
    settings.runtimeStage = BuildStage::BIRCH;
    settings.feRegions.clear();
    for (const char* address : {"https://one", "https://two"}) {
        const auto storage = std::make_shared<AwsRegion>();
        storage->cdnBaseUrl = address;
        settings.feRegions.push_back(storage);
    }
    const BuildPlatform& platform = *BuildPlatform::GetPlatform("Android");
    using namespace ClientBuildSettingHelper;
    EXPECT_EQ(GetBuildCodeUrl(settings, platform, 112), "https://one/BIRCH19/buildcode/Android_112.txt");
    EXPECT_EQ(GetServerStatusUrl(settings, "QA"), "https://one/BIRCH/servers/QA.txt");
    EXPECT_EQ(GetServerListUrl(settings), "https://one/BIRCH/servers/_serverlist.txt");
    EXPECT_EQ(GetDataStatusUrl(settings, platform, 57, 1), "https://two/BIRCH/datastatus/Android_57.txt");
    // The last argument selects the storage and is held within the list: 2 gives the second of
    // two, and -1 gives the first. A version of -1 asks for the newest file, whose name carries
    // the unchanged 2.
    EXPECT_EQ(GetDataStatusUrl(settings, platform, -1, 2),
              "https://two/BIRCH/datastatus/Android_lastest2.txt");
    EXPECT_EQ(GetDataStatusUrl(settings, platform, 1, -1), "https://one/BIRCH/datastatus/Android_1.txt");
}

} // namespace
} // namespace game
