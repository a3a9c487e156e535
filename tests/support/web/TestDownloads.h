#pragma once

#include <string>

#include "client/assets/download/AssetDownloads.h"
#include "core/generic/EnumUtil.h"

namespace game {

// One file is missing, and larger for each option. It takes a second, of which a quarter is told at once.
class TestDownloads : public AssetDownloads {
public:
    int64_t size = 1'000'000; // bytes for the first option; 0 when all is here
    std::string failure;      // with which it ends
    std::string downloaded;   // the options that were asked for

    Task<int64_t> CalcDownloadSize(AssetDownloadOption option) override {
        co_return size*(static_cast<int64_t>(option) + 1);
    }
    Routine DownloadAssetBundles(AssetDownloadOption option, TaskToken) override {
        downloaded += toText(option) + " ";
        handlers.each([this](IDownloadStatusHandler& each) {
            each.OnDownloadStarted({std::make_shared<File>(size)});
            each.OnProgress("map", "Downloading", size / 4);
        });
        co_await seconds(1);
        if (!failure.empty()) throw Exception(failure);
    }
    bool isHeard() { // by anybody
        bool heard = false;
        handlers.each([&](IDownloadStatusHandler&) { heard = true; });
        return heard;
    }

private:
    class File : public IDownloadTask {
    public:
        explicit File(int64_t size) : size_(size) { map_.name = "map"; }
        AssetUrl& url() const override { return map_; }
        int64_t size() const override { return size_; }
        Task<DownloadResult> Run(TaskToken, Ref<AssetBundleDownloadQueue>) override {
            co_return DownloadResult::Success;
        }

    private:
        mutable AssetUrl map_;
        const int64_t size_;
    };
};

} // namespace game
