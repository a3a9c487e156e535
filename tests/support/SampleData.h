#pragma once

#include <filesystem>

namespace game {

// The project's own small set of data tables, in their source formats.
std::filesystem::path sampleDataDir();

} // namespace game
