#pragma once

#include "engine/ui/Graphic.h"

namespace game {

// Gives an image the proportions of its picture whenever it appears. It keeps its width, or its height.
class ImageScaler : public Component {
public:
    bool alignToWidth = true;

    // Gives the image the proportions of its picture. Without one it stays as large as it is.
    static void Apply(const Image& image, bool alignToWidth);

    void onEnable() override;
    COMPONENT
};

} // namespace game
