/*
 * Builds the addresses of status files. RegionSetting names the file, and urlOf joins that key to
 * a storage or to the shared contentAddress, which is read anew at each call. Only the data status
 * lets its caller choose the storage; the others take the first.
 */
#include "client/app/status/ClientBuildSettingHelper.h"

#include <algorithm>

#include "core/settings/RegionSetting.h"

namespace game {

static std::string urlOf(const RegionSetting& settings, int32_t index, const std::string& key) {
    // A set address wins over every storage, so the index plays no part here. The slash is added,
    // so the address should not end with one.
    if (!ClientBuildSettingHelper::contentAddress.empty()) {
        return ClientBuildSettingHelper::contentAddress + "/" + key;
    }
    // With three storages last is 2: index -1 gives the first and 7 the third. There must be at
    // least one storage, as clamp needs a lower bound that is not above the upper.
    const int32_t last = static_cast<int32_t>(settings.feRegions.size()) - 1;
    return settings.feRegions.at(std::clamp(index, 0, last))->GetUrl(key);
}

std::string ClientBuildSettingHelper::GetBuildCodeUrl(const RegionSetting& settings,
                                                      const BuildPlatform& platform, int32_t buildCode) {
    return urlOf(settings, 0, settings.GetBuildCodeFile(platform, buildCode));
}
std::string ClientBuildSettingHelper::GetServerStatusUrl(const RegionSetting& settings,
                                                         std::string_view server) {
    return urlOf(settings, 0, settings.GetServerStatusFile(server));
}
std::string ClientBuildSettingHelper::GetServerListUrl(const RegionSetting& settings) {
    return urlOf(settings, 0, settings.GetServerListFile());
}
std::string ClientBuildSettingHelper::GetDataStatusUrl(const RegionSetting& settings,
                                                       const BuildPlatform& platform, int32_t dataVersion,
                                                       int32_t index) {
    return urlOf(settings, index, settings.GetDataStatusFile(platform, dataVersion));
}

} // namespace game
