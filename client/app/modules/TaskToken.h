#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace game {

class DownloadResult;

// Whom long work, such as the start of a module or a download, tells how far it is. Either may be absent.
struct TaskToken {
    // The bytes are those that came since the last call; a transfer that failed takes its own back.
    std::function<void(const std::string& step, const std::string& status, int64_t bytes)> onProgress;
    std::function<void(const DownloadResult& result)> onDownloadError;

    void LoadStep(const std::string& step, const std::string& status, int64_t downloaded = 0) const {
        if (onProgress) onProgress(step, status, downloaded);
    }
    void OnError(const std::string& errorMsg) const { LoadStep(errorMsg, ""); }
    void OnDownloadError(const DownloadResult& result) const {
        if (onDownloadError) onDownloadError(result);
    }
};

} // namespace game
