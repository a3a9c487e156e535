#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "client/app/modules/TaskToken.h"
#include "client/app/status/DataStatus.h"
#include "client/assets/download/DownloadResult.h"
#include "engine/loop/Task.h"

namespace game {

class AssetBundleDownloadQueue;

// A job of the download queue: it brings a bundle or a group pack to this device, or unpacks one that came.
// The queue runs it again until it succeeds.
class IDownloadTask {
public:
    virtual ~IDownloadTask() = default;

    virtual AssetUrl& url() const = 0; // the bundle or group
    virtual int64_t size() const = 0;  // bytes that it has to fetch
    const std::string& name() const { return url().name; }

    // One attempt. It may add jobs to the queue.
    virtual Task<DownloadResult> Run(TaskToken token, Ref<AssetBundleDownloadQueue> queue) = 0;

    // How the last attempt ended: false, and Pending, as long as it goes on.
    bool GetResult(DownloadResult& result) const {
        result = result_.value_or(DownloadResult::Pending);
        return result_.has_value();
    }

private:
    friend class AssetBundleDownloadQueue;
    std::optional<DownloadResult> result_;
    int64_t told_ = 0;     // bytes that have come
    int32_t failures_ = 0; // in a row
};

} // namespace game
