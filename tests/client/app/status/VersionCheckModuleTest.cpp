#include "client/app/status/VersionCheckModule.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/net/web/WebPlatform.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(VersionCheckModule, PutsTheSettingsIntoEffect) {
    TestEngine engine;
    auto* scene = SceneObject::create("LoginScene")->add<Component>();
    VersionCheckModule::statusFile = Folders::data / "ServerStatus.json";
    const auto load = [&](const std::string& settings) {
        FileUtil::writeText(VersionCheckModule::statusFile,
                            R"({"ServerInfo": {"ServerState": {"State": "Normal"},
            "AuthServer": {"LoginServerAddr": "login:1", "PlatformURL": "https://platform/"}}, )" +
                                settings);
        ModuleManager::ClearError();
        ModuleManager::ReleaseModule<VersionCheckModule>();
        scene->start(ModuleManager::AddModule<VersionCheckModule>());
        EXPECT_TRUE(VersionCheckModule::Instance->Initialized());
    };
    EXPECT_EQ(VersionCheckModule::loginServerAddr(), "");
    load(R"("DataLoadingSetting": {"UseParallelLoading": true, "MaxThreadNum": 2}})");
    EXPECT_EQ(VersionCheckModule::loginServerAddr(), "login:1");
    EXPECT_EQ(WebPlatform::Request::platformServerAddr, "https://platform/");
    EXPECT_THAT(VersionCheckModule::appVersion(), testing::HasSubstr("-STANDALONE"));
    load(R"("DataLoadingSetting": null})");
    EXPECT_TRUE(Data::UseParallelLoading) << "null leaves it as it is";
    EXPECT_EQ(Data::MaxThreadNum, 2);
    load(R"("mailSetting": {"countPerRequest": 7}})");
    EXPECT_FALSE(Data::UseParallelLoading);
    EXPECT_EQ(VersionCheckModule::serverstatus().mailSetting.countPerRequest, 7);
    WebPlatform::Request::platformServerAddr.clear();
}

} // namespace
} // namespace game
