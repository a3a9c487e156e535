#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game {

class BuildPlatform;
class RegionSetting;

// Where the files lie that tell an edition's clients which servers and data there are.
namespace ClientBuildSettingHelper {

// A web server, or a folder as "file://...", in place of all storages. Empty for those.
inline std::string contentAddress;

std::string GetBuildCodeUrl(const RegionSetting& settings, const BuildPlatform& platform, int32_t buildCode);
std::string GetServerStatusUrl(const RegionSetting& settings, std::string_view server);
std::string GetServerListUrl(const RegionSetting& settings);
// Version -1 is the latest. The index is that of a storage: a smaller one means the first, a larger one the
// last.
std::string GetDataStatusUrl(const RegionSetting& settings, const BuildPlatform& platform,
                             int32_t dataVersion, int32_t index);

} // namespace ClientBuildSettingHelper
} // namespace game
