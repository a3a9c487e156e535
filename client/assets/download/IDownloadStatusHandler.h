#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/assets/download/DownloadResult.h"
#include "client/assets/download/IDownloadTask.h"

namespace game {

// Whoever shows how downloads go: a component.
class IDownloadStatusHandler {
public:
    using Tasks = std::vector<std::shared_ptr<IDownloadTask>>;

    virtual void OnDownloadStarted(const Tasks&) {} // those that wait at this moment
    virtual void OnDownloadFinished() {}
    // The bytes are those since the last call; a file that failed takes its own back.
    virtual void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) = 0;
    virtual void OnError(const DownloadResult&) {}

protected:
    ~IDownloadStatusHandler() = default;
};

} // namespace game
