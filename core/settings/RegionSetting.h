#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetBundleSetting.h"
#include "core/containers/Maybe.h"
#include "core/settings/AccountType.h"
#include "core/settings/BuildClientInfo.h"
#include "core/settings/BuildStage.h"
#include "core/settings/ICloudStorageSetting.h"
#include "core/settings/ServiceSettings.h"
#include "core/text/CultureInfo.h"
#include "core/text/DefaultLanguage.h"

namespace game {

class BuildPlatform;

// Everything that differs between the editions of the game. BuildSetting gives the finished records; a new
// one has what most editions share. "build" marks what only the edition's build reads.
class RegionSetting {
public:
    using Region = std::shared_ptr<const ICloudStorageSetting>;

    static constexpr std::string_view LatestDataVersionPostfix = "lastest2";

    RegionSetting();

    std::string timeZone = "Korea Standard Time"; // build
    std::string defaultCultureName = "ko-KR";     // for languages that name none
    std::string companyName = "DavuRavid";        // build
    BuildStage buildStage = BuildStage::WORKSHOP;
    // The edition whose servers and data this one uses.
    BuildStage runtimeStage = BuildStage::WORKSHOP;
    // The edition whose build codes a desktop edition shares.
    BuildStage buildCodeStage = BuildStage::WORKSHOP;
    std::vector<std::string> alias; // other names, in lower case
    std::string publisherTypeName;  // build

    std::vector<BuildClientInfo> buildClientInfos;             // build
    BuildStage iosDemandResourcesStage = BuildStage::WORKSHOP; // build
    bool buildFullMode = false;                                // build
    Text packageName_And;
    Text packageName_Ios;
    Text packageName_Standalone;
    Text productName;
    Text iosAppId; // build
    // Store pages. Absent: the Android application's page on the device's market. Empty: none.
    Text updatePage;
    Text reviewPage;
    std::string splashScreenPath1;        // build
    std::string splashScreenPath2;        // build
    std::string copyBuildSettingFilePath; // build
    bool isSupportPCBuild = false;        // a desktop edition
    std::string marketSubType;

    // Callback paths of web sign-in.
    std::string iosSigninUrl = "AppleSignIn";
    std::string fbSigninUrl = "FacebookSignIn";
    std::string googleSigninUrl = "GoogleSignIn";
    bool iosEnableAutoSigning = true;           // build
    std::string iosManualProvisioningProfileID; // build

    // The sign-in systems on offer.
    bool enableGuestLogin = true;
    bool enableGoogleLogin = true;
    bool enableAppleLogin = true;
    bool enableFacebookLogin = true;
    bool enableMetamaskLogin = false;
    bool enablePGSLogin = true;
    bool enableHuaweiLogin = false;

    // Enciphers what the client saves on a device, and reads only what was saved with the same one. Without
    // it the device's own id does, which keeps no secret.
    std::string saveDataPassPhrase;
    std::string ExeKey; // signs what tells web pages who plays; empty: they are told nothing

    std::shared_ptr<const ErrorReportSetting> errorReportSetting;
    bool useNationHudMark = false;
    std::string defines;              // build
    std::string AndroidMarketKey;     // build
    std::string WebClientId;          // of Google sign-in
    std::string IOS_GoogleUrlScheme;  // build
    std::string IOS_ServiceId;        // of Apple sign-in outside iOS
    std::string IOS_EntitlementsName; // build
    bool HideUIsByPC = false;         // hides what makes no sense on a desktop

    std::vector<Region> feRegions; // server lists, server status, data status and build codes
    std::vector<Region> abRegions; // asset bundles; build
    Region photoRegion;
    Region apkRegion; // application packages; build
    AssetBundleSetting assetBundleSetting;
    Maybe<DeliveryMode> overrideDeliveryMode; // in place of the asset groups' own

    bool useFirebase = true; // build
    bool useWebviewLogin = false;
    bool useFirebaseLogin = false;
    std::shared_ptr<const FirebaseWebLoginSettings> firebaseWebLoginSettings;
    // What a sign-in through the cloud platform counts as.
    AccountType firebaseAuthedAccountType = AccountType::Firebase;

    std::vector<DefaultLanguage> supportLanguages;
    // What managers get besides.
    std::vector<LanguageType> supportLanguagesForQA = {LanguageType::English, LanguageType::Korean,
                                                       LanguageType::Japanese};

    bool useFirebaseSystem = true;                                            // analytics and push messages
    std::shared_ptr<const FirebaseAdModuleSettings> firebaseAdModuleSettings; // build
    std::shared_ptr<const SingularSettings> singularSettings;
    std::shared_ptr<const AppsFlyerSettings> appsflyerSettings;
    std::shared_ptr<const OneStoreSettings> oneStoreSettings;
    std::shared_ptr<const GalaxyStoreSettings> galaxyStoreSettings;
    std::shared_ptr<const HuaweiStoreSettings> huaweiStoreSettings;
    bool useFandomBox = false;

    // Why the iOS application asks for each permission; build.
    std::string NSCameraUsageDescription = "Users can upload photos for their avatars.";
    std::string NSMicrophoneUsageDescription;
    std::string NSPhotoLibraryUsageDescription = "Users can upload photos for their avatars.";
    std::string NSPhotoLibraryAddUsageDescription =
        "The app requires access to save the screenshots taken to media.";
    std::string NSUserTrackingUsageDescription =
        "Your data will be used to tracking in game event, character level, power, and purchasing for your "
        "better experience.";

    bool downloadVoiceOnMapLoading = false; // a field's voice bundles are fetched with the field
    bool useEngineBuildForAndroid = false;  // build
    bool reqAndroidQaLiveSetting = false;   // build

    // The runtime stage's name in lower case, by which the edition's data folders are named.
    std::string overrideDir() const;
    // The first of the front-end regions, null when there is none.
    Region feRegion() const { return feRegions.empty() ? nullptr : feRegions.front(); }

    std::string GetUpdatePage() const;
    std::string GetReviewPage() const;

    // Keys of the edition's files, for ICloudStorageSetting::GetUrl.
    std::string GetServerListFile() const;
    std::string GetServerStatusFile(std::string_view server) const;
    std::string GetLatestDataStatus(const BuildPlatform& platform) const;
    // -1 is the latest version.
    std::string GetDataStatusFile(const BuildPlatform& platform, int32_t dataVersion) const;
    std::string GetBuildCodeFile(const BuildPlatform& platform, int32_t buildCode) const;
    std::string GetBuildCodeFileByReleaseStep(const BuildPlatform& platform,
                                              std::string_view releaseStep) const;
    std::string BuildStandalonePatchFileName(const BuildPlatform& platform, std::string_view version) const;

    BuildStage getBuildCodeStage() const { return isSupportPCBuild ? buildCodeStage : buildStage; }
    // The application identifier that goes with an account.
    const Text& getPackageNameForLoginType(AccountType accountType) const;
    const Text& getPackageNameForLoginType(int32_t accountType) const;

    std::vector<LanguageType> GetSupportLanguages(bool isManager) const;
    // The language for a device's culture, such as "en-US". The edition's first one for any other culture.
    LanguageType GetDefaultLanguage(std::string_view cultureName) const;
    CultureInfo GetCultureInfo(LanguageType curLang) const;
};

} // namespace game
