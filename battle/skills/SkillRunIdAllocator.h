#pragma once

#include <atomic>
#include <cstdint>

namespace game {

// Makes the ids of skill runs. Each side that starts runs has one. Threads may share it.
class SkillRunIdAllocator {
public:
    // So many ids of one second differ.
    static constexpr int32_t seqMax = 16;

    // Below 0 for a server, above it for a client. Never the id of static passives.
    int32_t Alloc(bool isServer);

private:
    std::atomic<uint32_t> seq_ = 0;
};

} // namespace game
