#pragma once

#include "client/assets/download/IDownloadTask.h"

namespace game {

// A file that is on its way, for those who show downloads.
class TestDownload : public IDownloadTask {
public:
    TestDownload(std::string name, int64_t size) : size_(size) { url_.name = std::move(name); }

    AssetUrl& url() const override { return url_; }
    int64_t size() const override { return size_; }
    Task<DownloadResult> Run(TaskToken, Ref<AssetBundleDownloadQueue>) override {
        co_return DownloadResult::Success;
    }

private:
    mutable AssetUrl url_;
    const int64_t size_;
};

} // namespace game
