#pragma once

#include "engine/ui/Graphic.h"

namespace game {

// Shows the picture of the region for which this edition is made, where the template has one.
class LocalAutoChangeImage : public Component {
public:
    Ref<Image> targetImg;
    Ref<Texture> defSprite; // for all others
    Ref<Texture> thai, korean, philippine, singapore, malaysian, taiwanese, indonesian, indian, japanese,
        chinese;

    void refreshLocalImage();
    void onStart() override { refreshLocalImage(); }
    COMPONENT
};

} // namespace game
