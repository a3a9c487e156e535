/*
 * Swaps the picture of a texture and counts up its version.
 */
#include "engine/assets/Texture.h"

#include "core/log/Logger.h"

namespace game {

void Texture::setPicture(Picture picture) {
    picture_ = std::move(picture);
    ++version_;
}

bool Texture::load(std::span<const uint8_t> file) {
    try {
        // Reading comes first: when it throws, setPicture() has not run, and the version stays as
        // well.
        setPicture(Picture::read(file));
        return true;
    } catch (const std::exception& e) {
        Logger::Warning(std::string("No picture: ") + e.what());
        return false;
    }
}

} // namespace game
