#pragma once

#include <cstdint>
#include <string>

namespace game {

// How far a download has come.
class DownloadProgressEventArgs {
public:
    std::string downloadStatus;  // a word of the source; may be empty
    int64_t downloadedBytes = 0; // since the last event of this download

    // For a part of the whole, from 0 to 1. The caller keeps what was told before; it never goes back.
    void SetDownloadedBytes(std::string status, float progress, int64_t totalBytes,
                            int64_t& preDownloadedBytes);
};

} // namespace game
