/*
 * Collects bundles with their hashes and direct dependencies, and keeps them as JSON in a given
 * folder. Indirect dependencies are not stored: they are worked out from the direct ones on
 * request.
 */
#include "client/assets/bundles/UnifiedBundleManifest.h"

#include <algorithm>

#include "core/json/JsonSerialize.h"
#include "core/tools/FileUtil.h"

namespace game {

void UnifiedBundleManifest::Add(const std::string& name, std::vector<std::string> dependencies,
                                const std::string& hash) {
    allAssetBundles.push_back(name);
    allDependencies.add(name, std::move(dependencies));
    allHash.add(name, hash);
}

std::vector<std::string> UnifiedBundleManifest::GetAllDependencies(const std::string& name) const {
    std::vector<std::string> all{name};
    // The list grows while it is walked, so the loop goes by index: push_back may move the
    // elements. If A needs B and C, and B needs C and A, it becomes A, B, C and the result is B,
    // C. Having the bundle itself in front stops circles.
    for (std::size_t i = 0; i < all.size(); ++i) {
        const std::vector<std::string>* const direct = allDependencies.find(all[i]);
        if (!direct) continue;
        for (const std::string& each : *direct) {
            if (std::ranges::find(all, each) == all.end()) all.push_back(each);
        }
    }
    all.erase(all.begin());
    return all;
}

void UnifiedBundleManifest::Save(const std::filesystem::path& folder) const {
    FileUtil::writeText(folder / FileName, JsonSerialize::serializeToJson(*this, true));
}

std::unique_ptr<UnifiedBundleManifest> UnifiedBundleManifest::Load(const std::filesystem::path& folder) {
    auto manifest = JsonSerialize::parseJson<UnifiedBundleManifest>(FileUtil::readText(folder / FileName));
    if (!manifest) throw FormatException("The manifest is empty: " + folder.string());
    return manifest;
}

} // namespace game
