#pragma once

#include <filesystem>
#include <string>

#include "client/app/status/DataStatus.h"

namespace game {

// Makes everything that clients of the sample game download, and the files by which they find it. The address
// is that of the target folder on its web server. Throws, and leaves everything as it is, when a table has
// faults.
DataStatus makeSampleGame(const std::filesystem::path& target, const std::string& address);

} // namespace game
