#pragma once

#include <filesystem>

namespace game {

// The project's own small set of data tables, in their source formats.
std::filesystem::path sampleDataDir();

// Has them loaded into the registry, from their sources, while it lives.
class SampleData {
public:
    SampleData();
    ~SampleData();
};

} // namespace game
