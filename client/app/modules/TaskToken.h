#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/generic/Exception.h"

namespace game {

class DownloadResult;

// Whom long work, such as the start of a module or a download, tells how far it is. Each may be absent.
struct TaskToken {
    // The bytes are those that came since the last call; a transfer that failed takes its own back.
    std::function<void(const std::string& step, const std::string& status, int64_t bytes)> onProgress;
    std::function<void(const DownloadResult& result)> onDownloadError;
    // Whether the result is no longer wanted. Work that ends with its component needs none.
    std::function<bool()> isCanceled;

    void LoadStep(const std::string& step, const std::string& status, int64_t downloaded = 0) const {
        if (onProgress) onProgress(step, status, downloaded);
    }
    void OnError(const std::string& errorMsg) const { LoadStep(errorMsg, ""); }
    void OnDownloadError(const DownloadResult& result) const {
        if (onDownloadError) onDownloadError(result);
    }
    bool IsCancellationRequested() const { return isCanceled && isCanceled(); }
    void ThrowIfCancellationRequested() const {
        if (IsCancellationRequested()) throw OperationCanceledException();
    }
};

} // namespace game
