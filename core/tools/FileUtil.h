#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Whole files and folders at once. What the file system refuses throws.
namespace game::FileUtil {

// A text comes without its byte-order mark.
std::string readText(const std::filesystem::path& path);
std::vector<uint8_t> readBytes(const std::filesystem::path& path);

// A file by a name from outside, which may have folders of its own. Throws for one that leads out of the
// folder.
std::filesystem::path within(const std::filesystem::path& folder, std::string_view name);

// Replaces the file, or makes it. A failure leaves the old one as it was.
void writeText(const std::filesystem::path& path, std::string_view text);
// The same; only this user can read the file.
void writePrivateText(const std::filesystem::path& path, std::string_view text);

// Copies everything below the source, over files that are there already. The destination is made even when
// there is no source. Linked folders are copied as folders. Paths may be written with backslashes.
void CopyDirectory(std::string_view SourcePath, std::string_view DestinationPath);

// Deletes everything in the folder, and the folder itself if wanted. Links in it are deleted, not followed.
void ClearDirectory(std::string_view path, bool deleteParent);

} // namespace game::FileUtil
