#pragma once

#include "client/battle/presentation/motion/PictureAnimations.h"

namespace game {

// Those of a thing in the scene.

class UVScrollAnimation : public ScrollAnimation {
public:
    COMPONENT

protected:
    bool show(const Vector2& offset, const Vector2& size) override;
};

class UVTileAnimation : public TileAnimation {
public:
    void onStart() override { begin(); }
    void onEnable() override {
        if (hasBegun()) Play(); // the pool has lent it again
    }
    COMPONENT

protected:
    bool show(const Vector2& offset, const Vector2& size) override;
};

} // namespace game
