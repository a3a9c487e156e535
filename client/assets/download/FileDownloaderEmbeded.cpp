#include "client/assets/download/FileDownloaderEmbeded.h"

#include "client/assets/bundles/AssetBundleUtil.h"
#include "client/assets/packs/GroupFileSourcePackFile.h"

namespace game {

static const struct EmbededFileSystem : GroupFileSourcePackFile::IFileSystem {
    void Delete(const std::filesystem::path&) const override {}
} programFiles;

Task<DownloadResult> FileDownloaderEmbeded::DownloadGroupFile(TaskToken) {
    DownloadProgressChanged({"Web", 1});
    co_return DownloadResult::Success;
}

IGroupDownloader::UnpackTaskCreator FileDownloaderEmbeded::GetUnpackTaskCreator(const GroupUrl& groupUrl) {
    return [pack = std::make_shared<GroupFileSourcePackFile>(
                groupUrl, AssetBundleUtil::GetEmbededPath(groupUrl.name, groupUrl.hash), programFiles)](
               TaskToken token) { return GroupFileSourcePackFile::MakeReady(pack, std::move(token), true); };
}

} // namespace game
