/*
 * Checks the two downloaders that bring a file from the web or from this device, the counting of
 * their progress, and the stream that shows a part of a file as if it were whole. The web tests
 * ask a local server whose handler chooses its answer by the path, and download() returns the
 * error as text while told collects the reported bytes. The handler runs on the server's thread,
 * and the test tells it the time through the atomic seconds.
 */
#include <gtest/gtest.h>

#include "client/app/status/DataStatus.h"
#include "client/assets/download/FileDownloaderLocal.h"
#include "client/assets/download/FileDownloaderWeb.h"
#include "client/assets/download/GroupFileSourceProvider.h"
#include "client/assets/packs/CompressHelper.h"
#include "client/assets/packs/FileSegmentStream.h"
#include "core/tools/FileUtil.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using Reply = TestWebServer::Reply;

class FileDownloaderTest : public testing::Test {
protected:
    FileDownloaderTest() {
        url.name = "icon";
        token.onProgress = [this](const std::string& name, const std::string& state, int64_t bytes) {
            // Reports of 0 bytes are left out, so told doesn't depend on how many of them come.
            if (bytes != 0) told += name + " " + state + " " + std::to_string(bytes) + ", ";
        };
    }
    // Gives the error.
    std::string download(const std::string& address, int64_t size = 1'000'000) {
        told.clear();
        FileDownloaderWeb downloader(url, address, file, size);
        GroupFileSourceProvider::TellProgress(downloader, url, token);
        return finish(engine, downloader.DownloadFile(token)).ToString();
    }

    // Has the server's thread wait until the download has taken so many seconds.
    void waitFor(int second) {
        // Sleeps at most 10,000 times, so the server's thread gets free even if the download has
        // ended and seconds no longer grows.
        for (int i = 0; seconds < second && i < 10'000; ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    TestEngine engine;
    std::atomic<int> seconds = 0;
    const std::filesystem::path file = engine.device.folder.path / "new/file";
    AssetUrl url;
    TaskToken token;
    std::string told;
    // Declared after the members that its handler uses, so it is destroyed before them.
    TestWebServer server{[this](const TestWebServer::Request& request) {
        if (request.path == "/short") return Reply{"short"};
        if (request.path == "/slow") {
            waitFor(40);
            return Reply{.body = "so slow", .halfway = [this] { waitFor(80); }};
        }
        // Any other path, such as "/silence", gets no answer.
        return request.path == "/missing" ? Reply{.status = 404} : Reply{.isMissing = true};
    }};
    const std::string address = server.address();
};

TEST_F(FileDownloaderTest, AddressesAreSafeOnes) {
    const std::string host = address.substr(std::string("https://").size());
    // The server's address begins with https, so the other two forms arrive just because the
    // downloader turns them into that.
    for (const std::string& each : {address, "http://" + host, host}) {
        EXPECT_EQ(download(each + "/short"), "") << each;
        // The text has five letters; what is reported is the size that was expected.
        EXPECT_EQ(told, "icon Downloading(Web) 1000000, ") << "whatever its real length is";
        EXPECT_EQ(FileUtil::readText(file), "short");
    }
    EXPECT_EQ(download("file:///etc/hostname"), "");
}

TEST_F(FileDownloaderTest, TakesAsMuchAsTheDataStatusNames) {
    // Neither 0 nor 1 limits the five letters, and 5 fits exactly. With 4, the last letter is one
    // too many.
    for (const int64_t size : {0, 1, 5}) EXPECT_EQ(download(address + "/short", size), "") << size;
    const LogCapture log;
    EXPECT_EQ(download(address + "/short", 4), "The answer is too long");
}

TEST_F(FileDownloaderTest, ASlowLineIsNoSilence) {
    // Reports have to come even while no data does, since they alone move seconds on. The server
    // is silent until second 40 and again until 80, so the limit of about 60 seconds must count
    // from the last sign of life and not from the start.
    token.onProgress = [this, begin = FrameLoop::realTime()](const std::string&, const std::string&,
                                                             int64_t) {
        seconds = static_cast<int>(FrameLoop::realTime() - begin);
    };
    EXPECT_EQ(download(address + "/slow", 0), "") << "also when nobody knows the size";
    EXPECT_EQ(FileUtil::readText(file), "so slow");
}

TEST_F(FileDownloaderTest, TellsWhyNothingComes) {
    const LogCapture log;
    EXPECT_EQ(download(address + "/missing"), "HTTP 404");
    std::filesystem::remove(file);
    // A folder with something in it stands where the file should go, so the file can be neither
    // opened nor put in its place.
    std::filesystem::create_directories(file / "another"); // so that it cannot be written
    EXPECT_EQ(download(address + "/short"), "Cannot write the file " + file.string());
    std::filesystem::remove_all(file);
    const double begin = FrameLoop::realTime();
    EXPECT_EQ(download(address + "/silence"), "Web.Failed");
    EXPECT_NEAR(FrameLoop::realTime() - begin, 60.5, 0.6);

    Input::press(Key::leftShift);
    // The key counts from the next frame on, so one has to pass before the download looks at it.
    // The same goes for the fingers below, also when they are lifted.
    engine.frames(1);
    EXPECT_EQ(download(address + "/silence"), "Canceled");
    Input::releaseAll();
    for (int finger = 0; finger < 5; ++finger) Input::touch(finger, {});
    engine.frames(1);
    EXPECT_EQ(download(address + "/silence"), "Canceled");
    for (int finger = 0; finger < 5; ++finger) Input::lift(finger);
    engine.frames(1);

    const std::size_t before = server.requests().size();
    token.isCanceled = [] { return true; };
    EXPECT_EQ(download(address + "/short"), "Canceled");
    // A token that is canceled from the start keeps the request from being sent at all.
    EXPECT_EQ(server.requests().size(), before);
    int looks = 0;
    // Canceled from the fourth look on, when the download is already under way; this way out has
    // another message than the one above.
    token.isCanceled = [&looks] { return ++looks > 3; };
    EXPECT_EQ(download(address + "/silence"), "The operation was canceled.");
}

TEST(DownloadProgress, CountsTheBytesSinceTheLastEvent) {
    struct Step {
        float progress;
        int64_t bytes;
    };
    DownloadProgressEventArgs args;
    int64_t told = 0;
    // told holds the sum so far and an event holds the difference. When the progress falls back to
    // 0.4 nothing is taken away, so the step to 1 adds the 500,000 still lacking.
    for (const Step step : {Step{0.5f, 500'000}, {0.5f, 0}, {0.4f, 0}, {1, 500'000}}) {
        args.SetDownloadedBytes("Web", step.progress, 1'000'000, told);
        EXPECT_EQ(args.downloadedBytes, step.bytes) << step.progress;
    }
    told = 0;
    // As a float, 0.99999999 is already 1, and 100,000,001 has no exact float at all. The sum
    // still has to end at the exact byte.
    args.SetDownloadedBytes("Web", 0.99999999f, 100'000'001, told);
    args.SetDownloadedBytes("Web", 1, 100'000'001, told);
    EXPECT_EQ(told, 100'000'001);
}

TEST_F(FileDownloaderTest, CopiesPacksOfThisDevice) {
    const TempFolder& folder = engine.device.folder;
    folder.write("in/a", "abc");
    CompressHelper::PackFolder(folder.path / "pack", folder.path / "in", false);
    std::filesystem::create_directories(file.parent_path());
    FileDownloaderLocal downloader("file://" + (folder.path / "pack").string(), file, 7);
    GroupFileSourceProvider::TellProgress(downloader, url, token);
    EXPECT_FALSE(finish(engine, downloader.DownloadGroupFile(token)).HasError());
    EXPECT_EQ(told, "icon Downloading 7, ");
    EXPECT_TRUE(downloader.GetUnpackTaskCreator(GroupUrl()));
    FileDownloaderLocal none("/no/such/file", file, 7);
    // A missing file throws here, where the web downloader would return an error.
    EXPECT_THROW(finish(engine, none.DownloadGroupFile(token)), std::exception);
}

TEST(FileSegmentStream, IsAPartOfAFile) {
    std::string text(300, '-');
    text.replace(100, 100, "0123456789" + std::string(90, 'x'));
    // The part begins at 100 and has 100 letters, so its positions run from 0 to 100 whatever lies
    // around it.
    FileSegmentStream stream(std::make_unique<std::istringstream>(text), 100, 100);
    char bytes[200];
    EXPECT_EQ(stream.get(), '0');
    EXPECT_EQ(stream.peek(), '1');
    EXPECT_EQ(stream.tellg(), 1);
    stream.read(bytes, 4);
    EXPECT_EQ(std::string_view(bytes, 4), "1234");
    // One letter by get() and four by read() lead to position 5, and two more to 7.
    stream.seekg(2, std::ios::cur);
    EXPECT_EQ(stream.get(), '7');
    // Position 8 leaves 92 of the 100 letters; the dashes behind them must not appear.
    stream.read(bytes, 200);
    EXPECT_EQ(stream.gcount(), 92);
    // Reading past the end has set the stream's error flags, and without clearing them the next
    // calls would fail.
    stream.clear();
    stream.seekg(0, std::ios::end);
    EXPECT_EQ(stream.tellg(), 100);
    EXPECT_EQ(stream.readsome(bytes, 10), 0);
    EXPECT_EQ(stream.get(), std::istream::traits_type::eof());
    stream.clear();
    EXPECT_FALSE(stream.seekg(-1));
}

} // namespace
} // namespace game
