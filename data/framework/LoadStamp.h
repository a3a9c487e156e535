#pragma once

#include <atomic>
#include <cstdint>

namespace game {

// Tells whether the tables are still those of the last look: `Data` has it, and whoever keeps table rows
// compares it without knowing all tables.
struct LoadStamp {
    // Another number each time tables were loaded or patched. Whoever keeps rows or what is made of them
    // looks them up again when it has changed.
    static std::atomic<uint64_t> dataloadedUid;
};

} // namespace game
