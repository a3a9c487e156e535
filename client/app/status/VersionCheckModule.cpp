#include "client/app/status/VersionCheckModule.h"

#include "client/app/modules/ModuleManager.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/battle/control/HUDVisibleManager.h"
#include "client/net/web/WebPlatform.h"
#include "client/platform/PlatformUtil.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/settings/VexaVersion.h"
#include "core/text/Format.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "engine/device/Application.h"

namespace game {

namespace {

std::unique_ptr<ServerStatus> load(const std::filesystem::path& file) {
    std::string reason = "It holds no settings";
    try {
        if (auto status = JsonSerialize::parseJson<ServerStatus>(FileUtil::readText(file))) return status;
    } catch (const std::exception& e) {
        reason = e.what();
    }
    Logger::Error(file.string() + ": " + reason);
    throw ModuleException("Failed to get ServerStatusFile", ErrorNextAction::ReloadLoginScene, reason);
}

} // namespace

Routine VersionCheckModule::DoInit(TaskToken) {
    status_ = *load(statusFile);
    const ServerState& service = status_.ServerInfo.ServerState;
    if (service.State != "Normal") {
        throw ModuleException("OperationMsg", service.Message, ErrorNextAction::QuitApp, "");
    }
    if (status_.DataLoadingSetting.present()) {
        Data::UseParallelLoading = status_.DataLoadingSetting->UseParallelLoading;
        Data::MaxThreadNum = status_.DataLoadingSetting->MaxThreadNum;
    }
    ModuleManager::SetManageMemoryConfig(status_.ManageMemorySetting);
    HUDVisibleManager::CrowdHudCount = status_.ManageMemorySetting.CrowdHudCount;
    WebPlatform::Request::platformServerAddr = status_.ServerInfo.AuthServer.PlatformURL;
    co_return;
}

const ServerStatus& VersionCheckModule::serverstatus() {
    static const ServerStatus none;
    return Instance ? Instance->status_ : none;
}

const std::string& VersionCheckModule::loginServerAddr() {
    if (!testLoginServer.empty()) return testLoginServer;
    const std::string& named = serverstatus().ServerInfo.AuthServer.LoginServerAddr;
    return named.empty() ? ownLoginServer : named;
}

AssetUrl* VersionCheckModule::GetManifestUrl() {
    const BuildPlatform* const platform = BuildPlatform::GetPlatform(toText(PlatformUtil::platform));
    return platform && AssetBundleUtil::HasDataStatus() ? AssetBundleUtil::AssetUrls().find(platform->name)
                                                        : nullptr;
}

bool VersionCheckModule::IsAdult() {
    return serverstatus().AppMetaInfo.IsAdult(PlatformUtil::platform, Application::identifier);
}

std::string VersionCheckModule::appVersion() {
    return format("{0}({1}-STANDALONE{2}-{3}) {4}", Application::version,
                  BuildSetting::currentSetting().buildStage, VexaVersion::buildCode,
                  VexaVersion::DataVersion(), serverGroup);
}

} // namespace game
