#pragma once

#include "engine/assets/Texture.h"

namespace game {

// A texture that a camera draws into. Without a screen it stays transparent.
class RenderTexture : public Texture {
public:
    RenderTexture(int32_t width, int32_t height) : Texture(Picture(width, height)) { ++count_; }
    ~RenderTexture() override { --count_; }

    static int32_t count() { return count_; } // that exist now

private:
    inline static int32_t count_ = 0;
};

} // namespace game
