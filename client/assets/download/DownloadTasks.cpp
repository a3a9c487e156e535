/*
 * Holds the steps of the download jobs, which pass work on through the queue. A fetched bundle is
 * queued for finishing, and an unpacked pack queues the bundles it failed to deliver. Failures
 * leave a job either as a result with an error or as an exception, and DamagedDownloadException
 * marks files that have to be fetched again.
 */
#include "client/assets/download/DownloadTasks.h"

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/download/AssetBundleDownloadQueue.h"
#include "client/assets/download/DamagedDownloadException.h"
#include "client/assets/download/FileDownloaderWeb.h"
#include "client/assets/download/GroupFileSourceProvider.h"
#include "client/assets/download/PatchFileStatus.h"
#include "core/generic/EnumUtil.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"

namespace game {

Task<DownloadResult> AssetBundleDownloadTask::Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) {
    const std::filesystem::path target = AssetBundleUtil::GetCachedPath(url_.name, url_.hash);
    // Goes before the fetch, so that no check file of an earlier download stands beside the new
    // bundle.
    AssetBundleUtil::DeleteAssetBundleCheckFile(target);
    FileDownloaderWeb downloader(url_, url_.url, target, url_.size);
    // Connected before the download starts, or its first progress would be lost.
    GroupFileSourceProvider::TellProgress(downloader, url_, token);
    const DownloadResult result = co_await downloader.DownloadFile(token);
    if (result.HasError()) co_return result;
    token.LoadStep(name(), toText(PatchFileStatus::Extracting));
    queue->AddRecompress(url_, target);
    token.LoadStep(name(), toText(PatchFileStatus::Done));
    co_return DownloadResult::Success;
}

Task<DownloadResult> GroupDownloadDownloadTask::Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) {
    try {
        const DownloadResult result =
            co_await provider_.DownloadGroupFile(&groupUrl_, token, queue, packWasDamaged_);
        if (!result.HasError()) token.LoadStep(name(), toText(PatchFileStatus::Downloaded));
        // A run after a success means that the fetched pack proved useless, so the provider is
        // then told of the damage. A plain error leaves the flag as it was.
        packWasDamaged_ = packWasDamaged_ || !result.HasError(); // else it does not run again
        co_return result;
    } catch (const DamagedDownloadException&) {
        packWasDamaged_ = true;
        throw;
    }
}

Task<DownloadResult> UnpackTask::Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) {
    const DownloadResult result = co_await taskCreator_(token);
    if (result.HasError()) co_return result;
    for (const auto& [name, hash] : groupUrl_.assetHashes) {
        AssetUrl* const asset = AssetBundleUtil::AssetUrls().find(name);
        // Bundles with another hash are skipped, since the plan already lists them singly. The
        // rest are queued only if unpacking left them missing.
        if (asset && asset->hash == hash && asset->ShouldBeDownloaded()) queue->AddAsset(*asset);
    }
    co_return result;
}

Task<DownloadResult> CreateLocalBundleFileTask::Run(TaskToken token, Ref<AssetBundleDownloadQueue>) {
    const AssetBundleSetting& setting = BuildSetting::currentSetting().assetBundleSetting;
    const bool recompress = setting.ShouldRecompress(AssetBundleUtil::GetGroupName(name()));
    // Source and target are the same path, so the bundle is finished in place.
    const std::filesystem::path path =
        co_await AssetBundleUtil::CreateLocalBundleFile(saveAs_, saveAs_, recompress);
    if (path.empty()) {
        const std::string error = "Recompress Failed " + saveAs_.string();
        // If the downloaded file is gone, finishing again cannot help and it must be fetched anew.
        // While it exists, a plain error is enough.
        if (!exists(saveAs_)) throw DamagedDownloadException(error);
        co_return DownloadResult::Error(error);
    }
    // Checked before the list of cached bundles is touched, so a cancelled job does not enter its
    // bundle.
    token.ThrowIfCancellationRequested();
    AssetBundleUtil::DoBuildBundleCachedList(path);
    co_return DownloadResult::Success;
}

} // namespace game
