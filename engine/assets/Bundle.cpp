/*
 * Keeps the open bundles in one list that owns them and hands out pointers to them. Opening reads
 * the file into a BundleFiles, directly or through inBackground, and `add` then lists a new
 * Bundle. Unloading takes the bundle off the list and either destroys its assets or parks them in
 * `left` until the scene active at that time is gone. Parked assets are looked at only when a
 * bundle is added or unloaded.
 */
#include "engine/assets/Bundle.h"

#include <algorithm>
#include <utility>

#include "core/log/Logger.h"
#include "engine/loop/Background.h"
#include "engine/objects/Scenes.h"

namespace game {

namespace fs = std::filesystem;

namespace {

std::vector<std::unique_ptr<Bundle>> bundles;

// What bundles left behind, with the scene that may still show it.
struct Left {
    Ref<Scene> scene;
    std::vector<std::unique_ptr<Asset>> assets;
};
std::vector<Left> left;

std::shared_ptr<const AssetFiles> readFiles(const fs::path& file) {
    try {
        return std::make_shared<BundleFiles>(file);
    } catch (const std::exception& e) {
        Logger::Error("Cannot load the bundle " + file.string() + ": " + e.what());
        return nullptr;
    }
}

bool rewrite(const fs::path& source, const fs::path& target, BundleCompression compression) {
    try {
        // Source and target may be one file: the writer fills a file of another name, and the
        // source stays open until the end of this block.
        const BundleFiles files(source);
        BundleWriter writer(target, compression);
        for (const std::string& name : files.names()) writer.add(name, files.read(name));
        writer.finish();
        return true;
    } catch (const std::exception& e) {
        Logger::Error("Cannot recompress the bundle " + source.string() + ": " + e.what());
        return false;
    }
}

// Whoever is at work with an asset keeps good memory until the next frame.
void destroy(std::vector<std::unique_ptr<Asset>> assets) {
    for (const auto& asset : assets) asset->unload();
    // unload() has already run; the closure keeps just the objects alive. A vector of unique_ptr
    // cannot be copied, so the shared pointer is what makes the closure copyable.
    FrameLoop::post([kept = std::make_shared<std::vector<std::unique_ptr<Asset>>>(std::move(assets))] {});
}

void destroyUnused() {
    for (Left& each : left) {
        // Must use the same test as erase_if below, which drops the entries emptied here.
        if (!each.scene) destroy(std::move(each.assets));
    }
    std::erase_if(left, [](const Left& each) { return !each.scene; });
}

} // namespace

Bundle* Bundle::add(const std::shared_ptr<const AssetFiles>& files) {
    destroyUnused();
    return files ? bundles.emplace_back(new Bundle(files)).get() : nullptr;
}

Bundle* Bundle::open(const fs::path& file) {
    return add(readFiles(file));
}

Task<Ref<Bundle>> Bundle::openLater(fs::path file) {
    const auto files = co_await inBackground(&readFiles, std::move(file));
    co_return add(files);
}

std::vector<Bundle*> Bundle::all() {
    std::vector<Bundle*> all;
    for (const auto& each : bundles) all.push_back(each.get());
    return all;
}

void Bundle::unload(bool withAssets) {
    destroyUnused();
    if (withAssets) {
        destroy(release());
    } else {
        left.push_back({&Scenes::active(), release()});
    }
    // This deletes the bundle itself, so nothing after it may touch a member.
    std::erase_if(bundles, [this](const auto& each) { return each.get() == this; });
}

// --- Scenes ---

std::vector<std::string> Bundle::scenes() const {
    std::vector<std::string> names;
    for (const std::string& file : files().namesBelow("scenes"))
        names.push_back(fs::path(file).stem().string());
    return names;
}

// --- Recompressing ---

Task<bool> Bundle::recompress(fs::path source, fs::path target, BundleCompression compression) {
    const bool done = co_await inBackground(&rewrite, std::move(source), std::move(target), compression);
    co_return done;
}

} // namespace game
