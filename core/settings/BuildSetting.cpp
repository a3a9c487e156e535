/*
 * Tells which edition this build is and looks up the records of all editions. defaultStage fixes
 * the edition; CurrentProject creates the project on first use, and regions reads the table of
 * editions from it. Package names, product names and version files go through getSetting, so they
 * throw for an unknown edition too. The project is a static variable that lives until the process
 * ends, and callers get references and pointers instead of copies of its records.
 */
#include "core/settings/BuildSetting.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/generic/Exception.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/VexaProjectSetting.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

// The edition that this build is.
constexpr BuildStage defaultStage = BuildStage::HOLLY;

const Dictionary<BuildStage, RegionSetting>& regions() {
    return BuildSetting::CurrentProject().GetRegions();
}

} // namespace

const IProjectSetting& BuildSetting::CurrentProject() {
    // Made by the first call, and once only even if several threads come together.
    static const VexaProjectSetting project(EditionServices::Load());
    return project;
}

const RegionSetting& BuildSetting::currentSetting() {
    // One lookup is enough, as defaultStage is a constant.
    static const RegionSetting& setting = getSetting(defaultStage);
    return setting;
}

// The edition whose servers this build uses, which can differ from GetDefaultStage.
BuildStage BuildSetting::runtimeStage() {
    return currentSetting().runtimeStage;
}

BuildStage BuildSetting::GetDefaultStage() {
    return defaultStage;
}

const RegionSetting& BuildSetting::getSetting(BuildStage targetStage) {
    const RegionSetting* setting = regions().find(targetStage);
    if (!setting) throw Exception("BuildStage Error = " + toText(targetStage));
    return *setting;
}

const RegionSetting& BuildSetting::getSetting(std::string_view targetStage) {
    // Aliases are compared as they stand with the lowered name, so one written with capitals is
    // not found.
    const std::string name = toLower(targetStage);
    for (const auto& [stage, setting] : regions()) {
        const std::vector<std::string>& alias = setting.alias;
        if (toLower(toText(stage)) == name || std::find(alias.begin(), alias.end(), name) != alias.end()) {
            return setting;
        }
    }
    throw Exception("BuildStage Error = " + std::string(targetStage));
}

std::vector<const RegionSetting*> BuildSetting::getSettingsByRuntimeStage(BuildStage buildStage) {
    // Comes first whatever its own runtimeStage is; the loop skips it so that it is not listed
    // twice.
    std::vector<const RegionSetting*> settings{&getSetting(buildStage)};
    for (const auto& [stage, setting] : regions()) {
        if (setting.runtimeStage == buildStage && stage != buildStage) settings.push_back(&setting);
    }
    return settings;
}

std::vector<BuildStage> BuildSetting::GetAllStages() {
    std::vector<BuildStage> stages;
    for (const auto& [stage, setting] : regions()) stages.push_back(stage);
    return stages;
}

const Text& BuildSetting::getPackageName(BuildStage targetStage, const BuildPlatform& buildPlatform) {
    const RegionSetting& setting = getSetting(targetStage);
    // Goes by group, so both Standalone records of BuildPlatform get the same package name.
    switch (buildPlatform.buildTargetGroup) {
        case BrekBuildTargetGroup::Standalone:
            return setting.packageName_Standalone;
        case BrekBuildTargetGroup::iOS:
            return setting.packageName_Ios;
        case BrekBuildTargetGroup::Android:
            return setting.packageName_And;
    }
    throw Exception("getPackageName failed");
}

const Text& BuildSetting::getProductName(BuildStage targetStage) {
    return getSetting(targetStage).productName;
}

const ICloudStorageSetting& BuildSetting::BuildAwsSetting() {
    return CurrentProject().BuildAwsSetting();
}

std::string BuildSetting::GetBuildVersionFile(BuildStage stage, const BuildPlatform& platform) {
    // The first part is the edition's build code stage, so editions with the same one share a
    // file. The second is name and not buildTargetName: both Standalone records lead to a file
    // ending in _Standalone.txt.
    return format("BuildSetting/BUILDCODE_{0}_{1}.txt", getSetting(stage).getBuildCodeStage(), platform.name);
}

} // namespace game
