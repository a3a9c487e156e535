#pragma once

#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// A second picture on an image, below what else is on it.
class SubImgHolder : public Component {
public:
    Ref<Image> childImg;

    // Shows it, or with an empty path hides the one that is there.
    static void SetSprite(Image& sprite, const TexturePath& subTex);
    void Clear() { childImg->object()->setActive(false); }
    COMPONENT

private:
    static SubImgHolder& create(Image& sprite);
};

} // namespace game
