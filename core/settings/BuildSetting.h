#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/settings/BuildStage.h"

namespace game {

class BuildPlatform;
class ICloudStorageSetting;
class IProjectSetting;
class RegionSetting;

// The edition in force and its neighbours. A build is one edition, and nothing changes it while it runs.
// Records stay in place for the life of the process; all threads may read them.
class BuildSetting {
public:
    static const RegionSetting& currentSetting();
    static BuildStage runtimeStage();
    static BuildStage GetDefaultStage();

    // These two throw when there is no such edition. A text is an edition's name in any case, or one of its
    // aliases.
    static const RegionSetting& getSetting(BuildStage targetStage);
    static const RegionSetting& getSetting(std::string_view targetStage);
    // The edition, then all others that use its servers.
    static std::vector<const RegionSetting*> getSettingsByRuntimeStage(BuildStage buildStage);
    static std::vector<BuildStage> GetAllStages();

    static const Text& getPackageName(BuildStage targetStage, const BuildPlatform& buildPlatform);
    static const Text& getProductName(BuildStage targetStage);

    // Where the build settings files lie, and the key of one of them.
    static const ICloudStorageSetting& BuildAwsSetting();
    static std::string GetBuildVersionFile(BuildStage stage, const BuildPlatform& platform);

    static const IProjectSetting& CurrentProject();
};

} // namespace game
