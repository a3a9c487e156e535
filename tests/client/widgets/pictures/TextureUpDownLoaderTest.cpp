/*
 * Runs the picture loader against a small web server and a temporary folder. load() asks for the
 * picture of a notice, the server replies through answer(), and the callbacks append what happened
 * to told, which hears() waits for and empties. Counting the requests shows whether a picture came
 * from the web or from what was kept. Destroying the loader's object and calling start() again
 * plays a restart of the game, after which just the files and their index are left.
 */
#include "client/widgets/pictures/TextureUpDownLoader.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>

#include "client/ui/helpers/Helper.h"
#include "core/text/Base64.h"
#include "core/text/TextBytes.h"
#include "core/tools/FileUtil.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestEngine.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

namespace fs = std::filesystem;

std::string png(int32_t width, int32_t height) {
    const std::vector<uint8_t> file = Picture(width, height).toPng();
    return {file.begin(), file.end()};
}

class TextureUpDownLoaderTest : public testing::Test {
protected:
    TestWebServer::Reply answer(const TestWebServer::Request& request) {
        if (request.path == "/wide") return {png(30, 10)};
        if (request.path == "/high") return {png(10, 30)};
        // A real PNG, but with 4097 pixels in width it is too large for the loader.
        if (request.path == "/huge") return {png(4097, 1)};
        if (request.path == "/page") return {"<html>not a picture</html>"};
        if (request.path == "/photos") return {isFull ? "FULL" : "OK"};
        return {.body = "gone", .status = 404};
    }
    std::size_t requestsFor(const std::string& path) const {
        const auto all = server.requests();
        return std::ranges::count(all, path, &TestWebServer::Request::path);
    }

    // A test that destroys the loader has to assign the result to the member again, because load()
    // goes through that pointer.
    TextureUpDownLoader& start() {
        auto* const loader = SceneObject::create("pictures")->add<TextureUpDownLoader>();
        loader->start(loader->DoInit({}));
        return *loader;
    }
    Image& image(const char* name) { return *SceneObject::create(name, engine.canvas())->add<Image>(); }
    // Asks for the picture of a notice; what becomes of it is told.
    void load(Image& image, uint64_t id, const std::string& path) {
        loader->LoadNoticeData(&image, id, server.address() + path, [this, &image](bool isShown) {
            told += image.object()->name + (isShown ? " shown " : " failed ");
        });
    }
    bool hears(std::string_view all) {
        // Waits for the length and then compares the text, so a wrong result of the same length
        // fails as well. What an earlier check left in told counts too.
        engine.soon([&] { return told.size() >= all.size(); });
        return std::exchange(told, "") == all;
    }

    TestEngine engine;
    // answer() reads it when a request comes in while a test sets it, so it must bear use from two
    // threads. It stands before the server, which may ask for it as long as it lives.
    std::atomic<bool> isFull = false;
    TestWebServer server{[this](const TestWebServer::Request& request) { return answer(request); }};
    TextureUpDownLoader* loader = &start();
    std::string told;
    Image &a = image("a"), &b = image("b"), &c = image("c");
};

TEST_F(TextureUpDownLoaderTest, EveryImageGetsTheLastPictureThatItWants) {
    // Three images share notice 1 and cause one download. The fourth call gives c another picture,
    // so the result for /wide must no longer reach it.
    load(a, 1, "/wide");
    load(b, 1, "/wide");
    load(c, 1, "/wide");
    load(c, 2, "/high"); // it is used for something else meanwhile
    EXPECT_FALSE(a.object()->activeSelf());
    // "a shown " has 8 letters, and 24 is one message for each of the three images. Four calls
    // were made: the one that c gave up is not told.
    engine.soon([&] { return told.size() >= 24; });
    EXPECT_EQ(requestsFor("/wide"), 1u);
    EXPECT_EQ(a.picture->width(), 30);
    EXPECT_EQ(b.picture->width(), 30);
    EXPECT_EQ(c.picture->width(), 10);
    EXPECT_TRUE(a.object()->activeSelf());
    EXPECT_EQ(told.size(), 24u) << told;

    told.clear();
    load(a, 2, "/high");
    EXPECT_EQ(told, "a shown ") << "at once";
    // b is taken back before its picture arrives, so it hears nothing and stays hidden. The first
    // "a shown " expected below is still the one from the call above; the second belongs to notice
    // 3.
    load(b, 3, "/wide");
    loader->Forget(&b);
    load(a, 3, "/wide");
    EXPECT_TRUE(hears("a shown a shown "));
    EXPECT_FALSE(b.object()->activeSelf());
}

TEST_F(TextureUpDownLoaderTest, RefusesWhatIsNoPicture) {
    for (const char* path : {"/page", "/huge", "/gone"}) {
        load(a, 1, path);
        EXPECT_TRUE(hears("a failed ")) << path;
        EXPECT_TRUE(!a.picture && a.style) << path << ": there is nothing to see";
        EXPECT_TRUE(a.object()->activeSelf()) << path;
        // Notice 1 would be kept as ND_1; a failure must not leave such a file behind.
        EXPECT_FALSE(fs::exists(DownloadedPictures::fileOf("ND_1"))) << path;
    }
    EXPECT_EQ(requestsFor("/gone"), 4u) << "it tries three times more";
    // A failure is not remembered: asking again makes another four attempts.
    load(a, 1, "/gone");
    EXPECT_TRUE(hears("a failed "));
    EXPECT_EQ(requestsFor("/gone"), 8u);

    engine.device.folder.write("own.png", png(2, 2));
    const std::string own = "file://" + (engine.device.folder.path / "own.png").string();
    loader->LoadNoticeData(&a, 4, own, [this](bool isShown) { told += isShown ? "read" : "no"; });
    EXPECT_TRUE(hears("no")) << "a notice names no files of the player";
    // An id of 0 is dropped without even calling back.
    loader->LoadNoticeData(&a, 0, server.address() + "/wide", [this](bool) { told += "nobody's"; });
    engine.frames(3);
    EXPECT_EQ(told, "");
}

TEST_F(TextureUpDownLoaderTest, KeepsPicturesForAWeek) {
    TestClock clock(TestClock::utc(2026, 5, 1, 10, 0));
    load(a, 1, "/wide");
    ASSERT_TRUE(hears("a shown "));
    loader->object()->destroyNow();
    // Exactly seven days later the file still counts. The loader is a new one, so the picture can
    // only come from the folder, and at once, without a request.
    clock.set(TestClock::utc(2026, 5, 8, 10, 0));
    loader = &start();
    load(b, 1, "/wide");
    EXPECT_EQ(told, "b shown ") << "from its file";
    EXPECT_EQ(requestsFor("/wide"), 1u);

    // The same notice with another address has to be fetched anew. One "b shown " is left over
    // from the call above, so this adds a single message.
    load(b, 1, "/high");
    EXPECT_TRUE(hears("b shown b shown ")) << "it has another picture now";
    loader->object()->destroyNow();
    // A week and a minute after /high was fetched. Starting the loader is enough to remove the
    // file.
    clock.set(TestClock::utc(2026, 5, 15, 10, 1));
    loader = &start();
    EXPECT_FALSE(fs::exists(DownloadedPictures::fileOf("ND_1")));
}

// A guild that had changed its mark would wear the former one for good.
TEST_F(TextureUpDownLoaderTest, AFormerPictureDoesNotStandInForOneThatFailed) {
    load(a, 1, "/wide");
    ASSERT_TRUE(hears("a shown "));
    load(a, 1, "/gone");
    EXPECT_TRUE(hears("a failed "));
    loader->object()->destroyNow();
    loader = &start();
    // Were the old file now listed under the new address, the restarted loader would find it and
    // show the wide picture as that of /gone.
    load(a, 1, "/gone");
    EXPECT_TRUE(hears("a failed "));
}

TEST_F(TextureUpDownLoaderTest, ReadsWhatIsWholeOfTheList) {
    TestClock clock(TestClock::utc(2026, 5, 1, 10, 0));
    const std::string now = toText(TimeUtil::GetCurrentUSec());
    const std::string address = "https://x/a?b"; // with a "/" in its coded form
    // The entries use "/" between their parts, and the coded address contains one as well, so a
    // reader that cuts at the first "/" would go wrong.
    const std::string coded = toBase64(textBytes(address));
    ASSERT_NE(coded.find('/'), std::string::npos);
    engine.device.folder.write("outside.tmp", "the player's");
    // Of six entries one may survive. The others have a name that leads out of the folder, the
    // type Portrait, an address that is not Base64, too few parts, and a time one microsecond
    // ahead of now.
    const std::string list = coded + "/guildmark/GM_1024/" + now + ";" + coded + "/NoticeData/../outside/0;" +
                             coded + "/Portrait/P_1/" + now + ";?/NoticeData/ND_1/" + now + ";short/1;" +
                             coded + "/EventData/ED_2/" + toText(TimeUtil::GetCurrentUSec() + 1);
    FileUtil::writeText(Helper::PathForDocumentsFile("TDindexfile.txt"), list);
    const DownloadInfoUnits units = DownloadedPictures::loadIndex();
    ASSERT_EQ(units.size(), 1u);
    EXPECT_EQ(units.at("GM_1024").resUrl, address);
    EXPECT_EQ(units.at("GM_1024").eType, TextureDownloadType::GuildMark);
    // The entry for "../outside" has the time 0 and is long out of date, yet clearing it away must
    // not touch a file outside the folder.
    EXPECT_EQ(engine.device.folder.read("outside.tmp"), "the player's");
    DownloadedPictures::saveIndex(units);
    // The type was read as "guildmark" and is written back in its own spelling.
    EXPECT_EQ(FileUtil::readText(Helper::PathForDocumentsFile("TDindexfile.txt")),
              coded + "/GuildMark/GM_1024/" + now);
}

TEST_F(TextureUpDownLoaderTest, UploadsPhotos) {
    const auto upload = [&] {
        std::string result;
        // The callback writes into a local variable, so the work has to be over before this
        // returns. An empty result means that the callback was never called, "?" that it reported
        // a failure.
        const Running work = loader->start(TextureUpDownLoader::UploadBuf(
            server.address() + "/photos", {1, 2, 3}, 77, [&](bool ok) { result = ok ? "sent" : "?"; }));
        EXPECT_TRUE(engine.soon([&] { return !work; }));
        return result;
    };
    EXPECT_EQ(upload(), "sent");
    const std::string body = server.requests().back().body;
    EXPECT_NE(body.find("name=\"file\"; filename=\"77\""), std::string::npos) << body;
    isFull = true;
    // A full server answers with status 200 all the same; the loader goes by the body and does not
    // call back.
    EXPECT_EQ(upload(), "");
}

} // namespace
} // namespace game
