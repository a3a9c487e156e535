/*
 * Checks how an edition is found by stage, name or alias, and what its settings then yield: file
 * names, languages, store pages and addresses. An edition has its own stage and a runtime stage,
 * which several editions can share; server and data files follow the runtime stage, while build
 * code and patch files lie under the edition's own. Services come from a JSON file that is read
 * into a project setting, and a section that is absent there leaves its pointer null.
 */
#include "core/settings/BuildSetting.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/settings/BuildPlatform.h"
#include "core/settings/CloudRegions.h"
#include "core/settings/VexaProjectSetting.h"
#include "core/tools/FileUtil.h"
#include "tests/support/LogCapture.h"
#include "tests/support/MessageOf.h"
#include "tests/support/TempFolder.h"

namespace game {
namespace {

using enum BuildStage;
using testing::ElementsAre;

// GetPlatform gives null for an unknown name, and case counts, so this text must match exactly.
// The call runs while globals are set up, so the platforms must be available by then.
const BuildPlatform& android = *BuildPlatform::GetPlatform("Android");

// Keeps the order of the settings, so that ElementsAre checks the order as well as the members.
std::vector<BuildStage> stagesOf(const std::vector<const RegionSetting*>& settings) {
    std::vector<BuildStage> stages;
    for (const RegionSetting* setting : settings) stages.push_back(setting->buildStage);
    return stages;
}

TEST(BuildPlatform, IsFoundByTargetOrName) {
    // Compares addresses: both ways must lead to the same object, not to equal ones.
    EXPECT_EQ(&BuildPlatform::GetPlatform(BrekBuildTarget::StandaloneWindows64),
              BuildPlatform::GetPlatform("Standalone"));
    EXPECT_EQ(BuildPlatform::GetPlatform("StandaloneWindows64")->ToString(), "Standalone");
    EXPECT_EQ(BuildPlatform::GetPlatform("android"), nullptr);
    // An unknown target throws, whereas an unknown name gives null.
    EXPECT_EQ(messageOf([] { BuildPlatform::GetPlatform(BrekBuildTarget::StandaloneWindows); }),
              "invalid buildTarget StandaloneWindows");
}

TEST(BuildSetting, FindsEditionsByNameAndAlias) {
    // Ties the test to HOLLY as the current edition; a build set to another one fails here.
    EXPECT_EQ(BuildSetting::currentSetting().buildStage, HOLLY);
    EXPECT_EQ(BuildSetting::runtimeStage(), HOLLY);
    // Case does not count here, unlike in the names of platforms.
    const std::pair<const char*, BuildStage> cases[] = {
        {"Holly", HOLLY}, {"as", ASPEN}, {"BI", BIRCH}, {"birch19", BIRCH19}, {"mpl", MAPLE}};
    for (const auto& [text, stage] : cases)
        EXPECT_EQ(BuildSetting::getSetting(text).buildStage, stage) << text;
    EXPECT_EQ(messageOf([] { BuildSetting::getSetting("Xyz"); }), "BuildStage Error = Xyz");
    // 99 has no enumerator, so the message falls back to the number.
    EXPECT_EQ(messageOf([] { BuildSetting::getSetting(BuildStage{99}); }), "BuildStage Error = 99");
}

TEST(BuildSetting, GroupsEditionsByTheirServers) {
    EXPECT_THAT(stagesOf(BuildSetting::getSettingsByRuntimeStage(HOLLY)),
                ElementsAre(HOLLY, HOLLYONESTORE, HOLLYGALAXYSTORE, HOLLYHUAWEI));
    EXPECT_THAT(stagesOf(BuildSetting::getSettingsByRuntimeStage(BIRCH)),
                ElementsAre(BIRCH, BIRCHNEW, BIRCH19, BIRCHONESTORE, BIRCHONESTORE19, BIRCHGALAXYSTORE));
    EXPECT_THAT(stagesOf(BuildSetting::getSettingsByRuntimeStage(CEDARPC)), ElementsAre(CEDARPC));
    // CEDARPC is in two groups, its own and that of CEDAR, but asking for CEDARPC does not bring
    // in CEDAR.
    EXPECT_THAT(stagesOf(BuildSetting::getSettingsByRuntimeStage(CEDAR)), ElementsAre(CEDAR, CEDARPC));
    // Adding or removing a stage means changing this count.
    EXPECT_EQ(BuildSetting::GetAllStages().size(), 22u);
}

TEST(BuildSetting, DesktopEditionSharesBuildCodes) {
    const RegionSetting& desktop = BuildSetting::getSetting(CEDARPC);
    EXPECT_EQ(desktop.getBuildCodeStage(), CEDAR);
    // The folder is still the edition's own; only the version file below takes the name of the
    // shared build code stage.
    EXPECT_EQ(desktop.GetBuildCodeFile(android, 12), "CEDARPC/buildcode/Android_12.txt");
    EXPECT_EQ(BuildSetting::GetBuildVersionFile(CEDARPC, android),
              "BuildSetting/BUILDCODE_CEDAR_Android.txt");
}

TEST(RegionSetting, NamesTheFilesOfTheRuntimeStage) {
    const RegionSetting& setting = BuildSetting::getSetting(HOLLYONESTORE);
    EXPECT_EQ(setting.overrideDir(), "holly");
    EXPECT_EQ(setting.GetServerListFile(), "HOLLY/servers/_serverlist.txt");
    EXPECT_EQ(setting.GetServerStatusFile("s1"), "HOLLY/servers/s1.txt");
    // -1 stands for no particular version and selects a fixed name. Its spelling is part of the
    // file name, so correcting it would point to another file.
    EXPECT_EQ(setting.GetDataStatusFile(android, -1), "HOLLY/datastatus/Android_lastest2.txt");
    EXPECT_EQ(setting.GetDataStatusFile(android, 57), "HOLLY/datastatus/Android_57.txt");
    EXPECT_EQ(setting.GetBuildCodeFileByReleaseStep(android, ReleaseStep::QA),
              "HOLLYONESTORE/buildcode/Android_QA.txt");
    EXPECT_EQ(setting.BuildStandalonePatchFileName(android, "1.2"), "HOLLYONESTORE/Android_1.2.zip");
}

TEST(RegionSetting, AnAbsentStorePageIsTheMarketsAndAnEmptyOneIsNone) {
    const RegionSetting& holly = BuildSetting::getSetting(HOLLY);
    // Absent and empty must stay distinct: HOLLY has no page set and gets one formed from its
    // package name, while an empty page is returned as it is.
    EXPECT_EQ(holly.GetUpdatePage(), "market://details?id=" + holly.packageName_And.get());
    EXPECT_EQ(BuildSetting::getSetting(BIRCHGALAXYSTORE).GetUpdatePage(), "");
}

TEST(RegionSetting, ChoosesTheLanguageForADevice) {
    // A culture that the edition does not offer gives the edition's own default: Chinese for
    // HOLLY, Thai for ASPEN, English for CEDARPC. Chinese is split by script, and zh-CN, which
    // names none, counts as simplified.
    const std::tuple<BuildStage, const char*, LanguageType> cases[] = {
        {HOLLY, "zh-Hant-TW", LanguageType::Chinese},
        {HOLLY, "zh-Hans-CN", LanguageType::Chinese_Simple},
        {HOLLY, "zh-CN", LanguageType::Chinese_Simple},
        {HOLLY, "en-US", LanguageType::English},
        {HOLLY, "ko-KR", LanguageType::Korean},
        {HOLLY, "ja-JP", LanguageType::Chinese},
        {ASPEN, "en-US", LanguageType::English},
        {ASPEN, "fr-FR", LanguageType::Thai},
        {ASPEN, "", LanguageType::Thai},
        {CEDARPC, "ko-KR", LanguageType::English},
    };
    for (const auto& [stage, culture, language] : cases) {
        EXPECT_EQ(BuildSetting::getSetting(stage).GetDefaultLanguage(culture), language) << culture;
    }
    const RegionSetting& juniper = BuildSetting::getSetting(JUNIPER);
    EXPECT_THAT(juniper.GetSupportLanguages(false),
                ElementsAre(LanguageType::Indonesia, LanguageType::English));
    // The flag appends languages behind the usual ones and leaves their order as it was.
    EXPECT_THAT(juniper.GetSupportLanguages(true), ElementsAre(LanguageType::Indonesia, LanguageType::English,
                                                               LanguageType::Korean, LanguageType::Japanese));
    EXPECT_EQ(juniper.GetCultureInfo(LanguageType::English).Name(), "en");
    // Korean has no culture of its own in this edition, so the answer is that of its main
    // language.
    EXPECT_EQ(juniper.GetCultureInfo(LanguageType::Korean).Name(), "id-ID");
}

TEST(CloudRegions, FormAddressesOfObjects) {
    AwsRegion aws;
    aws.bucketName = "b";
    aws.region = "r";
    // The key goes in unchanged; neither the blank nor the question mark is escaped.
    EXPECT_EQ(aws.GetUrl("a b?.txt"), "https://b.s3.r.amazonaws.com/a b?.txt");
    // An empty base counts as set: it replaces the bucket's host and leaves only the slash and the
    // key.
    aws.cdnBaseUrl = "";
    EXPECT_EQ(aws.GetUrl("k"), "/k");

    AliCloudRegion ali;
    ali.bucketName = "b";
    ali.EndPoint = "host";
    EXPECT_EQ(ali.GetUrl("k"), "https://b.host/k");
    ali.cdnBaseUrl = "https://cdn";
    EXPECT_EQ(ali.GetUrl(""), "https://cdn/");

    GoogleStorageRegion google;
    google.bucketName = "b";
    // Here the bucket is part of the path, not of the host.
    EXPECT_EQ(google.GetUrl("k"), "https://storage.googleapis.com/b/k");
}

TEST(EditionServices, AreOffWithoutTheirKeys) {
    const TempFolder folder;
    const std::string path = folder.path / "services.json";
    FileUtil::writeText(path, R"({"HOLLY": {"contentAddress": "http://localhost", "WebClientId": "client",
                            "saveDataPassPhrase": "phrase",
                            "singularSettings": {"SingularAPIKey": "key"}},
                            "HOLLYONESTORE": {"onestoreBase64EncodedPublicKey": "public"}})");
    const VexaProjectSetting project(EditionServices::ReadFile(path));
    const RegionSetting& holly = *project.GetRegions().find(HOLLY);
    EXPECT_EQ(holly.singularSettings->SingularAPIKey, "key");
    EXPECT_EQ(holly.firebaseWebLoginSettings, nullptr);
    EXPECT_EQ(holly.feRegion()->GetUrl("k"), "http://localhost/k");
    // HOLLYHUAWEI has no entry in the file and takes these values from HOLLY, whose servers it
    // shares.
    EXPECT_EQ(project.GetRegions().find(HOLLYHUAWEI)->WebClientId, "client");
    EXPECT_EQ(project.GetRegions().find(HOLLYHUAWEI)->saveDataPassPhrase, "phrase");
    const RegionSetting& oneStore = *project.GetRegions().find(HOLLYONESTORE);
    EXPECT_EQ(oneStore.oneStoreSettings->onestoreBase64EncodedPublicKey, "public");
    // Not everything is passed on: HOLLY has this section, yet HOLLYONESTORE stays without it.
    EXPECT_EQ(oneStore.singularSettings, nullptr);

    LogCapture log;
    FileUtil::writeText(path, R"({"HOLLY": {"singularSettings": "secret"}})");
    EXPECT_TRUE(EditionServices::ReadFile(path).empty());
    // Positions count from 1: the opening quote of the wrong value is the 32nd character. The
    // message names the kind of token but not its text, which might be a key.
    EXPECT_THAT(log.lines(), ElementsAre(path + ": Unexpected token String in place of an object. Line 1, "
                                                "position 32."));
}

} // namespace
} // namespace game
