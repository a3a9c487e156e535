#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <utility>

#include "engine/assets/Asset.h"
#include "engine/assets/Picture.h"

namespace game {

// A picture that is shown. What the program makes itself goes with its owner.
class Texture : public Asset {
public:
    static constexpr std::string_view extensions[] = {"png", "jpg", "jpeg"};
    static Picture read(const AssetFile& file) { return Picture::read(file.bytes); }
    explicit Texture(Picture picture = {}) : picture_(std::move(picture)) {}

    int32_t width() const { return picture_.width(); }
    int32_t height() const { return picture_.height(); }

    const Picture& picture() const { return picture_; }
    // Of any size.
    void setPicture(Picture picture);
    // From the bytes of a PNG or JPEG file. False for anything else, with a log line: the picture stays.
    bool load(std::span<const uint8_t> file);

    // Grows with each new picture: whoever keeps a copy sees that it is old.
    uint32_t version() const { return version_; }

private:
    Picture picture_;
    uint32_t version_ = 1;
};

} // namespace game
