/*
 * Builds the finished record of each edition and stores it under its build stage. The constructor
 * asks Editions for the records one by one; each function starts from make, which sets stages,
 * names and keys, and then overwrites what differs, partly through shared helpers. The helpers
 * read the stages and package names already in the record, so they must run after make and after
 * any change of those names. All keys are looked up through services. At the end useContentAddress
 * may replace the storage that the earlier steps chose.
 */
#include "core/settings/VexaProjectSetting.h"

#include "core/generic/EnumUtil.h"
#include "core/settings/EditionStorage.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

namespace {

using enum LanguageType;

constexpr std::string_view seoul = "ap-northeast-2";
constexpr std::string_view singapore = "ap-southeast-1";

// Makes the records of the editions: one function for each edition or family of editions.
class Editions {
public:
    explicit Editions(const EditionServices::ByEdition& services) : services_(services) {}

    // Sets neither regions nor languages, so it keeps the default buckets of RegionSetting, and
    // GetDefaultLanguage answers English.
    RegionSetting workshop() const {
        RegionSetting edition = make(BuildStage::WORKSHOP, BuildStage::WORKSHOP);
        edition.packageName_Standalone = edition.packageName_And;
        edition.buildClientInfos = {{ReleaseStep::QA, ReleaseStep::DEV, BuildClientOption::APK}};
        reportErrors(edition);
        return edition;
    }

    // Reads from the default buckets too, but its own stage name leads the keys, such as
    // "BREK/servers/_serverlist.txt", which keeps its files apart from the workshop's.
    RegionSetting brek() const {
        RegionSetting edition = make(BuildStage::BREK, BuildStage::BREK);
        edition.alias = {"br", "brek"};
        edition.supportLanguages = {{Korean, {}}, {English, {}}, {Chinese_Simple, {}}};
        edition.useFandomBox = true;
        edition.downloadVoiceOnMapLoading = true;
        edition.buildFullMode = true;
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        edition.packageName_Standalone = edition.packageName_And;
        reportErrors(edition);
        return edition;
    }

    // The Thai editions.
    RegionSetting aspen(BuildStage stage) const {
        // ASPEN is the runtime stage of both editions, so the Huawei one reads the same server
        // lists and data, and takes ASPEN's keys when it has no entry of its own.
        RegionSetting edition = make(stage, BuildStage::ASPEN, "Quorvane");
        edition.alias = {"as", "asp"};
        edition.splashScreenPath1 = "Splash/quorvane.png";
        edition.splashScreenPath2 = "Splash/davuravid.png";
        signInThroughCloud(edition);
        // Without this line a sign-in through the cloud platform would count as a plain Firebase
        // account, the default of the record.
        edition.firebaseAuthedAccountType = AccountType::Quorvane;
        store(edition, "aspen", singapore, Delivery::Direct);
        // The Huawei edition returns from this block, so what is set further down reaches the main
        // edition only.
        if (stage == BuildStage::ASPENHUAWEI) {
            edition.supportLanguages = {{Thai, {}}, {English, {}}};
            sellOnHuawei(edition);
            return edition;
        }
        edition.timeZone = "Indochina Time";
        edition.defaultCultureName = "th-TH";
        edition.supportLanguages = {{Thai, {"th-TH"}}, {English, {"en"}}};
        edition.buildFullMode = true;
        return edition;
    }

    // The Korean editions.
    RegionSetting birch(BuildStage stage) const {
        RegionSetting edition = make(stage, BuildStage::BIRCH);
        edition.supportLanguages = {{Korean, {}}};
        edition.useFandomBox = true;
        // Taken from BIRCH for the whole family, where reportErrors would look under the edition's
        // own stage.
        edition.errorReportSetting = errorReports(BuildStage::BIRCH);
        edition.firebaseAdModuleSettings = std::make_shared<FirebaseAdModuleSettings>();
        if (stage == BuildStage::BIRCHGALAXYSTORE) {
            // The empty page is deliberate: it counts as present, so GetUpdatePage and
            // GetReviewPage return nothing instead of a link to the Android market.
            sellOnGalaxyStore(edition, "");
            return edition;
        }

        // The age rating picks the path for Apple sign-in. BIRCHONESTORE19 gets
        // "AppleSignIn-birchadult" and the subtype "birchadult"; BIRCHONESTORE gets
        // "AppleSignIn-birchnew" and keeps an empty subtype.
        const bool adult = stage == BuildStage::BIRCH19 || stage == BuildStage::BIRCHONESTORE19;
        edition.iosSigninUrl = adult ? "AppleSignIn-birchadult" : "AppleSignIn-birchnew";
        if (adult) edition.marketSubType = "birchadult";
        // Only photos move to a bucket of the family. Front-end files, bundles and packages stay
        // in the default buckets.
        edition.photoRegion = editionStorage("birch", StoredFiles::photos, seoul, Delivery::Cdn);
        if (stage == BuildStage::BIRCH) {
            edition.alias = {"bi", "bir"};
            edition.publisherTypeName = "pelandro";
            // Replaces the Android identifier only. The iOS identifier and the sign-in service
            // derived from it stay as make set them, so the two platforms differ here. BIRCHNEW
            // does the same with the same Android identifier.
            edition.packageName_And = "com.pelandro.vexa";
            edition.buildFullMode = true;
        } else if (stage == BuildStage::BIRCHNEW) {
            edition.marketSubType = "birchnew";
            edition.packageName_And = "com.pelandro.vexa";
            edition.iosDemandResourcesStage = BuildStage::BIRCH19;
            edition.appsflyerSettings = services(stage, BuildStage::BIRCH).appsflyerSettings;
        } else if (stage == BuildStage::BIRCH19) {
            edition.appsflyerSettings = services(stage, BuildStage::BIRCH).appsflyerSettings;
        } else {
            // Only the two ONE store editions get here. The call builds the store page from the
            // Android identifier, so a change of that identifier would have to come before it.
            sellOnOneStore(edition);
        }
        return edition;
    }

    // The Philippine editions.
    RegionSetting cedar(BuildStage stage) const {
        RegionSetting edition = make(stage, BuildStage::CEDAR);
        edition.firebaseAdModuleSettings = std::make_shared<FirebaseAdModuleSettings>();
        reportErrors(edition);
        if (stage == BuildStage::CEDARPC) {
            edition.isSupportPCBuild = true;
            edition.HideUIsByPC = true;
            // Takes effect only together with isSupportPCBuild: getBuildCodeStage then answers
            // CEDAR, while for an edition without that flag it answers the build stage.
            edition.buildCodeStage = BuildStage::CEDAR;
            edition.copyBuildSettingFilePath = "buildsetting_desktop.txt";
            // Leads to the mobile edition's page. Without it the pages would fall back to a market
            // link with the identifier that ends in "cedarpc".
            setPages(edition, "https://play.google.com/store/apps/details?id=" + applicationId("cedar"));
            return edition;
        }
        edition.timeZone = "Philippine Time";
        edition.defaultCultureName = "en-PH";
        edition.supportLanguages = {{English, {}}};
        edition.buildFullMode = true;
        edition.appsflyerSettings = services(stage, stage).appsflyerSettings;
        return edition;
    }

    // The Singapore and Malaysian editions.
    RegionSetting straits(BuildStage stage) const {
        // Each stage is its own runtime stage, so the two editions share this code but neither
        // server files nor keys.
        RegionSetting edition = make(stage, stage);
        edition.supportLanguages = {{English, {}}};
        edition.enableAppleLogin = false;
        edition.buildFullMode = true;
        // The bucket follows the stage's name: FIR gives "vexa-fir-photo".
        edition.photoRegion = editionStorage(lowerName(stage), StoredFiles::photos, singapore, Delivery::Cdn);
        reportErrors(edition);
        return edition;
    }

    // The Taiwanese editions.
    RegionSetting holly(BuildStage stage) const {
        // The store editions run on HOLLY's servers and data; below, they differ from it mainly in
        // the market they sell in.
        RegionSetting edition = make(stage, BuildStage::HOLLY, "Kivrun");
        edition.timeZone = "China Standard Time";
        edition.defaultCultureName = "zh-TW";
        // The order matters: a device whose culture is not listed, such as "fr-FR", gets the first
        // language, Chinese.
        edition.supportLanguages = {{Chinese, {"zh-TW", "zh-Hant"}},
                                    {Chinese_Simple, {"zh-CN", "zh-Hans"}},
                                    {English, {"en"}},
                                    {Korean, {"ko-KR"}}};
        signInThroughCloud(edition);
        edition.downloadVoiceOnMapLoading = true;
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        edition.firebaseAdModuleSettings = std::make_shared<FirebaseAdModuleSettings>();
        edition.singularSettings = services(stage, BuildStage::HOLLY).singularSettings;
        // Passes the family's name and not the stage's, so all four editions use the same buckets.
        // Packages go through the delivery network here, while aspen fetches them directly.
        store(edition, "holly", singapore, Delivery::Cdn);
        if (stage == BuildStage::HOLLYONESTORE) {
            sellOnOneStore(edition);
        } else if (stage == BuildStage::HOLLYGALAXYSTORE) {
            // Uses the edition's own identifier, which make derived from the stage, so the link
            // ends in "hollygalaxystore".
            sellOnGalaxyStore(edition,
                              "https://galaxystore.samsung.com/detail/" + edition.packageName_And.get());
        } else if (stage == BuildStage::HOLLYHUAWEI) {
            sellOnHuawei(edition);
        } else {
            edition.buildFullMode = true;
            // Copied here because make fills only the Android and iOS identifiers; the desktop one
            // stays absent unless an edition sets it.
            edition.packageName_Standalone = edition.packageName_And;
        }
        return edition;
    }

    RegionSetting juniper() const {
        RegionSetting edition = regional(BuildStage::JUNIPER);
        edition.timeZone = "Western Indonesia Time";
        edition.defaultCultureName = "id-ID";
        edition.supportLanguages = {{Indonesia, {"id-ID"}}, {English, {"en"}}};
        // Looks up the attribution keys by the stages in the record, which regional has set
        // through make.
        advertise(edition);
        return edition;
    }

    RegionSetting larch() const {
        RegionSetting edition = regional(BuildStage::LARCH);
        edition.timeZone = "Indian Standard Time";
        edition.defaultCultureName = "hi-IN";
        edition.supportLanguages = {{English, {}}};
        edition.alias = {"la", "lar"};
        edition.useNationHudMark = true;
        // Drops the entry that make put in, which leaves this edition with no client builds
        // listed.
        edition.buildClientInfos.clear();
        return edition;
    }

    RegionSetting maple() const {
        RegionSetting edition = regional(BuildStage::MAPLE);
        edition.timeZone = "Japan Standard Time";
        edition.defaultCultureName = "ja-JP";
        edition.supportLanguages = {{Japanese, {}}, {English, {}}};
        edition.alias = {"mp", "mpl"};
        edition.NSCameraUsageDescription = "アバターの写真をアップロードするために使用します。";
        edition.NSPhotoLibraryUsageDescription = "アバターの写真をアップロードするために使用します。";
        edition.NSPhotoLibraryAddUsageDescription = "撮影したスクリーンショットを保存するために使用します。";
        edition.NSUserTrackingUsageDescription =
            "ゲームイベント、キャラクターレベル、戦闘力、購入の情報を、より良い体験の提供のために使用します"
            "。";
        advertise(edition);
        return edition;
    }

    RegionSetting poplar() const {
        RegionSetting edition = regional(BuildStage::POPLAR);
        edition.timeZone = "China Standard Time";
        edition.defaultCultureName = "zh-CN";
        edition.supportLanguages = {{Chinese_Simple, {}}, {English, {}}};
        edition.alias = {"po", "pop"};
        // Sets the update page alone; the review page stays absent and falls back to the Android
        // market link.
        edition.updatePage = "https://poplar.vexa.example/download";
        edition.useNationHudMark = true;
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        edition.useEngineBuildForAndroid = true;
        edition.reqAndroidQaLiveSetting = true;
        // Replaces the single AAB entry from make, so nothing of the default list remains.
        edition.buildClientInfos = {{ReleaseStep::QA, ReleaseStep::DEV, BuildClientOption::APK},
                                    {ReleaseStep::REVIEW, ReleaseStep::REVIEW, BuildClientOption::APK},
                                    {ReleaseStep::LIVE, ReleaseStep::REVIEW, BuildClientOption::APK}};
        // These four lines also replace the photo bucket that regional has just set, so they must
        // come after that call.
        edition.feRegions = {chineseStorage(StoredFiles::frontEnd)};
        edition.abRegions = {chineseStorage(StoredFiles::assetBundles)};
        edition.photoRegion = chineseStorage(StoredFiles::photos);
        edition.apkRegion = chineseStorage(StoredFiles::packages);
        return edition;
    }

    // The operator's own address, when there is one, takes the place of all storage.
    void useContentAddress(RegionSetting& edition) const {
        // Looks under the edition's own stage first and then under its runtime stage, so one
        // address for HOLLY also serves its store editions if they have no entries.
        const Text& address = services(edition.buildStage, edition.runtimeStage).contentAddress;
        if (address.absent()) return;
        const auto storage = std::make_shared<AwsRegion>();
        // A base address is enough: with one present, AwsRegion::GetUrl reads neither bucket nor
        // region and joins base, slash and key. The one record serves every kind of file, and its
        // type is "aws" even for an edition that had AliCloudRegion before.
        storage->cdnBaseUrl = address;
        edition.feRegions = edition.abRegions = {storage};
        edition.photoRegion = edition.apkRegion = storage;
    }

private:
    static std::string lowerName(BuildStage stage) { return toLower(toText(stage)); }

    static std::string applicationId(const std::string& edition) { return "com.davuravid.vexa." + edition; }

    // Finds the entry of the edition itself, or else that of its runtime stage. Entries are not
    // merged: if HOLLYHUAWEI has one with just an ExeKey, its other keys stay blank even when
    // HOLLY has them.
    const EditionServices& services(BuildStage stage, BuildStage runtimeStage) const {
        // Static because the function returns a reference; a local object would be gone when the
        // caller reads it.
        static const EditionServices none;
        auto found = services_.find(stage);
        if (found == services_.end()) found = services_.find(runtimeStage);
        return found == services_.end() ? none : found->second;
    }

    // The common start of every record. It sets the two stages first of all because the helpers
    // look up keys by them.
    RegionSetting make(BuildStage stage, BuildStage runtimeStage,
                       std::string companyName = "DavuRavid") const {
        const EditionServices& keys = services(stage, runtimeStage);
        RegionSetting edition;
        edition.buildStage = stage;
        edition.runtimeStage = runtimeStage;
        edition.companyName = std::move(companyName);
        edition.productName = "Vexa";
        // For BIRCH19 both identifiers end in "birch19", the sign-in service in "birch19.signin",
        // and the entitlements file is "birch19.entitlements". These are computed once: changing
        // an identifier later does not change the names derived from it.
        edition.packageName_And = edition.packageName_Ios = applicationId(lowerName(stage));
        edition.IOS_ServiceId = edition.packageName_Ios.get() + ".signin";
        edition.IOS_EntitlementsName = lowerName(stage) + ".entitlements";
        edition.AndroidMarketKey = keys.AndroidMarketKey;
        edition.WebClientId = keys.WebClientId;
        edition.IOS_GoogleUrlScheme = keys.IOS_GoogleUrlScheme;
        edition.saveDataPassPhrase = keys.saveDataPassPhrase;
        edition.ExeKey = keys.ExeKey;
        // A default for one release step; editions with other client builds assign a new list or
        // clear this one.
        edition.buildClientInfos = {{ReleaseStep::QA, ReleaseStep::DEV, BuildClientOption::AAB}};
        return edition;
    }

    // What the editions of single countries have in common.
    RegionSetting regional(BuildStage stage) const {
        // The stage is its own runtime stage, so these editions share no servers and have no
        // second entry to take keys from.
        RegionSetting edition = make(stage, stage);
        edition.useFirebaseLogin = true;
        edition.enablePGSLogin = false;
        edition.buildFullMode = true;
        edition.photoRegion = editionStorage(lowerName(stage), StoredFiles::photos, seoul, Delivery::Cdn);
        return edition;
    }

    std::shared_ptr<const ErrorReportSetting> errorReports(BuildStage stage) const {
        const auto& setting = services(stage, stage).errorReportSetting;
        // The result is never null: an entry without this record gives a blank one, in which no
        // address or key is set.
        return setting ? setting : std::make_shared<ErrorReportSetting>();
    }

    void reportErrors(RegionSetting& edition) const {
        edition.errorReportSetting = errorReports(edition.buildStage);
    }

    // Needs the stages that make sets. It leaves firebaseAuthedAccountType alone, so an edition
    // that counts such accounts differently sets that itself, as aspen does.
    void signInThroughCloud(RegionSetting& edition) const {
        edition.useFirebaseLogin = true;
        edition.firebaseWebLoginSettings =
            services(edition.buildStage, edition.runtimeStage).firebaseWebLoginSettings;
    }

    void advertise(RegionSetting& edition) const {
        // The record has no fields; that it exists is the whole setting.
        edition.firebaseAdModuleSettings = std::make_shared<FirebaseAdModuleSettings>();
        edition.appsflyerSettings = services(edition.buildStage, edition.runtimeStage).appsflyerSettings;
    }

    // Sets all four regions from one name, such as "vexa-aspen-apk" for packages. Only the
    // packages' delivery is up to the caller; the other three go through the delivery network.
    static void store(RegionSetting& edition, std::string_view name, std::string_view region,
                      Delivery packages) {
        edition.feRegions = {editionStorage(name, StoredFiles::frontEnd, region, Delivery::Cdn)};
        edition.abRegions = {editionStorage(name, StoredFiles::assetBundles, region, Delivery::Cdn)};
        edition.photoRegion = editionStorage(name, StoredFiles::photos, region, Delivery::Cdn);
        edition.apkRegion = editionStorage(name, StoredFiles::packages, region, packages);
    }

    static std::shared_ptr<const AliCloudRegion> chineseStorage(std::string_view files) {
        auto storage = std::make_shared<AliCloudRegion>();
        storage->bucketName = format("vexa-poplar-{0}", files);
        storage->cdnBaseUrl = format("https://poplar-{0}.vexa.example", files);
        storage->refreshMethod = AliCloudRegion::FERefreshMethod::Invalidate;
        // Used in addresses only while cdnBaseUrl is empty, because AliCloudRegion::GetUrl prefers
        // the base address.
        storage->EndPoint = "oss-cn-shanghai.aliyuncs.com";
        return storage;
    }

    void sellOnOneStore(RegionSetting& edition) const {
        const EditionServices& keys = services(edition.buildStage, edition.runtimeStage);
        // The key comes from the edition's own entry or from that of its runtime stage, so one
        // entry can serve both ONE store editions of the Korean family.
        edition.oneStoreSettings =
            std::make_shared<OneStoreSettings>(OneStoreSettings{keys.onestoreBase64EncodedPublicKey});
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        setPages(edition, "onestore://common/product/" + edition.packageName_And.get());
    }

    // Takes the page from the caller because the editions differ: birch passes an empty one, holly
    // the address of its product.
    static void sellOnGalaxyStore(RegionSetting& edition, const std::string& page) {
        edition.galaxyStoreSettings = std::make_shared<GalaxyStoreSettings>();
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        setPages(edition, page);
    }

    // Its devices lack the services of the cloud platform and of the Android store.
    static void sellOnHuawei(RegionSetting& edition) {
        edition.huaweiStoreSettings = std::make_shared<HuaweiStoreSettings>();
        edition.overrideDeliveryMode = DeliveryMode::DoNotPackage;
        // These switches leave useFirebaseLogin as it was. Both callers have turned it on through
        // signInThroughCloud, so it stays on beside the web view sign-in.
        edition.useFirebase = false;
        edition.useFirebaseSystem = false;
        edition.useWebviewLogin = true;
        edition.enableHuaweiLogin = true;
        edition.enablePGSLogin = false;
        edition.enableAppleLogin = false;
        edition.enableGuestLogin = false;
        setPages(edition, "appmarket://details?id=" + edition.packageName_And.get());
    }

    // Makes both pages present, even with an empty text, and so turns off the fallback to the
    // Android market in RegionSetting.
    static void setPages(RegionSetting& edition, const std::string& page) {
        edition.updatePage = page;
        edition.reviewPage = page;
    }

    // Only a reference, so the map must outlive this object. The constructor below keeps to that
    // by using Editions as a local while its argument is alive.
    const EditionServices::ByEdition& services_;
};

} // namespace

VexaProjectSetting::VexaProjectSetting(const EditionServices::ByEdition& services) {
    // No base address is set, so the build settings files are addressed in the bucket itself.
    buildSettingRegion_.bucketName = "vexa-build-settings";
    buildSettingRegion_.region = seoul;
    buildSettingRegion_.refreshMethod = AwsRegion::FERefreshMethod::Invalidate;

    using enum BuildStage;
    const Editions editions(services);
    // The order of this list is the order in which lookups meet the editions. ASPEN stands before
    // ASPENHUAWEI, which has the same aliases, so the main edition comes first. The temporary
    // vector lives until the loop ends, which lets the body change its records and move them out.
    for (RegionSetting& edition : std::vector<RegionSetting>{
             editions.workshop(),
             editions.brek(),
             editions.aspen(ASPEN),
             editions.aspen(ASPENHUAWEI),
             editions.birch(BIRCH),
             editions.birch(BIRCHNEW),
             editions.cedar(CEDAR),
             editions.cedar(CEDARPC),
             editions.straits(ELDER),
             editions.straits(FIR),
             editions.birch(BIRCH19),
             editions.birch(BIRCHONESTORE),
             editions.birch(BIRCHONESTORE19),
             editions.birch(BIRCHGALAXYSTORE),
             editions.holly(HOLLY),
             editions.holly(HOLLYONESTORE),
             editions.holly(HOLLYGALAXYSTORE),
             editions.holly(HOLLYHUAWEI),
             editions.juniper(),
             editions.larch(),
             editions.maple(),
             editions.poplar(),
         }) {
        // Must follow the edition functions, since they assign regions and would overwrite the
        // operator's address.
        editions.useContentAddress(edition);
        regionSettings_.add(edition.buildStage, std::move(edition));
    }
}

} // namespace game
