#pragma once

#include <utility>
#include <vector>

#include "data/items/GradeType.h"

namespace game {

class CSVLineReader;
class ISynchronizer;

// What an ability of equipment of one grade grows by, at each enhancement level or tier.
class AbilityValueSet {
public:
    std::vector<float> values;

    // Reads a grade and that many values.
    static std::pair<GradeType, AbilityValueSet> ReadValues(CSVLineReader& reader, int32_t count);

    void sync(ISynchronizer& s);
};

} // namespace game
