/*
 * Times three steps on the way to usable bundles: finding out which are on the disk, planning what
 * to download, and unpacking a group. The first two use made-up entries from makeStatus, while the
 * last writes real bundles and packs them. AssetBundleUtil keeps static state, so the benchmarks
 * that call Init on it end with StaticInit.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <fstream>
#include <memory>
#include <string>
#include <thread>

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/AssetBundleDownloadSystem.h"
#include "client/assets/packs/CompressHelper.h"
#include "client/assets/packs/GroupFileSourcePackFile.h"
#include "engine/assets/BundleFiles.h"
#include "engine/device/Folders.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// A data status of so many bundles, in some of the groups of the game.
std::unique_ptr<DataStatus> makeStatus(int64_t count) {
    constexpr const char* groups[] = {"icon", "monster", "weapon", "sound_bgm", "voice", "heroes"};
    auto status = std::make_unique<DataStatus>();
    for (int64_t i = 0; i < count; ++i) {
        // The number keeps names apart within a group: index 7 gives "monster_7", as 7 % 6 is 1.
        const std::string name = groups[i % std::size(groups)] + ("_" + std::to_string(i));
        AssetUrl& asset = status->assets[name];
        asset.name = name;
        asset.hash = "0123456789abcdef0123456789abcdef";
        asset.size = 1000;
    }
    for (const char* group : groups) status->groups[group].size = count * 1000;
    return status;
}

// The start of the client: which of its bundles are here.
void BM_ScanBundles(benchmark::State& state) {
    const TempFolder folder;
    Folders::useBelow(folder.path);
    AssetBundleUtil::Init(makeStatus(state.range(0)));
    // Has to come before the files are written, since ofstream doesn't create folders and would
    // fail without a word.
    fs::create_directories(AssetBundleUtil::BundleBaseFolder());
    for (const auto& [name, asset] : AssetBundleUtil::AssetUrls()) {
        const fs::path file = AssetBundleUtil::GetCachedPath(name, asset.hash);
        // The unnamed streams close at the end of their statements, so both files of each bundle
        // are complete before the scan. 5,000 bundles make 10,000 files.
        std::ofstream(file) << "bundle";
        std::ofstream(file.string() + ".checked");
    }
    for (auto _ : state) AssetBundleUtil::BuildAssetBundleCachedList();
    AssetBundleUtil::StaticInit();
}
BENCHMARK(BM_ScanBundles)->Arg(5000)->Unit(benchmark::kMillisecond);

void BM_PlanDownloads(benchmark::State& state) {
    const auto status = makeStatus(state.range(0));
    for (auto _ : state) {
        benchmark::DoNotOptimize(AssetBundleDownloadSystem::BuildGroupsAndUrlsToDownload(
            status->groups, status->assets, AssetDownloadOption::Full));
    }
}
BENCHMARK(BM_PlanDownloads)->Arg(10000)->Unit(benchmark::kMillisecond);

// A pack of 8 bundles with 8 MB each, stored or compressed, while the client shows frames.
void BM_UnpackGroup(benchmark::State& state) {
    constexpr int count = 8;
    const TempFolder folder;
    Folders::useBelow(folder.path);
    std::vector<uint8_t> content(8 << 20);
    uint32_t seed = 1;
    for (std::size_t i = 0; i < content.size(); ++i) {
        seed = seed * 1664525 + 1013904223;
        // Of every 16 bytes, 12 come from a value that changes once in 64 bytes and 4 from the top
        // of the seed, so about three quarters compress well. Byte 130 is 2, while byte 140 is
        // random, as 140 % 16 is 12. The fixed first seed gives the same content in each run.
        content[i] = static_cast<uint8_t>(i % 16 < 12 ? i / 64 : seed >> 24);
    }
    auto status = std::make_unique<DataStatus>();
    GroupUrl& group = status->groups["icon"];
    group.name = "icon";
    std::vector<CompressHelper::PackFileEntry> entries;
    for (int i = 0; i < count; ++i) {
        const std::string name = "icon_" + std::to_string(i);
        // Not compressed here, so that the benchmark's argument alone decides whether the content
        // is compressed in the pack.
        BundleWriter writer(folder.path / name, BundleCompression::None);
        writer.add("content.bytes", content);
        writer.finish();
        entries.push_back({folder.path / name, "1"});
        // The hash "1" is given to the pack's entry, the group and the asset alike; change all
        // three together.
        group.assetHashes.add(name, "1");
        AssetUrl& asset = status->assets[name];
        asset.name = name;
        asset.hash = "1";
    }
    CompressHelper::PackFiles(folder.path / "pack", entries, state.range(0) != 0, false);
    AssetBundleUtil::Init(std::move(status));

    using Clock = std::chrono::steady_clock;
    Clock::duration longest{};
    for (auto _ : state) {
        // Inside the loop, so that no pass finds the bundles that the one before it unpacked.
        AssetBundleUtil::ClearAllCached();
        const auto pack = std::make_shared<GroupFileSourcePackFile>(
            AssetBundleUtil::GroupUrls().begin()->second, folder.path / "pack");
        auto* const owner = SceneObject::create("owner")->add<Component>();
        Running task = owner->start(GroupFileSourcePackFile::MakeReady(pack, {}, false));
        // The task moves on only as frames are stepped. The sleep leaves time to other threads and
        // is not part of the longest frame, but it does count in the real time of the benchmark.
        while (task) {
            const auto begin = Clock::now();
            FrameLoop::step(0.001f);
            longest = std::max(longest, Clock::now() - begin);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    // 8 bundles of 8 MiB make 64 MiB for each pass, counted before compression in both cases.
    state.SetBytesProcessed(state.iterations() * count * static_cast<int64_t>(content.size()));
    state.counters["frame_ms"] = std::chrono::duration<double, std::milli>(longest).count();
    AssetBundleUtil::StaticInit();
    Scenes::clear();
}
BENCHMARK(BM_UnpackGroup)->ArgName("lzma")->Arg(0)->Arg(1)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
