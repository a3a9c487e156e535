#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"

namespace game {

// A film, as its file has it. VideoPlayer plays it.
class VideoAsset : public Asset {
public:
    using File = std::shared_ptr<const std::vector<uint8_t>>;

    static constexpr std::string_view extensions[] = {"mp4"};
    static File read(const AssetFile& file) {
        return std::make_shared<const std::vector<uint8_t>>(file.bytes);
    }
    explicit VideoAsset(File file) : file_(std::move(file)) {}

    const File& file() const { return file_; }

private:
    const File file_;
};

} // namespace game
