#pragma once

#include <cstddef>
#include <memory>
#include <utility>

namespace game {

// The memory of small objects that come and go in every frame. Each thread keeps what it frees for the next
// object of the same size.
template <std::size_t size>
class RecycledBlocks {
public:
    static void* take() {
        if (!first) return ::operator new(size);
        Block* const block = first;
        first = block->next;
        --count;
        return block;
    }
    static void give(void* memory) {
        if (closed || count == most) {
            ::operator delete(memory);
            return;
        }
        static thread_local const Cleaner cleaner;
        first = new (memory) Block{first};
        ++count;
    }

private:
    struct Block {
        Block* next;
    };
    static_assert(size >= sizeof(Block));

    // Frees the blocks when the thread ends. Objects that go even later free their own.
    struct Cleaner {
        Cleaner() {}
        ~Cleaner() {
            while (first) ::operator delete(take());
            closed = true;
        }
    };

    static constexpr int most = 4096;
    static inline thread_local constinit Block* first = nullptr;
    static inline thread_local constinit int count = 0;
    static inline thread_local constinit bool closed = false;
};

// For one object at a time, as std::allocate_shared makes them.
template <class T>
struct RecyclingAllocator {
    using value_type = T;

    RecyclingAllocator() = default;
    template <class U>
    RecyclingAllocator(const RecyclingAllocator<U>&) {}

    T* allocate(std::size_t) { return static_cast<T*>(RecycledBlocks<sizeof(T)>::take()); }
    void deallocate(T* memory, std::size_t) { RecycledBlocks<sizeof(T)>::give(memory); }
    bool operator==(const RecyclingAllocator&) const { return true; }
};

// std::make_shared for such objects. They may go to other threads and end there.
template <class T, class... Args>
std::shared_ptr<T> recycled(Args&&... args) {
    return std::allocate_shared<T>(RecyclingAllocator<T>(), std::forward<Args>(args)...);
}

} // namespace game
