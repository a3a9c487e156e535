#pragma once

#include <filesystem>
#include <vector>

#include "engine/assets/AssetFiles.h"

namespace game {

// All files below a folder.
class FolderFiles : public AssetFiles {
public:
    explicit FolderFiles(const std::filesystem::path& folder);

private:
    std::vector<uint8_t> readFile(std::size_t number) const override;

    std::vector<std::filesystem::path> paths_;
};

} // namespace game
