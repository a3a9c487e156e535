/*
 * Runs the whole download system against a web server with generated content and checks what is
 * asked for, how often, and whether the bundles can be read afterwards. A test publishes the
 * content, then start() rebuilds the cached list and the system, size() asks how much is missing
 * and download() brings it. Replies are spoilt through content.change(), and textOf() loads a
 * bundle to prove that its data came through. Progress sums up the reported bytes, among them
 * negative ones that take back a failed attempt.
 */
#include "client/assets/download/AssetBundleDownloadSystem.h"

#include <gtest/gtest.h>

#include <iterator>
#include <set>
#include <sstream>

#include "client/app/status/OdrSetting.h"
#include "client/assets/download/GroupFileSourceProvider.h"
#include "client/assets/download/HopelessDownloadException.h"
#include "engine/assets/TextAsset.h"
#include "engine/device/AssetDelivery.h"
#include "tests/support/Finish.h"
#include "tests/support/LogCapture.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using Option = AssetDownloadOption;

// Adds up what it is told.
class Progress : public Component, public IDownloadStatusHandler {
public:
    void OnDownloadStarted(const Tasks& tasks) override {
        for (const auto& task : tasks) started += task->name() + " ";
    }
    void OnDownloadFinished() override { ++finished; }
    void OnProgress(const std::string& name, const std::string& state, int64_t bytes) override {
        (states[name] += state) += " ";
        downloaded[name] += bytes;
        // Stays 0 unless a negative amount is reported, so a value below 0 proves that a failed
        // attempt took its bytes back.
        lowest = std::min(lowest, bytes);
    }

    std::string started;
    int finished = 0;
    std::map<std::string, std::string> states;
    std::map<std::string, int64_t> downloaded;
    int64_t lowest = 0;
};

class DownloadTest : public testing::Test {
protected:
    DownloadTest() {
        // The folders decide the bundle: this text is later loaded from icon_coin, the one in
        // heroes from heroes, which comes with the pack "root". Each text has a seed of its own,
        // so a mix-up of bundles shows.
        content.add("icon/coin/gold.txt", noise(1));
        content.add("icon/gem/ruby.txt", noise(2));
        content.add("voice/story/one.txt", noise(3));
        content.add("heroes/hero.txt", noise(4));
        content.add("customassetbundles/table/Items.csv", noise(5));
        content.add("story/one.txt", noise(6)); // which never comes with a patch
    }
    // Makes the system anew, as a new start of the client does.
    void start() {
        // The old system goes first, so that the cached list is built while no system exists. The
        // list is built from what lies on the disk now, which is how a file left half written
        // comes to be judged.
        system.reset();
        AssetBundleUtil::BuildAssetBundleCachedList();
        system.emplace(OdrSetting());
        AssetBundleDownloadQueue::AddHandler(progress);
    }
    int64_t size(Option option) {
        return finish(engine, system->CalcDownloadSize(&AssetBundleUtil::GroupUrls(),
                                                       &AssetBundleUtil::AssetUrls(), option));
    }
    void download(Option option) {
        // An error in the result fails the test here, but an exception passes through, which
        // FilesThatAreGoneEndThePatch relies on.
        EXPECT_FALSE(finish(engine, system->DownloadAssetBundles(&AssetBundleUtil::GroupUrls(),
                                                                 &AssetBundleUtil::AssetUrls(), option))
                         .HasError());
    }
    // What was asked for after so many letters, by name: several come at once.
    std::string asked(std::size_t before = 0) const {
        std::istringstream words(content.asked().substr(before));
        // A multiset sorts the names and keeps repeated ones, so "root icon cab icon " becomes
        // "cab icon icon root ". Tests that care about the order read content.asked() itself.
        const std::multiset<std::string> names{std::istream_iterator<std::string>(words), {}};
        std::string all;
        for (const std::string& name : names) all += name + " ";
        return all;
    }
    static std::string textOf(const std::string& bundle, const std::string& asset) {
        // Looks for the version that the present status names, so an older bundle on the disk
        // doesn't count. No file, a bundle that cannot be loaded and a text that isn't in it all
        // give "none".
        const auto source =
            AssetBundleUtil::GetAssetBundleFileSource(bundle, TestContent::asset(bundle).hash);
        Bundle* const loaded = source ? source->LoadBundle() : nullptr;
        const auto* text = loaded ? loaded->load<TextAsset>("assets/data/" + asset) : nullptr;
        return text ? std::string(text->text()) : "none";
    }
    static bool allAreHere() {
        for (const auto& [name, asset] : AssetBundleUtil::AssetUrls()) {
            if (asset.additional) continue;
            // The mark in the status and the file on the disk are separate things, and both have
            // to be right.
            if (!asset.IsDownloaded() || !AssetBundleUtil::IsAssetBundleFileExists(name, asset.hash))
                return false;
        }
        return true;
    }

    static std::string noise(uint32_t seed) { return TestContent::noise(10'000, seed); }

    TestEngine engine;
    TestContent content;
    Progress* progress = SceneObject::create("progress")->add<Progress>();
    std::optional<AssetBundleDownloadSystem> system;
};

TEST(DownloadPlan, TakesThePackWhenAtLeastHalfIsMissing) {
    // The group "icon" has 100 bytes, in the bundles 0 to 9.
    const auto plan = [](int present, const char* option, const char* group) {
        AssetBundleDownloadSystem::Groups groups;
        AssetBundleDownloadSystem::Assets assets;
        groups[group].size = 100;
        for (int i = 0; i < 10; ++i) {
            const std::string name = std::string(group) + "_" + std::to_string(i);
            AssetUrl& asset = assets[name];
            asset.name = name;
            asset.hash = "1";
            asset.size = 10;
            // The pack holds another version of bundle 9 than the one wanted, so the pack cannot
            // bring it and it has to come by itself.
            groups[group].assetHashes.add(name, i == 9 ? "2" : "1");
            if (i < present) asset.SetDownloaded();
        }
        const auto made = AssetBundleDownloadSystem::BuildGroupsAndUrlsToDownload(
            groups, assets, EnumUtil<Option>::Parse(option, false));
        std::string text = made.groups.empty() ? "" : "pack ";
        // The last letter is enough, as the ten names end in 0 to 9. The pointers lead into the
        // local assets, so they are read before the lambda returns.
        for (const AssetUrl* asset : made.assets) text += asset->name.back();
        return text;
    };
    EXPECT_EQ(plan(0, "Essencial", "icon"), "pack 9") << "the pack has another version of it";
    // Bundles 5 to 9 are missing, 50 of 100 bytes, which is just enough for the pack. Bundle 9
    // counts here although the pack cannot bring it. With six present it is 40 bytes, and the four
    // come one by one.
    EXPECT_EQ(plan(5, "Essencial", "icon"), "pack 9");
    EXPECT_EQ(plan(6, "Essencial", "icon"), "6789");
    EXPECT_EQ(plan(0, "Essencial", "voice"), "");
    EXPECT_EQ(plan(0, "Full", "voice"), "");
    EXPECT_EQ(plan(0, "FullWithVoice", "voice"), "pack 9");
    EXPECT_EQ(plan(0, "Essencial", "strange"), "0123456789") << "that is no group: it belongs to \"root\"";
}

TEST_F(DownloadTest, PacksOfGroupsBringMostBundles) {
    content.publish();
    start();
    const int64_t icons = TestContent::group("icon").size, voices = TestContent::group("voice").size;
    const int64_t all = icons + voices + TestContent::group("root").size + TestContent::group("cab").size;
    EXPECT_EQ(size(Option::FullWithVoice), all);
    EXPECT_EQ(size(Option::Full), all - voices);

    download(Option::Full);
    // This is the order of the task list, not sorted as in asked().
    EXPECT_EQ(progress->started, "cab root icon ");
    EXPECT_EQ(progress->finished, 1);
    EXPECT_EQ(progress->downloaded["icon"], icons);
    EXPECT_EQ(progress->states["icon"].substr(0, 17), "Downloading(Web) ");
    EXPECT_EQ(textOf("icon_coin", "icon/coin/gold.txt"), noise(1));
    EXPECT_EQ(textOf("heroes", "heroes/hero.txt"), noise(4));
    EXPECT_EQ(textOf("voice_story", "voice/story/one.txt"), "none");
    EXPECT_EQ(textOf("story", "story/one.txt"), "none");
    // The packs are removed once their bundles have been taken out.
    EXPECT_TRUE(fs::is_empty(AssetBundleUtil::GroupBaseFolder()));

    // Next time only what has changed comes.
    content.add("icon/coin/gold.txt", "silver");
    content.add("heroes/hero.txt", "heroine");
    content.publish(2);
    start();
    // The coin's text is now six letters against the gem's noise, far less than half of the
    // group's bytes, so its bundle comes alone. Counted by bundles, one of two would have been
    // half.
    EXPECT_EQ(size(Option::Full), TestContent::group("root").size + TestContent::asset("icon_coin").size);
    const std::size_t before = content.asked().size();
    download(Option::Full);
    EXPECT_EQ(asked(before), "icon_coin root ");
    EXPECT_EQ(textOf("icon_coin", "icon/coin/gold.txt"), "silver");
    EXPECT_EQ(textOf("heroes", "heroes/hero.txt"), "heroine");
}

TEST_F(DownloadTest, EverythingComesInTheEndWhateverTheServerDoes) {
    content.publish();
    start();
    size(Option::Full); // as the patch screen asks first
    std::map<std::string, int> asked;
    // Each path has its own count. The first four answers are bad in four ways and the fifth is
    // right, so a file is there after exactly five requests.
    content.change([&asked](const TestWebServer::Request& request, TestWebServer::Reply& reply) {
        const int time = ++asked[request.path];
        if (time == 1) reply = {.status = 503};
        if (time == 2) reply.isCut = true;
        if (time == 3) reply.body = "This is no pack, and no bundle";
        if (time == 4) { // a whole file with damage in its middle
            // The body keeps its length as long as 1000 bytes follow its middle, so comparing
            // lengths cannot reveal this damage; the content has to be checked.
            reply.body.replace(reply.body.size() / 2, 1000, 1000, 'x');
        }
    });
    // The icons come one by one.
    const std::vector<AssetUrl*> icons{&TestContent::asset("icon_coin"), &TestContent::asset("icon_gem")};
    EXPECT_FALSE(finish(engine, system->DownloadAssetBundles(icons)).HasError());
    for (AssetUrl* icon : icons) {
        // The server sees the path from "bundles" on, with a slash before it, and the counts are
        // kept under that.
        EXPECT_EQ(asked["/" + icon->url.substr(icon->url.find("bundles"))], 5);
        EXPECT_EQ(progress->downloaded[icon->name], icon->size) << "failures take their bytes back";
    }
    download(Option::FullWithVoice);
    EXPECT_LT(progress->lowest, 0);
    EXPECT_TRUE(allAreHere());
    EXPECT_EQ(progress->downloaded["root"], TestContent::group("root").size);
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
    EXPECT_EQ(textOf("heroes", "heroes/hero.txt"), noise(4));
}

TEST_F(DownloadTest, WaitsUntilTheServersOwnDamageIsMended) {
    const LogCapture log;
    content.publish();
    start();
    size(Option::Full); // as the patch screen asks first
    // With the hash this matches the pack alone; "icon_" by itself would also match icon_coin and
    // icon_gem.
    const std::string icons = "icon_" + TestContent::group("icon").hash;
    content.change([&, left = 4](const TestWebServer::Request& request, TestWebServer::Reply& reply) mutable {
        // The path is tested first, so other requests don't use up the four damaged answers. The
        // fifth request for the pack gets the right one, which makes five times "icon" below.
        if (request.path.find(icons) != std::string::npos && left-- > 0)
            reply.body.replace(reply.body.size() / 2, 1000, 1000, 'x');
    });
    const double begin = FrameLoop::realTime();
    download(Option::Full);
    EXPECT_EQ(asked(), "cab icon icon icon icon icon root ");
    // Five requests have four pauses between them. The bound of 7 seconds is met by pauses that
    // double from one second on.
    EXPECT_GE(FrameLoop::realTime() - begin, 1 + 2 + 4) << "it asks less and less often";
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
}

// The operators have published other files while the player downloads these.
TEST_F(DownloadTest, FilesThatAreGoneEndThePatch) {
    const LogCapture log;
    content.publish();
    start();
    size(Option::Full);
    // The slash keeps voice_story out, whose name has an underscore before "story".
    std::string gone = "/story_";
    content.change([&](const TestWebServer::Request& request, TestWebServer::Reply& reply) {
        if (request.path.find(gone) != std::string::npos) reply = {.status = 404};
    });
    const std::vector<AssetUrl*> story{&TestContent::asset("story")};
    finish(engine, system->DownloadAssetBundles(story));
    // A missing bundle that was asked for by itself neither throws nor marks the client as
    // outdated. The same answer during a patch does both, as the second half shows.
    EXPECT_FALSE(story[0]->IsDownloaded() || AssetBundleUtil::IsOutdated) << "the game does without it";

    content.change(
        [](const TestWebServer::Request&, TestWebServer::Reply& reply) { reply = {.status = 404}; });
    EXPECT_THROW(download(Option::Full), HopelessDownloadException);
    EXPECT_TRUE(AssetBundleUtil::IsOutdated);
}

// Its bytes have been counted then.
TEST_F(DownloadTest, APackOfAnInterruptedPatchIsFetchedAnew) {
    content.publish();
    start();
    const GroupUrl& icons = TestContent::group("icon");
    const fs::path pack = AssetBundleUtil::GetGroupFilePath("icon");
    fs::create_directories(pack.parent_path());
    // The length is right and the content is not. So the size below leaves the icons out, while
    // unpacking fails and the pack is asked for after all.
    FileUtil::writeText(pack, std::string(static_cast<std::size_t>(icons.size), '?'));
    EXPECT_EQ(size(Option::Essencial), TestContent::group("root").size + TestContent::group("cab").size);
    const std::size_t before = content.asked().size();
    download(Option::Essencial);
    EXPECT_EQ(asked(before), "cab icon root ");
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
}

TEST_F(DownloadTest, WhatAPackLacksComesByItself) {
    content.publish();
    start();
    // Read before the second publishing, to have the pack with the old coin at hand.
    const std::string old = FileUtil::readText(content.fileOf(TestContent::group("icon")));
    content.add("icon/coin/gold.txt", "silver");
    content.publish(2);
    start();
    const std::string icons = "icon_" + TestContent::group("icon").hash;
    content.change([&](const TestWebServer::Request& request, TestWebServer::Reply& reply) {
        if (request.path.find(icons) != std::string::npos) reply.body = old;
    });
    // The status has to name the old pack's length, or the pack would be refused for its size
    // before anyone could see what it lacks.
    TestContent::group("icon").size = static_cast<int64_t>(old.size());
    download(Option::Essencial);
    // Here the order counts: first the pack, then the one bundle whose wanted version was not in
    // it.
    EXPECT_TRUE(content.asked().ends_with("icon icon_coin ")) << content.asked();
    EXPECT_EQ(textOf("icon_coin", "icon/coin/gold.txt"), "silver");
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
}

TEST_F(DownloadTest, APackComesAgainWhenItsBundlesAreDamaged) {
    const LogCapture log;
    content.publish();
    start();
    download(Option::Full);
    // Both bundles of the group are spoilt, so all of it is missing and the pack is chosen again
    // rather than single files.
    for (const char* name : {"icon_coin", "icon_gem"}) {
        fs::resize_file(AssetBundleUtil::GetCachedPath(name, TestContent::asset(name).hash), 40);
        EXPECT_EQ(textOf(name, "icon"), "none"); // which finds the damage
    }
    const std::size_t before = content.asked().size();
    download(Option::Full);
    EXPECT_EQ(asked(before), "icon ");
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
}

TEST_F(DownloadTest, HalfABundleDoesNotCount) {
    content.publish();
    start();
    AssetUrl& gem = TestContent::asset("icon_gem");
    const fs::path file = AssetBundleUtil::GetCachedPath("icon_gem", gem.hash);
    // Such a mark beside the bundle must not vouch for the half file that the cut answers leave
    // there.
    std::ofstream(file.string() + ".checked"); // of the same version, long ago
    content.change([](const TestWebServer::Request&, TestWebServer::Reply& reply) { reply.isCut = true; });
    const std::vector<AssetUrl*> gems{&gem};
    // The download runs on a component instead of through finish(), since it cannot succeed while
    // each answer is cut; the test goes on as soon as some bytes are on the disk.
    auto* const owner = SceneObject::create("owner")->add<Component>();
    owner->start(system->DownloadAssetBundles(gems));
    EXPECT_TRUE(engine.soon([&] { return fs::exists(file) && fs::file_size(file) > 0; }));
    start(); // the client ended meanwhile
    EXPECT_FALSE(gem.IsDownloaded());
}

TEST_F(DownloadTest, APackThatCameWithTheProgramIsNotFetched) {
    content.publish();
    // A copy and not a reference, because the loop publishes anew and the status may then hold
    // other entries.
    const GroupUrl icons = TestContent::group("icon");
    const fs::path pack = AssetBundleUtil::GetEmbededPath("icon", icons.hash);
    fs::create_directories(pack.parent_path());
    for (const bool isDamaged : {false, true}) {
        AssetBundleUtil::ClearAllCached();
        content.publish();
        fs::copy_file(content.fileOf(icons), pack, fs::copy_options::overwrite_existing);
        if (isDamaged) fs::resize_file(pack, fs::file_size(pack) - 1000);
        start();
        // The same in both rounds: the missing 1000 bytes are not noticed while the size is
        // counted, just when the pack is used. Then the web has to help out.
        EXPECT_EQ(size(Option::Essencial), TestContent::group("root").size + TestContent::group("cab").size);
        const std::size_t before = content.asked().size();
        download(Option::Essencial);
        EXPECT_EQ(asked(before), isDamaged ? "cab icon root " : "cab root ");
        EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
        // Unlike a fetched pack, this one stays after unpacking, even when it is damaged.
        EXPECT_TRUE(fs::exists(pack));
    }
}

// A store that has the icons in a larger file, and nothing else.
struct Store : AssetDelivery {
    struct Pack : Request {
        const bool isKnown;
        mutable int looks = 0;
        explicit Pack(bool isKnown) : isKnown(isKnown) {}
        // A known pack is done at the fourth look. An unknown one never is, so whoever waits for
        // it has to look at state() too or would wait for ever.
        bool isDone() const override { return isKnown && ++looks > 3; }
        float progress() const override { return 0.5f; }
        AssetDeliveryState state() const override {
            return isKnown ? AssetDeliveryState::WaitingForWifi : AssetDeliveryState::Failed;
        }
    };
    fs::path file;
    int questions = 0;

    bool isAvailable() const override { return true; }
    std::unique_ptr<Request> retrieve(const std::string& pack) override {
        return std::make_unique<Pack>(pack == "icon");
    }
    // The pack begins 100 bytes into the file, which matches the dashes that the test writes
    // before it.
    std::optional<Location> find(const std::string&) override { return Location{file, 100}; }
    Routine askForCellularData() override {
        ++questions;
        co_return;
    }
};

TEST_F(DownloadTest, TheStoreDeliversPacksToo) {
    content.publish();
    start();
    // It is handed to nobody; that it exists is enough for the provider to ask it, as questions
    // shows below.
    Store store;
    store.file = engine.device.folder.path / "store";
    GroupUrl& icons = TestContent::group("icon");
    // The dashes on both sides are not part of the pack, so reading from the wrong place or beyond
    // its length would spoil the unpacking.
    FileUtil::writeText(store.file,
                        std::string(100, '-') + FileUtil::readText(content.fileOf(icons)) + "---");

    const auto& edition = BuildSetting::getSetting("WORKSHOP");
    const auto provider = GroupFileSourceFactory::CreateGroupFileSourceProvider(edition);
    ASSERT_TRUE(provider->IsOdrProvider());
    EXPECT_FALSE(GroupFileSourceFactory::CreateGroupFileSourceProvider()->IsOdrProvider());
    const LogCapture log(Logger::levelError);
    // The store has the first one and fails for the second, which then comes from the web server.
    // That is why "root" alone is asked for there and one error is logged.
    for (const char* group : {"icon", "root"}) {
        AssetBundleDownloadQueue::instance->AddGroup(TestContent::group(group), *provider, false);
    }
    finish(engine, AssetBundleDownloadQueue::instance->WaitForEnd());
    EXPECT_EQ(textOf("icon_gem", "icon/gem/ruby.txt"), noise(2));
    EXPECT_EQ(textOf("heroes", "heroes/hero.txt"), noise(4));
    EXPECT_EQ(content.asked(), "root ");
    EXPECT_EQ(progress->downloaded["icon"], icons.size);
    EXPECT_EQ(progress->states["icon"].substr(0, 27), "Downloading(WaitingForWifi)");
    // The pack is waiting for Wi-Fi at each look, yet the player is asked once.
    EXPECT_EQ(store.questions, 1);
    EXPECT_TRUE(fs::exists(store.file));
    ASSERT_EQ(log.lines().size(), 1u);
    EXPECT_TRUE(log.lines()[0].starts_with("Failed to download group file from https://")) << log.lines()[0];
    EXPECT_TRUE(log.lines()[0].ends_with("_groups/root : Pad.Failed")) << log.lines()[0];
    // The system is a member of the fixture and would outlive the store and the provider, which
    // are locals of this test.
    system.reset();
}

} // namespace
} // namespace game
