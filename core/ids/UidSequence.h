#pragma once

#include <atomic>
#include <cstdint>

namespace game {

// Counts the ids that are made: see Uid. It tells those of the same second apart.
class UidSequence {
public:
    static uint32_t next() { return ++last_; }
    static uint32_t last() { return last_; }
    static void reset() { last_ = 0; }
    // After the ids of an earlier process, unless it is there already.
    static void goOnFrom(uint32_t last) {
        uint32_t now = last_;
        while (now < last && !last_.compare_exchange_weak(now, last)) {
        }
    }

private:
    inline static std::atomic<uint32_t> last_ = 0;
};

} // namespace game
