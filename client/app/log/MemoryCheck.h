#pragma once

#include <cstdint>
#include <string>

namespace game {

// How much memory something takes, for developers: Start before it, EndLog after it.
class MemoryCheck {
public:
    void Start();
    // Writes each measure and by how much it has grown.
    void EndLog(const std::string& Title) const;

private:
    // In bytes, as the system knows them.
    int64_t memTM = 0; // in use
    int64_t memMH = 0; // the heap
    int64_t memMU = 0; // of it, in use
    int64_t memAG = 0; // the graphics driver's
    int64_t memTA = 0; // taken
    int64_t memTR = 0; // reserved
    int64_t memTU = 0; // of it, not in use
    void read();
};

} // namespace game
