#pragma once

#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"

namespace game {

// The portrait of somebody who talks.
class DialogCharacter : public Component {
public:
    Ref<Image> img;

    void changeImage(const TexturePath& path); // hidden without one
    COMPONENT

private:
    TexturePath prepath_; // that it shows
};

} // namespace game
