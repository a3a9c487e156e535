#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string>
#include <vector>

namespace game {

using Bytes = std::vector<uint8_t>;

// A piece of a file, with a name that has no zero character.
struct Part {
    std::string name;
    Bytes bytes;
};
using Parts = std::vector<Part>;

// Each part bears a digest, so a damaged one does not harm the others.
Bytes joinParts(const Parts& parts);
// Those that are whole. The flag becomes true when some are not.
Parts splitParts(std::span<const uint8_t> bytes, bool& isDamaged);

// Replaces files of the folder, or makes them: their names with what they shall hold. Whatever ends the
// process meanwhile, the next start finds all of them as they are here, or all as they were. When it throws,
// some may be written: the next call then takes all of them again.
void writeTogether(const std::filesystem::path& folder, const Parts& files);
// Does what an end has interrupted. Call it before reading any of them.
void finishWriting(const std::filesystem::path& folder);

} // namespace game
