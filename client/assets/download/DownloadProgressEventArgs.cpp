/*
 * Turns the progress of a download, given as a fraction, into the bytes that are new since the
 * last event.
 */
#include "client/assets/download/DownloadProgressEventArgs.h"

#include <algorithm>
#include <utility>

#include "core/math/ToInteger.h"

namespace game {

void DownloadProgressEventArgs::SetDownloadedBytes(std::string status, float progress, int64_t totalBytes,
                                                   int64_t& preDownloadedBytes) {
    downloadStatus = std::move(status);
    // Large numbers of bytes are not exact as float.
    const auto part = toInteger<int64_t>(static_cast<float>(totalBytes) * progress);
    const int64_t now = progress < 1 ? std::min(part, totalBytes) : totalBytes;
    // With 1000 bytes in all and 400 told, a progress of 0.3 gives 0 new bytes, and 400 stays
    // told.
    downloadedBytes = std::max<int64_t>(now - preDownloadedBytes, 0);
    preDownloadedBytes += downloadedBytes;
}

} // namespace game
