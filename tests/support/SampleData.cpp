#include "tests/support/SampleData.h"

namespace game {

std::filesystem::path sampleDataDir() {
    return SAMPLE_DATA_DIR;
}

} // namespace game
