/*
 * Copies a pack in the background and then unpacks it from the copy, so DownloadGroupFile has to
 * succeed before the unpack task runs.
 */
#include "client/assets/download/FileDownloaderLocal.h"

#include "client/assets/packs/GroupFileSourcePackFile.h"
#include "core/text/TextUtil.h"
#include "engine/loop/Background.h"

namespace game {

namespace fs = std::filesystem;

static void copyFile(fs::path from, fs::path to) {
    // Replaces whatever an earlier attempt left at the target.
    fs::copy_file(from, to, fs::copy_options::overwrite_existing);
}

FileDownloaderLocal::FileDownloaderLocal(std::string_view srcPath, fs::path saveAs, int64_t fileSize)
    : srcPath_(replaceAll(srcPath, "file://", "")), saveAs_(std::move(saveAs)), fileSize_(fileSize) {}

Task<DownloadResult> FileDownloaderLocal::DownloadGroupFile(TaskToken taskToken) {
    taskToken.ThrowIfCancellationRequested();
    // Cancelling works only before this point, as the copy does not get the token. Its whole size
    // is told in one event afterwards.
    co_await inBackground(&copyFile, srcPath_, saveAs_);
    DownloadProgressChanged({"", fileSize_});
    co_return DownloadResult::Success;
}

IGroupDownloader::UnpackTaskCreator FileDownloaderLocal::GetUnpackTaskCreator(const GroupUrl& groupUrl) {
    return GroupFileSourcePackFile::toMakeReady({groupUrl, saveAs_});
}

} // namespace game
