/*
 * Feeds the download queue with jobs that do no real work and checks in what order they run, how
 * many overlap, which are repeated and how waiting ends. The provider gives the queue a downloader
 * for a group, which notes its name in the story shared by the whole test, waits a moment and then
 * throws or succeeds as the test has set in failures. Unpacking jobs are lambdas that return an
 * error text through end(). The tests wait with WaitForEnd() and then compare the story or their
 * own count of attempts.
 */
#include "client/assets/download/AssetBundleDownloadQueue.h"

#include <gtest/gtest.h>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/DamagedDownloadException.h"
#include "client/assets/download/GroupFileSourceProvider.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

// Every run, in order, with the second since the test's begin.
struct Story {
    const double begin = FrameLoop::realTime();
    std::string runs;
    // Fetch lowers running again after its wait. The unpacking lambdas don't, so most has a
    // meaning just where all runs are downloads.
    int running = 0, most = 0;
    std::map<std::string, int> failures; // that are still to come
    double length = 0.25;                // of each run, in seconds

    void tell(const std::string& name) {
        (runs += name) += " ";
        most = std::max(most, ++running);
    }
};

// Fetches nothing; then each group has to be unpacked.
class Provider : public GroupFileSourceProvider {
public:
    explicit Provider(Story& story) : story_(story) {}
    Task<bool> IsDownloaded(const GroupUrl*) override { co_return false; }

protected:
    struct Fetch : IGroupDownloader {
        Story& story;
        const std::string name;
        Fetch(Story& story, std::string name) : story(story), name(std::move(name)) {}
        Task<DownloadResult> DownloadGroupFile(TaskToken token) override {
            story.tell(name);
            co_await realSeconds(story.length);
            --story.running;
            // A name without an entry starts at 0 and so succeeds. For "b" with 3, the first runs
            // see 3, 2 and 1 and throw, and the fourth sees 0.
            if (story.failures[name]-- > 0) throw Exception("no connection");
            token.LoadStep(name, "Downloading", 10);
            co_return DownloadResult::Success;
        }
        UnpackTaskCreator GetUnpackTaskCreator(const GroupUrl&) override { return nullptr; }
    };
    Downloader DoCreateDownloader(const GroupUrl& group, const std::filesystem::path&,
                                  const TaskToken&) override {
        return std::make_shared<Fetch>(story_, group.name);
    }

private:
    Story& story_;
};

class DownloadQueueTest : public testing::Test {
protected:
    DownloadQueueTest() {
        for (int i = 0; i < 5; ++i) groups[i].name = std::string(1, static_cast<char>('a' + i));
    }

    static Task<DownloadResult> end(std::string error) { co_return DownloadResult::Error(std::move(error)); }

    // The order matters: the queue is destroyed before the provider and the story, which its jobs
    // refer to.
    TestEngine engine;
    Story story;
    Provider provider{story};
    std::array<GroupUrl, 5> groups;
    Ref<AssetBundleDownloadQueue> queue = AssetBundleDownloadQueue::Create(2, 4);
};

TEST_F(DownloadQueueTest, RunsAFewAtOnceAndWhatFailsAgain) {
    const LogCapture log;
    story.failures["b"] = 3;
    // Fifteen calls, but each group gets one first run; the three repeats of "b" come after the
    // others.
    for (int i = 0; i < 3; ++i) {
        for (GroupUrl& group : groups) queue->AddGroup(group, provider, false);
    }
    finish(engine, queue->WaitForEnd());
    EXPECT_EQ(story.runs, "a b c d e b b b ");
    EXPECT_EQ(story.most, 2);
    // The eight runs so far are a letter and a space each, 16 in all; a second run of "a" would
    // make it 18.
    queue->AddGroup(groups[0], provider, false);
    finish(engine, queue->WaitForEnd());
    EXPECT_EQ(story.runs.size(), 16u) << "each comes once";
}

// Else the player would see the downloads for ever.
TEST_F(DownloadQueueTest, TellsTheEndAlsoWhenNobodyWaitsForIt) {
    struct Status : Component, IDownloadStatusHandler {
        int ends = 0;
        void OnDownloadFinished() override { ++ends; }
        void OnProgress(const std::string&, const std::string&, int64_t) override {}
    };
    auto* const status = SceneObject::create("status")->add<Status>();
    AssetBundleDownloadQueue::AddHandler(status);
    queue->AddGroup(groups[0], provider, false);
    // The rider alone waits for the end. It is destroyed while the run is still under way, so the
    // handler has to be told without any waiter.
    SceneObject* const rider = SceneObject::create("rider");
    rider->add<Component>()->start(queue->WaitForEnd());
    EXPECT_TRUE(engine.soon([this] { return story.running > 0; }));
    rider->destroy();
    EXPECT_TRUE(engine.soon([status] { return status->ends > 0; }));
    EXPECT_EQ(status->ends, 1);
}

TEST_F(DownloadQueueTest, WorksWhateverTheOperatorsAllowAtOnce) {
    queue = AssetBundleDownloadQueue::Create(0, -1);
    queue->AddGroup(groups[0], provider, false);
    queue->AddUnpack(groups[1], [&](TaskToken) {
        story.tell("unpack");
        return end("");
    });
    finish(engine, queue->WaitForEnd());
    EXPECT_EQ(story.runs, "a unpack ");
}

TEST_F(DownloadQueueTest, UnpacksAfterTenSeconds) {
    const LogCapture log;
    int attempts = 0;
    // Attempts 1 and 2 fail and the third succeeds. Both pauses together, not each of them, take
    // between 10.0 and 10.8 seconds.
    queue->AddUnpack(groups[0], [&](TaskToken) {
        story.tell("unpack");
        return end(++attempts < 3 ? "no room" : "");
    });
    finish(engine, queue->WaitForEnd());
    EXPECT_EQ(story.runs, "unpack unpack unpack ");
    EXPECT_NEAR(FrameLoop::realTime() - story.begin, 10.4, 0.4);
}

TEST_F(DownloadQueueTest, RestsWhileNothingCanBeWritten) {
    const LogCapture log;
    int attempts = 0;
    // The first five attempts would fail and the sixth succeeds, so the wait below must give up
    // before the sixth and a new wait must take the work up again.
    queue->AddUnpack(groups[0], [&](TaskToken) { return end(++attempts < 6 ? "Cannot write" : ""); });
    EXPECT_THROW(finish(engine, queue->WaitForEnd()), HopelessDownloadException);
    const int before = attempts;
    engine.soon([begin = FrameLoop::realTime()] { return FrameLoop::realTime() - begin > 5; });
    EXPECT_EQ(attempts, before);
    finish(engine, queue->WaitForEnd()); // the player has made room
    EXPECT_EQ(attempts, 6);
}

TEST_F(DownloadQueueTest, PassesOverWhatIsHereAndTheListOfAllBundles) {
    auto status = std::make_unique<DataStatus>();
    status->assets["Standalone"].url = "https://127.0.0.1:1/";
    status->assets["here"].SetDownloaded();
    AssetBundleUtil::Init(std::move(status));
    EXPECT_EQ(VersionCheckModule::GetManifestUrl(), AssetBundleUtil::AssetUrls().find("Standalone"));
    for (auto& [name, asset] : AssetBundleUtil::AssetUrls()) queue->AddAsset(asset);
    const double begin = FrameLoop::realTime();
    finish(engine, queue->WaitForEnd());
    EXPECT_LT(FrameLoop::realTime() - begin, 0.1);
    // The status is held in statics and outlives the fixture, so it is reset here for the tests
    // that follow.
    AssetBundleUtil::StaticInit();
}

} // namespace
} // namespace game
