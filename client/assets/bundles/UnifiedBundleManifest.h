#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "core/containers/Dictionary.h"
#include "core/json/JsonMembers.h"

namespace game {

// Lists the bundles that were made together: a JSON file in their folder.
class UnifiedBundleManifest {
public:
    static constexpr const char* FileName = "UnifiedBundleManifest";

    std::vector<std::string> allAssetBundles;
    Dictionary<std::string, std::vector<std::string>> allDependencies; // those that a bundle names itself
    Dictionary<std::string, std::string> allHash;
    JSON_MEMBERS(allAssetBundles, allDependencies, allHash)

    void Add(const std::string& name, std::vector<std::string> dependencies, const std::string& hash);

    const std::vector<std::string>& GetAllAssetBundles() const { return allAssetBundles; }
    const std::string* GetAssetBundleHash(const std::string& name) const { return allHash.find(name); }
    // All that it needs, also by way of others, each once and never the bundle itself.
    std::vector<std::string> GetAllDependencies(const std::string& name) const;

    void Save(const std::filesystem::path& folder) const;
    // Throws when there is none that can be read.
    static std::unique_ptr<UnifiedBundleManifest> Load(const std::filesystem::path& folder);
};

} // namespace game
