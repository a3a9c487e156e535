#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <utility>

#include "client/app/status/DataStatus.h"
#include "client/assets/download/IGroupDownloader.h"
#include "core/settings/BuildSetting.h"

namespace game {

class AssetBundleDownloadQueue;

// Brings the packs of groups to this device, from wherever this edition has them. When that fails, the
// content server has them too.
class GroupFileSourceProvider {
public:
    virtual ~GroupFileSourceProvider() = default;

    // The store delivers them.
    virtual bool IsOdrProvider() const { return false; }
    // The pack is here, so that there is nothing to fetch.
    virtual Task<bool> IsDownloaded(const GroupUrl* group) = 0;

    // Fetches the pack and has the queue unpack it. A pack that cannot be used throws
    // DamagedDownloadException; then only that of the content server will do.
    Task<DownloadResult> DownloadGroupFile(GroupUrl* groupUrl, TaskToken taskToken,
                                           Ref<AssetBundleDownloadQueue> downloadQueue,
                                           bool onlyContentServer);

    // Passes on what the downloader of a file tells.
    static void TellProgress(IGroupDownloader& downloader, const AssetUrl& url, const TaskToken& taskToken);
    // "Downloading", with the source's own word behind it.
    static std::string BuildDownloadStatus(const std::string& status);

protected:
    using Downloader = std::shared_ptr<IGroupDownloader>;

    virtual Downloader DoCreateDownloader(const GroupUrl& groupUrl, const std::filesystem::path& localPath,
                                          const TaskToken& taskToken) = 0;
    // Downloads a pack from the content server.
    static Downloader CreateDownloader(const GroupUrl& groupUrl, const std::filesystem::path& localPath,
                                       const TaskToken& taskToken);

private:
    // The downloader that has the pack, none after a failure.
    Task<std::pair<DownloadResult, Downloader>> DoDownloadGroupFile(const GroupUrl* groupUrl,
                                                                    TaskToken taskToken,
                                                                    bool onlyContentServer);
};

// The content server, unless the pack came with the program.
class GroupFileSourceProviderWeb : public GroupFileSourceProvider {
public:
    Task<bool> IsDownloaded(const GroupUrl* group) override;

protected:
    Downloader DoCreateDownloader(const GroupUrl& groupUrl, const std::filesystem::path& localPath,
                                  const TaskToken& taskToken) override;
};

// The store from which the program came.
class GroupFileSourceProviderPad : public GroupFileSourceProvider {
public:
    bool IsOdrProvider() const override { return true; }
    Task<bool> IsDownloaded(const GroupUrl* group) override;

protected:
    Downloader DoCreateDownloader(const GroupUrl& groupUrl, const std::filesystem::path& localPath,
                                  const TaskToken& taskToken) override;
};

// For developers: the addresses are paths of this device.
class GroupFileSourceProviderLocalTest : public GroupFileSourceProvider {
public:
    Task<bool> IsDownloaded(const GroupUrl* group) override;

protected:
    Downloader DoCreateDownloader(const GroupUrl& groupUrl, const std::filesystem::path& localPath,
                                  const TaskToken& taskToken) override;
};

namespace GroupFileSourceFactory {

// The store delivers only where it can, and when edition and operators want it.
std::unique_ptr<GroupFileSourceProvider> CreateGroupFileSourceProvider(
    const RegionSetting& edition = BuildSetting::currentSetting());

} // namespace GroupFileSourceFactory

} // namespace game
