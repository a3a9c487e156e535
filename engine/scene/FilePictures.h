#pragma once

#include <cstddef>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "engine/assets/Texture.h"

namespace game {

// A picture that came with a file. All materials that name it show the same texture.
class FilePicture {
public:
    explicit FilePicture(Picture picture) : picture_(std::move(picture)) {}
    // Made when it is first asked for: not for other threads.
    const std::shared_ptr<Texture>& texture() {
        if (!texture_) texture_ = std::make_shared<Texture>(std::move(picture_));
        return texture_;
    }

private:
    Picture picture_;
    std::shared_ptr<Texture> texture_;
};

// The pictures that one file names: each is read once. Together they are no larger than the largest picture.
class FilePictures {
public:
    // Throws for a picture that is damaged or too much.
    std::shared_ptr<FilePicture> load(const std::string& name, const std::function<Picture()>& read);

private:
    std::map<std::string, std::shared_ptr<FilePicture>> known_;
    std::size_t room_ = std::size_t{4} * Picture::maxSide * Picture::maxSide; // bytes
};

} // namespace game
