/*
 * Replaces the program's global operator new and delete with malloc() and free(), and counts the
 * calls of new from all threads in one number.
 */
#include "benchmarks/support/Allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace game {
namespace {

std::atomic<int64_t> allocations;

} // namespace

int64_t allocationCount() {
    return allocations;
}

} // namespace game

void* operator new(std::size_t size) {
    // Relaxed order is enough, as nothing else is synchronized through the count.
    game::allocations.fetch_add(1, std::memory_order_relaxed);
    if (void* const memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    std::free(memory);
}
