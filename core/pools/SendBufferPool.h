#pragma once

#include <atomic>
#include <cstdint>
#include <vector>

namespace game {

// Buffers of one size for outgoing data. Any thread may take one, and another give it back.
class SendBufferPool {
public:
    // `bufferSize` in bytes. The pool starts empty, with room for `defaultListSize` buffers; it ignores
    // `bufferListCount`.
    SendBufferPool(int32_t bufferSize, int32_t bufferListCount, int32_t defaultListSize);

    // The buffer given back last, with its old contents, or a new one of zeros.
    std::vector<uint8_t> AllocSendBuffer();

    // Only for buffers of this pool, at their full size.
    void ReleaseSendBuffer(std::vector<uint8_t>&& buf);

private:
    const int32_t bufferSize_;
    std::vector<std::vector<uint8_t>> buffers_;
    std::atomic_flag bufferLock_; // held for a few instructions, so waiting threads do not sleep
};

} // namespace game
