#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "core/containers/Maybe.h"

// For test tools: files of this device in place of those that operators publish.
namespace game::LocalTestFiles {

// What stands in for a status file: the file of its name in "build/LocalStatusFiles" below the folder where
// the program was started, or "version.txt" and "datastatus.txt" there for those of a platform. Absent unless
// ClientSaveData::UseLocalStatusFile is on.
Text UseLocalStatusFile(const std::string& serverStatusUrl);

// Hands over the text of a file below the player's data folder, if it is there.
void loadTestConfig(const std::string& path, const std::function<void(const std::string&)>& callback);

// All files in the folder and below it, those of the first extension first.
std::vector<std::filesystem::path> GetFilePathesWithExtention(const std::vector<std::string>& extensions,
                                                              const std::filesystem::path& folder);

// Lets the client take its bundles and packs from two folders, as their builders leave them: with a
// ".manifest" beside each bundle and a ".groupfest" beside each pack. Does nothing once there is a data
// status. GroupFileSourceProviderLocalTest copies the packs.
void buildLocalTestDataStatus(const std::filesystem::path& bundleFolder,
                              const std::filesystem::path& groupFolder);

} // namespace game::LocalTestFiles
