/*
 * Reports a pack shipped with the program as downloaded at once, and unpacks it from its embedded
 * path.
 */
#include "client/assets/download/FileDownloaderEmbeded.h"

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/packs/GroupFileSourcePackFile.h"

namespace game {

static const struct EmbededFileSystem : GroupFileSourcePackFile::IFileSystem {
    // Deleting does nothing, because the pack is part of the installed program.
    void Delete(const std::filesystem::path&) const override {}
} programFiles;

Task<DownloadResult> FileDownloaderEmbeded::DownloadGroupFile(TaskToken) {
    // The 1 is a number of bytes, not a fraction.
    DownloadProgressChanged({"Web", 1});
    co_return DownloadResult::Success;
}

IGroupDownloader::UnpackTaskCreator FileDownloaderEmbeded::GetUnpackTaskCreator(const GroupUrl& groupUrl) {
    const auto path = AssetBundleUtil::GetEmbededPath(groupUrl.name, groupUrl.hash);
    return GroupFileSourcePackFile::toMakeReady({groupUrl, path, programFiles});
}

} // namespace game
