#pragma once

#include <filesystem>
#include <utility>

#include "client/assets/download/IDownloadTask.h"
#include "client/assets/download/IGroupDownloader.h"

namespace game {

class GroupFileSourceProvider;

// The jobs of the download queue. What they are about belongs to the data status.

// Fetches a single bundle, which then has to be finished.
class AssetBundleDownloadTask : public IDownloadTask {
public:
    explicit AssetBundleDownloadTask(AssetUrl& url) : url_(url) {}
    AssetUrl& url() const override { return url_; }
    int64_t size() const override { return url_.size; }
    Task<DownloadResult> Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) override;

private:
    AssetUrl& url_;
};

// Fetches the pack of a group, which then has to be unpacked.
class GroupDownloadDownloadTask : public IDownloadTask {
public:
    GroupDownloadDownloadTask(GroupUrl& groupUrl, GroupFileSourceProvider& provider, bool isDownloaded)
        : groupUrl_(groupUrl), provider_(provider), isDownloaded_(isDownloaded) {}
    AssetUrl& url() const override { return groupUrl_; }
    int64_t size() const override { return isDownloaded_ ? 0 : groupUrl_.size; }
    Task<DownloadResult> Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) override;

private:
    GroupUrl& groupUrl_;
    GroupFileSourceProvider& provider_;
    const bool isDownloaded_;
    bool packWasDamaged_ = false;
};

// Turns the pack of a group into bundles. Those that it should have, but has not, are fetched one by one.
class UnpackTask : public IDownloadTask {
public:
    UnpackTask(GroupUrl& groupUrl, IGroupDownloader::UnpackTaskCreator taskCreator)
        : groupUrl_(groupUrl), taskCreator_(std::move(taskCreator)) {}
    AssetUrl& url() const override { return groupUrl_; }
    int64_t size() const override { return 0; }
    Task<DownloadResult> Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) override;

private:
    GroupUrl& groupUrl_;
    const IGroupDownloader::UnpackTaskCreator taskCreator_;
};

// Finishes a single bundle.
class CreateLocalBundleFileTask : public IDownloadTask {
public:
    CreateLocalBundleFileTask(AssetUrl& assetUrl, std::filesystem::path saveAs)
        : assetUrl_(assetUrl), saveAs_(std::move(saveAs)) {}
    AssetUrl& url() const override { return assetUrl_; }
    int64_t size() const override { return 0; }
    Task<DownloadResult> Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) override;

private:
    AssetUrl& assetUrl_;
    const std::filesystem::path saveAs_;
};

} // namespace game
