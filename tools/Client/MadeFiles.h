#pragma once

#include <filesystem>
#include <string>

// Folders of files that the client makes of the game's sources. They are kept from start to start, and made
// anew when the program or a source has changed, or the disk has damaged one of them: nobody else would
// replace them.
namespace game::MadeFiles {

// Whether the folder holds all that was made of these sources, which their hash names.
bool areWhole(const std::filesystem::path& folder, const std::string& sources);
// All is made.
void finish(const std::filesystem::path& folder, const std::string& sources);

} // namespace game::MadeFiles
