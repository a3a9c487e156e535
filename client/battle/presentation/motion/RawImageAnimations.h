/*
 * Binds the scroll and tile animations to a RawImage, and leaves timing and choice of the part to
 * their bases.
 */
#pragma once

#include "client/battle/presentation/motion/PictureAnimations.h"

namespace game {

// Those of an element of the interface.

class RawImageScrollAnimation : public ScrollAnimation {
public:
    COMPONENT

protected:
    bool show(const Vector2& offset, const Vector2& size) override;
};

class RawImageTileAnimation : public TileAnimation {
public:
    // Switched on again, it returns to the first tile with its times at zero.
    void onEnable() override { begin(); }
    COMPONENT

protected:
    bool show(const Vector2& offset, const Vector2& size) override;
};

} // namespace game
