#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "client/assets/download/DownloadResult.h"

namespace game {

// A file that is on its way.
struct DownloadTask {
    std::string name;
    int64_t size = 0; // bytes
};

// Whoever shows how downloads go: a component.
class IDownloadStatusHandler {
public:
    virtual void OnDownloadStarted(const std::vector<DownloadTask>&) {}
    virtual void OnDownloadFinished() {}
    // The bytes are those since the last call; a file that failed takes its own back.
    virtual void OnProgress(const std::string& assetName, const std::string& state, int64_t downloaded) = 0;
    virtual void OnError(const DownloadResult&) {}

protected:
    ~IDownloadStatusHandler() = default;
};

} // namespace game
