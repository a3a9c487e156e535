#pragma once

#include <cstdint>
#include <string>

namespace game {

class ISynchronizer;

// Reports how many bytes each stretch of a record takes: its sync calls Check between groups of fields.
class SyncChecker {
public:
    // Adds a line for what was written since the last call: its number, its first field and its bytes. Only
    // for a writing SynchronizerMem.
    void Check(ISynchronizer& s);

    const std::string& BuildReport() const { return report_; }

private:
    int32_t lastPosition_ = 0;
    int32_t count_ = 0;
    std::string report_;
};

} // namespace game
