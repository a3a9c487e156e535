/*
 * Fills a new record with default storage and derives store pages, file keys and languages from
 * its fields. Keys start with a stage name: the runtime stage for server and data files, which
 * editions on the same servers share, and the build stage for build codes and patches, which each
 * edition has for itself. The language methods go through supportLanguages in order, so its first
 * entry doubles as the fallback.
 */
#include "core/settings/RegionSetting.h"

#include <algorithm>

#include "core/generic/EnumUtil.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/EditionStorage.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

// An edition that sets no regions of its own keeps these workshop buckets.
RegionSetting::RegionSetting() {
    const auto storage = [](std::string_view files, Delivery delivery) {
        return editionStorage("workshop", files, "ap-northeast-2", delivery);
    };
    feRegions = {storage(StoredFiles::frontEnd, Delivery::Cdn)};
    abRegions = {storage(StoredFiles::assetBundles, Delivery::Cdn)};
    photoRegion = storage(StoredFiles::photos, Delivery::Direct);
    apkRegion = storage(StoredFiles::packages, Delivery::Direct);
}

std::string RegionSetting::overrideDir() const {
    return toLower(toText(runtimeStage));
}

std::string RegionSetting::GetUpdatePage() const {
    // An empty page counts as present and is returned as it is, meaning no page. Only an absent
    // one falls back to the Android identifier.
    return updatePage.present() ? updatePage.get() : "market://details?id=" + packageName_And.get();
}

std::string RegionSetting::GetReviewPage() const {
    return reviewPage.present() ? reviewPage.get() : "market://details?id=" + packageName_And.get();
}

std::string RegionSetting::GetServerListFile() const {
    return format("{0}/servers/_serverlist.txt", runtimeStage);
}

std::string RegionSetting::GetServerStatusFile(std::string_view server) const {
    return format("{0}/servers/{1}.txt", runtimeStage, server);
}

std::string RegionSetting::GetLatestDataStatus(const BuildPlatform& platform) const {
    return format("{0}/datastatus/{1}_{2}.txt", runtimeStage, platform.name, LatestDataVersionPostfix);
}

std::string RegionSetting::GetDataStatusFile(const BuildPlatform& platform, int32_t dataVersion) const {
    if (dataVersion == -1) return GetLatestDataStatus(platform);
    // With the runtime stage HOLLY, a platform named "Android" and version 12 this gives
    // "HOLLY/datastatus/Android_12.txt", for HOLLYONESTORE as well.
    return format("{0}/datastatus/{1}_{2}.txt", runtimeStage, platform.name, dataVersion);
}

std::string RegionSetting::GetBuildCodeFile(const BuildPlatform& platform, int32_t buildCode) const {
    return GetBuildCodeFileByReleaseStep(platform, toText(buildCode));
}

std::string RegionSetting::GetBuildCodeFileByReleaseStep(const BuildPlatform& platform,
                                                         std::string_view releaseStep) const {
    // Numeric build codes and release steps share this pattern, so both kinds of file lie side by
    // side in one folder.
    return format("{0}/buildcode/{1}_{2}.txt", buildStage, platform.name, releaseStep);
}

std::string RegionSetting::BuildStandalonePatchFileName(const BuildPlatform& platform,
                                                        std::string_view version) const {
    return format("{0}/{1}_{2}.zip", buildStage, platform.name, version);
}

const Text& RegionSetting::getPackageNameForLoginType(AccountType accountType) const {
    // Every account type but Apple goes with the Android identifier.
    return accountType == AccountType::Apple ? packageName_Ios : packageName_And;
}

const Text& RegionSetting::getPackageNameForLoginType(int32_t accountType) const {
    return getPackageNameForLoginType(AccountType{accountType});
}

std::vector<LanguageType> RegionSetting::GetSupportLanguages(bool isManager) const {
    std::vector<LanguageType> languages;
    for (const DefaultLanguage& supported : supportLanguages) languages.push_back(supported.language);
    if (!isManager) return languages;
    for (const LanguageType language : supportLanguagesForQA) {
        // Skips what the edition already offers. If it supports Korean and English, a manager gets
        // Korean, English, Japanese: the edition's own order stays in front.
        if (std::find(languages.begin(), languages.end(), language) == languages.end()) {
            languages.push_back(language);
        }
    }
    return languages;
}

LanguageType RegionSetting::GetDefaultLanguage(std::string_view cultureName) const {
    for (const DefaultLanguage& supported : supportLanguages) {
        // The first match wins, so the order of the list decides when two languages claim the same
        // culture.
        if (supported.ContainsCulture(cultureName)) return supported.language;
    }
    return supportLanguages.empty() ? LanguageType::English : supportLanguages.front().language;
}

CultureInfo RegionSetting::GetCultureInfo(LanguageType curLang) const {
    for (const DefaultLanguage& supported : supportLanguages) {
        if (supported.language != curLang) continue;
        const std::string& culture = supported.GetDefaultCulture();
        // A listed language without a culture uses the edition's default, just as an unlisted
        // language does below.
        return CultureInfo(culture.empty() ? defaultCultureName : culture);
    }
    return CultureInfo(defaultCultureName);
}

} // namespace game
