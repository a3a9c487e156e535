#pragma once

#include <cstdint>
#include <limits>
#include <utility>
#include <vector>

#include "client/field/grass/MeshGridInfo.h"

namespace game {

// Packs the cells of a section, which come in their order, into runs. Heights join the table of its file.
class GrassRuns {
public:
    explicit GrassRuns(std::vector<float>& heightTable) : heightTable_(heightTable) {}

    void add(const VertInfo& cell) {
        const bool goesOn = length_ > 0 && length_ < std::numeric_limits<uint16_t>::max() &&
                            cell.isUse == first_.isUse &&
                            (!cell.isUse || MeshGridInfo::IsEqualsValue(cell.height, first_.height));
        if (!goesOn) {
            close();
            first_ = cell;
        }
        ++length_;
    }

    std::vector<uint16_t> finish() {
        close();
        return std::move(runs_);
    }

private:
    void close() {
        if (length_ == 0) return;
        const int32_t index = first_.isUse ? MeshGridInfo::GetHeightIndex(heightTable_, first_.height)
                                           : MeshGridInfo::NULL_INDEX;
        runs_.push_back(static_cast<uint16_t>(index));
        runs_.push_back(length_);
        length_ = 0;
    }

    std::vector<float>& heightTable_;
    std::vector<uint16_t> runs_;
    VertInfo first_; // of the run
    uint16_t length_ = 0;
};

} // namespace game
