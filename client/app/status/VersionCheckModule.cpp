/*
 * Runs the checks at the start of the client and keeps their results for later callers. The text
 * stored for this build's code yields a server group and a data version; the group leads to the
 * server settings, the version to the list of downloads. The order in DoInit matters, because
 * later steps read what earlier ones left in serverGroup_Received, dataVersion and status_. The
 * static getters read status_ through Instance and give defaults while it is null. A tester's
 * choice of servers lives in the preferences, so it outlasts the process.
 */
#include "client/app/status/VersionCheckModule.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/status/LoadFromUrl.h"
#include "client/app/storage/ClientSaveData.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "client/net/web/WebPlatform.h"
#include "client/platform/PlatformUtil.h"
#include "client/ui/lists/SmartGrid.h"
#include "client/ui/messages/TestSelectWindow.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/settings/BuildPlatform.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/settings/VexaVersion.h"
#include "core/text/TextUtil.h"
#include "core/tools/FileSystemDataProvider.h"
#include "core/tools/FileUtil.h"
#include "data/framework/Data.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"

namespace game {

using GroupResult = VersionCheckModule::LoadServerGroupNameResult;

namespace {

constexpr const char* refused = "ERROR"; // in place of a group

const RegionSetting& edition() {
    return BuildSetting::currentSetting();
}

// What a storage says in place of a file that it does not give.
bool HasError(std::string_view text) {
    return containsIgnoreCase(text, "error") || containsIgnoreCase(text, "denied") ||
           text.find("<Code>NoSuchKey</Code>") != text.npos;
}

// The sign-in page of a hotel or a train, which stands in place of any file until the player has signed in
// there.
bool isForeignPage(const std::string& text) {
    // An error answer of the storage has angle brackets too, but its Code element sets it apart. A
    // NoSuchKey answer therefore passes here and ends as VersionExpired, not as a lost connection.
    return text.find('<') != text.npos && text.find("<Code>") == text.npos;
}

// Whether a developer may go on although the file of his build is missing or refused.
bool isPassedOver(const std::string& text) {
    // An empty text also stands for no answer at all, so such a build gets past this check without
    // a network too. Saving ShowVersionCheckErrorOnEditor as true brings back the results that
    // players get.
    const bool isDeveloper = Application::isDebugBuild || Application::isDevelopment;
    return isDeveloper && !ClientSaveData::ShowVersionCheckErrorOnEditor.get() &&
           (text.empty() || text == refused);
}

Task<LoadFromUrl::Result<Text>> fetchBuildCode(TaskToken taskToken) {
    const std::string url = ClientBuildSettingHelper::GetBuildCodeUrl(
        edition(), PlatformUtil::buildPlatform(), VexaVersion::buildCode);
    LoadFromUrl::Result<Text> file;
    // The first try is immediate and up to four more follow, each after five seconds, so the
    // caller waits at least 20 seconds for a final empty answer. Content of whatever kind ends the
    // loop, an error text included.
    for (int attempt = 0; attempt < 5 && file.content.empty(); ++attempt) {
        if (attempt > 0) co_await seconds(5);
        taskToken.ThrowIfCancellationRequested();
        Logger::Log("## LoadServerGroupName Load Try = " + std::to_string(attempt));
        file = co_await LoadFromUrl::Request(url, true, false);
        if (isForeignPage(file.content)) {
            Logger::Warning("A page stands in place of " + url);
            // With empty content the caller reports InternetError to a player instead of reading
            // the page as a group. Trying again would bring the same page until somebody has
            // signed in.
            co_return LoadFromUrl::Result<Text>{{}, "No answer of the servers"};
        }
    }
    co_return file;
}

LoadFromUrl::Result<std::unique_ptr<ServerStatus>> readStatusFile(const std::filesystem::path& file) {
    std::string reason = "It holds no settings";
    try {
        if (auto status = JsonSerialize::parseJson<ServerStatus>(FileUtil::readText(file))) {
            return {std::move(status)};
        }
    } catch (const std::exception& e) {
        reason = e.what();
    }
    Logger::Error(file.string() + ": " + reason);
    return {nullptr, reason};
}

} // namespace

// --- The start ---

Routine VersionCheckModule::DoInit(TaskToken taskToken) {
    FileSystemDataProvider::overrideDir = edition().overrideDir();
    const GroupResult result = co_await LoadServerGroupName(taskToken);
    if (result == GroupResult::InternetError) {
        throw ModuleException("versioncheckfailed", ErrorNextAction::ReloadLoginScene);
    }
    if (result == GroupResult::VersionExpired) {
        throw ModuleException("gotoappmarket", ErrorNextAction::GotoAppMarket);
    }
    // Has to come before LoadServerStatus, which heeds a tester's choice only for a manager. With
    // a local statusFile the group is empty, so nobody becomes a manager here.
    if (serverGroup_Received == "DEV" || serverGroup_Received == "QA") Session::SetManager(true);
    co_await LoadServerStatus(taskToken);
    co_await LoadDataStatus();
    co_await GetEmergencyFile();
    Logger::Log("VersionCheckModule completed");
}

// --- Which servers ---

Task<GroupResult> VersionCheckModule::LoadServerGroupName(TaskToken taskToken) {
    if (!statusFile.empty()) {
        serverGroup_Received.clear();
        co_return GroupResult::Success;
    }
    Logger::Log("## LoadServerGroupName Started");
    const LoadFromUrl::Result<Text> file = co_await fetchBuildCode(taskToken);
    const std::string text(trim(file.content.get())); // editors end it with a new line
    // The same text gives the earlier result, and a manager is not asked again. Empty text is
    // excluded because receivedVersionText starts empty and lastResult_ starts as Success: a first
    // failed download would pass for a success.
    if (!text.empty() && text == receivedVersionText) co_return lastResult_;
    // Should readServerGroup throw, the text stays forgotten, and the next call reads the file
    // anew instead of returning a result that no longer fits.
    receivedVersionText.clear();
    serverGroup_Received.clear();
    GroupResult result = GroupResult::InternetError;
    // Has to come before the test for a missing file, which would declare a developer's build
    // expired.
    if (isPassedOver(text)) {
        result = co_await readServerGroup("DEV;-1");
    } else if (file.IsPageNotFoundError() || text == refused) {
        serverGroup_Received = refused;
        dataVersion = -1;
        result = GroupResult::VersionExpired;
    } else if (!text.empty()) {
        result = co_await readServerGroup(text);
    }
    receivedVersionText = text;
    lastResult_ = result;
    co_return result;
}

// Two semicolons separate entries, a single one separates group and version. From "LIVE;57;;QA;58"
// somebody with WasManager set who picks the second entry gets group "QA" and version 58. Others
// get "LIVE" and 57, because the whole text is split at single semicolons and the first two parts
// are read. The same happens when a manager picks nothing.
Task<GroupResult> VersionCheckModule::readServerGroup(std::string text) {
    if (ClientSaveData::WasManager.get() && text.find(";;") != text.npos) {
        std::vector<std::string> entries;
        const std::string lines = replaceAll(text, ";;", "\n");
        for (const std::string_view each : split(lines, '\n')) {
            if (!each.empty()) entries.emplace_back(each);
        }
        const std::string chosen = co_await ShowServerList(std::move(entries));
        if (!chosen.empty()) text = chosen;
        // Forgets a saved test group that the chosen entry does not contain, since serverGroup()
        // would prefer it to the choice just made. An empty one is found in any text, so nothing
        // is written then.
        if (text.find(serverGroup_Test()) == text.npos) serverGroup_Test("");
    }
    // The parts point into text, so text must not change from here on.
    const std::vector<std::string_view> parts = split(text, ';');
    dataVersion = parts.size() > 1 ? parse<int32_t>(parts[1]) : -1;
    serverGroup_Received = parts[0];
    Logger::Log(format("## LoadServerGroupName {0} {1}", serverGroup_Received, dataVersion));
    VexaVersion::setDataVersion(dataVersion);
    if (!HasError(serverGroup_Received)) co_return GroupResult::Success;
    serverGroup_Received = refused;
    Error("OperationMsg", "gotoappmarket", ErrorNextAction::GotoAppMarket);
    co_return GroupResult::VersionExpired;
}

static std::vector<TestSelectWindow::Option<std::string>> optionsOf(const std::vector<std::string>& values) {
    std::vector<TestSelectWindow::Option<std::string>> options;
    for (const std::string& each : values) options.push_back({each, each});
    return options;
}

// The saved test group is looked for as a part of each entry, because entries can carry a version:
// "QA" is found in "QA;58" and not added again. A saved "DEV" would be added, and choosing it
// gives no version, so readServerGroup takes -1.
Task<std::string> VersionCheckModule::ShowServerList(std::vector<std::string> list) {
    const std::string test = serverGroup_Test();
    const auto isTest = [&](const std::string& each) { return each.find(test) != each.npos; };
    if (!test.empty() && std::ranges::none_of(list, isTest)) list.push_back(test);
    // The callback holds its own pointer to this text, so it does not depend on the frame of this
    // coroutine. The text stays empty when nothing is chosen.
    const auto chosen = std::make_shared<std::string>();
    co_await TestSelectWindow::Show<std::string>(test, optionsOf(list),
                                                 [=](const std::string& group) { *chosen = group; });
    co_return *chosen;
}

Routine VersionCheckModule::ShowServerListAll(TaskToken taskToken) {
    const auto file =
        co_await LoadFromUrl::Request(ClientBuildSettingHelper::GetServerListUrl(edition()), true, false);
    taskToken.ThrowIfCancellationRequested();
    if (file.content.empty()) {
        Logger::Error(file.error);
        Error("Error", "Failed to get ServerList", ErrorNextAction::ReloadLoginScene);
        co_return;
    }
    std::vector<std::string> groups;
    for (const std::string_view each : split(trim(file.content.get()), ';')) groups.emplace_back(each);
    auto options = optionsOf(groups);
    // Its empty value erases the saved choice, and serverGroup() returns to the received group.
    options.push_back({"CLEAR", ""});
    const Answer<std::string> chosen;
    const Running window = TestSelectWindow::Show<std::string>(serverGroup_Test(), options, chosen);
    // The token is checked while the window is open, so a cancellation ends the wait without an
    // answer. It throws before the saved group is touched.
    co_await until([&] {
        taskToken.ThrowIfCancellationRequested();
        return !window;
    });
    serverGroup_Test(co_await chosen);
}

std::string VersionCheckModule::serverGroup() {
    const std::string test = serverGroup_Test();
    return test.empty() ? serverGroup_Received : test;
}
std::string VersionCheckModule::serverGroup_Test() {
    return Preferences::text("testserver");
}
void VersionCheckModule::serverGroup_Test(const std::string& group) {
    Preferences::set("testserver", group);
    Preferences::save();
}

// --- Their settings ---

Routine VersionCheckModule::LoadServerStatus(TaskToken) {
    LoadFromUrl::Result<std::unique_ptr<ServerStatus>> file;
    if (statusFile.empty()) {
        // With "LIVE" received and "QA" saved, a manager loads the settings of QA and anybody else
        // those of LIVE.
        const std::string test = Session::IsManager() ? serverGroup_Test() : "";
        const std::string server = test.empty() ? serverGroup_Received : test;
        file = co_await LoadFromUrl::RequestJson<ServerStatus>(
            ClientBuildSettingHelper::GetServerStatusUrl(edition(), server), false);
    } else {
        file = readStatusFile(statusFile);
    }
    // The old settings go even when loading failed: the getters then give defaults, and references
    // taken from serverstatus() earlier are no longer valid.
    status_ = std::move(file.content);
    if (!status_) {
        throw ModuleException("Failed to get ServerStatusFile", ErrorNextAction::ReloadLoginScene,
                              file.error);
    }
    // A state other than exactly "Normal" ends here, before applySettings, although status_
    // already holds the new settings.
    const ServerState& service = status_->ServerInfo.ServerState;
    if (service.State != "Normal") {
        throw ModuleException("OperationMsg", service.Message, ErrorNextAction::QuitApp, "");
    }
    applySettings();
}

void VersionCheckModule::applySettings() const {
    if (status_->DataLoadingSetting.present()) {
        Data::UseParallelLoading = status_->DataLoadingSetting->UseParallelLoading;
        Data::MaxThreadNum = status_->DataLoadingSetting->MaxThreadNum;
    }
    ModuleManager::SetManageMemoryConfig(status_->ManageMemorySetting);
    WebPlatform::Request::platformServerAddr = platformServerAddr();
    SmartGrid::AddImageToSmartGrid = status_->ServerInfo.AddImageToSmartGrid;
}

// The static default spares callers a null check, even before the module exists. Do not keep the
// reference across a LoadServerStatus, which destroys the settings behind it.
const ServerStatus& VersionCheckModule::serverstatus() {
    static const ServerStatus none;
    return Instance && Instance->status_ ? *Instance->status_ : none;
}

const std::string& VersionCheckModule::loginServerAddr() {
    if (!testLoginServer.empty()) return testLoginServer;
    const std::string& named = authServer().LoginServerAddr;
    return named.empty() ? ownLoginServer : named;
}
const std::string& VersionCheckModule::platformServerAddr() {
    return testPlatformServer.empty() ? authServer().PlatformURL : testPlatformServer;
}

std::string VersionCheckModule::PhotoUploadUrl() {
    const std::string& named = serverstatus().ServerInfo.PhotoUploadUrl;
    if (!named.empty()) return named;
    const auto server = LoginModule::Instance ? LoginModule::Instance->selectedGameSvr() : nullptr;
    return format("http://{0}:15001/api/image", server ? server->ipAddress() : "");
}

bool VersionCheckModule::IsOldApp() {
    return serverstatus().AppBlockInfo.IsOldApp(PlatformUtil::platform, Application::identifier);
}
bool VersionCheckModule::IsAppBlocked(std::string& downloadLink) {
    downloadLink =
        serverstatus().AppBlockInfo.GetDownloadLink(PlatformUtil::platform, Application::identifier);
    return !downloadLink.empty();
}
bool VersionCheckModule::ShouldShowMappingKeyPopUp(AccountType loginType) {
    return serverstatus().AppBlockInfo.ShouldShowMappingKeyPopUp(loginType);
}
bool VersionCheckModule::IsAdult() {
    return serverstatus().AppMetaInfo.IsAdult(PlatformUtil::platform, Application::identifier);
}

// --- Which data ---

Routine VersionCheckModule::LoadDataStatus() {
    Logger::Log(format("LoadDataStatus {0}", dataVersion));
    // A data status that is already in use is kept, so a repeated start does not replace it here.
    const bool isInUse = AssetBundleUtil::HasDataStatus();
    if (isInUse || !statusFile.empty()) co_return;
    const int32_t storage = serverGroup() == "LIVE" ? 0 : 1;
    auto file = co_await LoadFromUrl::RequestJson<DataStatus>(
        ClientBuildSettingHelper::GetDataStatusUrl(edition(), PlatformUtil::buildPlatform(), dataVersion,
                                                   storage),
        true);
    if (!file.content) {
        throw ModuleException("Failed to get DataStatus", ErrorNextAction::ReloadLoginScene, file.error);
    }
    AssetBundleUtil::Init(std::move(file.content));
}

Routine VersionCheckModule::GetEmergencyFile() {
    Logger::Log("GetEmergencyFile");
    // Copied, because the settings may be replaced while the download is awaited.
    const std::string url = serverstatus().ServerInfo.EmergencyInfoURL;
    if (url.empty()) co_return;
    const auto notice = co_await LoadFromUrl::RequestJson<EmergencyNotice>(url, false);
    if (!notice.content || notice.content->message.empty()) co_return;
    Error("OperationMsg", notice.content->message, ErrorNextAction::QuitApp);
}

DataStatus* VersionCheckModule::datastatus() {
    return AssetBundleUtil::HasDataStatus() ? &AssetBundleUtil::GetDataStatus() : nullptr;
}

// The bundle is listed under the name of the platform. Null covers both a missing data status and
// a list without that entry.
AssetUrl* VersionCheckModule::GetManifestUrl() {
    DataStatus* const status = datastatus();
    return status ? status->assets.find(std::string(PlatformUtil::buildPlatform().name)) : nullptr;
}

// Version 1.4, stage X, build code 120, data version 57 and group LIVE give
// "1.4(X-STANDALONE120-57) LIVE".
std::string VersionCheckModule::appVersion() {
    return format("{0}({1}-STANDALONE{2}-{3}) {4}", Application::version, edition().buildStage,
                  VexaVersion::buildCode, VexaVersion::DataVersion(), serverGroup());
}

} // namespace game
