#pragma once

#include <filesystem>
#include <vector>

#include "engine/assets/AssetFiles.h"

namespace game {

// All files below a folder.
class FolderFiles : public AssetFiles {
public:
    // `nameOf` may give files other names than their paths in the folder.
    explicit FolderFiles(const std::filesystem::path& folder,
                         std::string (*nameOf)(std::string_view path) = nullptr);

private:
    std::vector<uint8_t> readFile(std::size_t number) const override;

    std::vector<std::filesystem::path> paths_;
};

} // namespace game
