#pragma once

#include <string_view>

// Whole folders at once. What the file system refuses throws std::filesystem::filesystem_error.
namespace game::FileUtil {

// Copies everything below the source, over files that are there already. The destination is made even when
// there is no source. Linked folders are copied as folders. Paths may be written with backslashes.
void CopyDirectory(std::string_view SourcePath, std::string_view DestinationPath);

// Deletes everything in the folder, and the folder itself if wanted. Links in it are deleted, not followed.
void ClearDirectory(std::string_view path, bool deleteParent);

} // namespace game::FileUtil
