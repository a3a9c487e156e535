/*
 * Gets group packs onto the device through a downloader that each kind of provider chooses for
 * itself. The shared path runs from DownloadGroupFile to DoDownloadGroupFile, which asks the
 * provider's DoCreateDownloader for a source and falls back on the content server when another
 * source fails. After a success the unpack job goes into the queue, and then the group is marked
 * as downloaded. The factory at the end chooses between the store and the content server; it does
 * not create the provider for local tests.
 */
#include "client/assets/download/GroupFileSourceProvider.h"

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/AssetBundleDownloadQueue.h"
#include "client/assets/download/FileDownloaderEmbeded.h"
#include "client/assets/download/FileDownloaderLocal.h"
#include "client/assets/download/FileDownloaderPad.h"
#include "client/assets/download/FileDownloaderWeb.h"
#include "client/assets/download/PatchFileStatus.h"
#include "core/generic/EnumUtil.h"
#include "core/log/Logger.h"
#include "core/settings/RegionSetting.h"
#include "core/text/Format.h"
#include "engine/device/AssetDelivery.h"

namespace game {

namespace fs = std::filesystem;

// --- What all have in common ---

std::string GroupFileSourceProvider::BuildDownloadStatus(const std::string& status) {
    // An empty status gives "Downloading", and "Web" gives "Downloading(Web)". patchStatusText
    // cuts the text at the bracket again to find its translation.
    const std::string downloading = toText(PatchFileStatus::Downloading);
    return status.empty() ? downloading : format("{0}({1})", downloading, status);
}

void GroupFileSourceProvider::TellProgress(IGroupDownloader& downloader, const AssetUrl& url,
                                           const TaskToken& taskToken) {
    // The handler holds the url by reference but has its own copy of the token. The url therefore
    // has to live as long as the downloader can still raise the event. It must be added before the
    // download starts, or early progress is lost.
    downloader.DownloadProgressChanged.add([&url, taskToken](const DownloadProgressEventArgs& progress) {
        taskToken.LoadStep(url.name, BuildDownloadStatus(progress.downloadStatus), progress.downloadedBytes);
    });
}

// A damaged pack throws.
static void AddUnpackTaskToQueue(GroupUrl& groupUrl, IGroupDownloader& downloader,
                                 AssetBundleDownloadQueue& downloadQueue) {
    // An empty creator means that there is no pack to unpack. Nothing is queued then, and the
    // group still counts as downloaded.
    if (auto unpack = downloader.GetUnpackTaskCreator(groupUrl)) {
        downloadQueue.AddUnpack(groupUrl, std::move(unpack));
    }
}

Task<DownloadResult> GroupFileSourceProvider::DownloadGroupFile(GroupUrl* groupUrl, TaskToken taskToken,
                                                                Ref<AssetBundleDownloadQueue> downloadQueue,
                                                                bool onlyContentServer) {
    const auto [result, downloader] = co_await DoDownloadGroupFile(groupUrl, taskToken, onlyContentServer);
    // After a failure the downloader is null, so this return has to come before it is
    // dereferenced.
    if (result.HasError()) co_return result;
    // Queuing comes before marking: when a damaged pack throws here, the group is not marked as
    // downloaded, and the caller can ask again with onlyContentServer.
    AddUnpackTaskToQueue(*groupUrl, *downloader, *downloadQueue);
    groupUrl->SetDownloaded();
    co_return DownloadResult::Success;
}

Task<std::pair<DownloadResult, GroupFileSourceProvider::Downloader>>
GroupFileSourceProvider::DoDownloadGroupFile(const GroupUrl* groupUrl, TaskToken taskToken,
                                             bool onlyContentServer) {
    const fs::path localPath = AssetBundleUtil::GetGroupFilePath(groupUrl->name);
    // A folder that cannot be made throws out of this method, as no handler here turns the
    // exception into a result.
    fs::create_directories(localPath.parent_path());
    // With onlyContentServer the provider's own choice is passed over, which also rules out a pack
    // that came with the program.
    Downloader downloader = onlyContentServer ? CreateDownloader(*groupUrl, localPath, taskToken)
                                              : DoCreateDownloader(*groupUrl, localPath, taskToken);
    DownloadResult result = co_await downloader->DownloadGroupFile(taskToken);
    if (result.HasError()) {
        Logger::Error("Failed to download group file from " + groupUrl->url + " to " + localPath.string() +
                      " : " + result.ToString());
        // A failed web download is not repeated here, since the second try would ask the same
        // server for the same file. Any other source gets one further attempt from the content
        // server: a store failure followed by a web success returns the success and the web
        // downloader, whose file is then unpacked.
        if (!std::dynamic_pointer_cast<FileDownloaderWeb>(downloader)) {
            downloader = CreateDownloader(*groupUrl, localPath, taskToken);
            result = co_await downloader->DownloadGroupFile(taskToken);
        }
    }
    // Callers thus get a downloader only together with a result that is no error.
    if (result.HasError()) downloader = nullptr;
    co_return std::pair(result, downloader);
}

GroupFileSourceProvider::Downloader GroupFileSourceProvider::CreateDownloader(const GroupUrl& groupUrl,
                                                                              const fs::path& localPath,
                                                                              const TaskToken& taskToken) {
    // The group serves as the AssetUrl that the downloader and its progress handler refer to, so
    // it has to outlive both.
    auto downloader = std::make_shared<FileDownloaderWeb>(groupUrl, groupUrl.url, localPath, groupUrl.size);
    TellProgress(*downloader, groupUrl, taskToken);
    return downloader;
}

// --- The content server ---

Task<bool> GroupFileSourceProviderWeb::IsDownloaded(const GroupUrl* group) {
    // A pack that came with the program counts only if its hash matches too; an outdated one
    // leaves the group to be fetched.
    co_return AssetBundleUtil::IsEmbededFileExists(group->name, group->hash) ||
        AssetBundleUtil::IsGroupFileExists(*group);
}

GroupFileSourceProvider::Downloader GroupFileSourceProviderWeb::DoCreateDownloader(
    const GroupUrl& groupUrl, const fs::path& localPath, const TaskToken& taskToken) {
    if (AssetBundleUtil::IsEmbededFileExists(groupUrl.name, groupUrl.hash)) {
        // This downloader gets no progress handler, so it passes no bytes on to the token.
        return std::make_shared<FileDownloaderEmbeded>();
    }
    return CreateDownloader(groupUrl, localPath, taskToken);
}

// --- The store ---

Task<bool> GroupFileSourceProviderPad::IsDownloaded(const GroupUrl* group) {
    // With this setting on, every group counts as not downloaded, and the store is not even asked.
    if (VersionCheckModule::serverstatus().OdrSetting.IncludePatchSizeFromPAD) co_return false;
    try {
        const bool isDownloaded = co_await AssetDelivery::get().isDownloaded(group->name);
        co_return isDownloaded;
    } catch (const std::exception&) {
        // A store that cannot answer counts as not having the pack, so the group is requested
        // instead of being skipped.
        co_return false;
    }
}

GroupFileSourceProvider::Downloader GroupFileSourceProviderPad::DoCreateDownloader(
    const GroupUrl& groupUrl, const fs::path&, const TaskToken& taskToken) {
    // The group's name is the tag, the same key that IsDownloaded asks the store about. The local
    // path goes unused here, but a fallback to the content server still writes to it.
    auto downloader = std::make_shared<FileDownloaderPad>(groupUrl, groupUrl.name, groupUrl.size);
    TellProgress(*downloader, groupUrl, taskToken);
    return downloader;
}

// --- Folders of this device ---

Task<bool> GroupFileSourceProviderLocalTest::IsDownloaded(const GroupUrl* group) {
    // Unlike the web provider, this one does not look at packs that came with the program.
    co_return AssetBundleUtil::IsGroupFileExists(*group);
}

GroupFileSourceProvider::Downloader GroupFileSourceProviderLocalTest::DoCreateDownloader(
    const GroupUrl& groupUrl, const fs::path& localPath, const TaskToken& taskToken) {
    auto downloader = std::make_shared<FileDownloaderLocal>(groupUrl.url, localPath, groupUrl.size);
    TellProgress(*downloader, groupUrl, taskToken);
    return downloader;
}

// --- Which one ---

std::unique_ptr<GroupFileSourceProvider> GroupFileSourceFactory::CreateGroupFileSourceProvider(
    const RegionSetting& edition) {
    // DoNotPackage rules the store out whatever the server status says. A missing mode or any
    // other value leaves the decision to UseOdrProvider. Availability is asked last, so the
    // delivery service is not touched when the store is unwanted.
    const auto& mode = edition.overrideDeliveryMode;
    const bool isWanted = !(mode.present() && *mode == DeliveryMode::DoNotPackage) &&
                          VersionCheckModule::serverstatus().OdrSetting.UseOdrProvider;
    if (isWanted && AssetDelivery::get().isAvailable()) return std::make_unique<GroupFileSourceProviderPad>();
    return std::make_unique<GroupFileSourceProviderWeb>();
}

} // namespace game
