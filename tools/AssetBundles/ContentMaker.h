#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "client/app/status/DataStatus.h"

namespace game {

// Makes what clients download: bundles, a pack for each group of them, and the data status that lists them
// all.
class ContentMaker {
public:
    // The address is that of the target folder on its web server. Throws when that holds anything but what
    // was made here.
    ContentMaker(std::filesystem::path target, std::string address);
    ~ContentMaker();

    // All files in it. What has a folder of its own there, or in some groups two, becomes a bundle. So does
    // each scene, "scenes/Meadow.txt", and each folder of data files (CustomAssetBundleInfo).
    void addAssets(const std::filesystem::path& folder);
    // Data files that lie elsewhere, for a bundle such as "cab_table".
    void addData(const std::string& bundle, const std::filesystem::path& folder);

    // Writes everything. What was there counts until all of this is, and its files stay until the next time:
    // there are players who still need them.
    DataStatus make(int32_t dataVersion);
    // Sends clients of this build to a group of servers, such as "LIVE", whose settings are a ServerStatus.
    void addServers(const std::string& group, int32_t dataVersion, const std::string& settings) const;

private:
    void addEffectPaths(const std::filesystem::path& folder);

    // The files of a bundle, by their names in it.
    using Files = std::map<std::string, std::filesystem::path>;

    AssetUrl makeBundle(const std::string& name, const Files& files) const;
    GroupUrl makeGroup(const std::string& name, const std::vector<const AssetUrl*>& bundles) const;
    std::set<std::string> formerFiles() const; // that the present status names, such as "bundles/ui_1a2b"
    void tidyUp(const std::set<std::string>& present, const std::set<std::string>& former) const;
    void writeStatus(const DataStatus& status) const;
    void write(const std::string& key, const std::string& text) const; // below the target

    const std::filesystem::path target_;
    const std::string address_;
    std::map<std::string, Files> bundles_;
};

} // namespace game
