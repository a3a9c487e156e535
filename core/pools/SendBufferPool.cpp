/*
 * Keeps returned send buffers on one stack under a spin lock, so that allocating pops the newest
 * and makes a buffer only when the stack is empty.
 */
#include "core/pools/SendBufferPool.h"

#include <thread>

#include "core/containers/ContainerExtention.h"

namespace game {

namespace {

class SpinGuard {
public:
    // The acquire here pairs with the release in the destructor, so each holder sees the stack as
    // the last one left it.
    explicit SpinGuard(std::atomic_flag& lock) : lock_(lock) {
        while (lock_.test_and_set(std::memory_order_acquire)) std::this_thread::yield();
    }
    ~SpinGuard() { lock_.clear(std::memory_order_release); }
    SpinGuard(const SpinGuard&) = delete;
    SpinGuard& operator=(const SpinGuard&) = delete;

private:
    std::atomic_flag& lock_;
};

} // namespace

SendBufferPool::SendBufferPool(int32_t bufferSize, int32_t, int32_t defaultListSize)
    : bufferSize_(bufferSize) {
    internal::requireNotNegative(bufferSize, "bufferSize");
    internal::requireNotNegative(defaultListSize, "defaultListSize");
    buffers_.reserve(defaultListSize);
}

std::vector<uint8_t> SendBufferPool::AllocSendBuffer() {
    {
        const SpinGuard guard(bufferLock_);
        if (!buffers_.empty()) return ContainerExtention::RemoveAndGetLast(buffers_);
    }
    // Made after the guard is gone, so other threads need not wait while memory is allocated and
    // zeroed.
    return std::vector<uint8_t>(bufferSize_);
}

void SendBufferPool::ReleaseSendBuffer(std::vector<uint8_t>&& buf) {
    const SpinGuard guard(bufferLock_);
    buffers_.push_back(std::move(buf));
}

} // namespace game
