#pragma once

#include <string>
#include <vector>

#include "engine/scene/Camera.h"
#include "engine/ui/Graphic.h"

namespace game {

// The picture behind a window that covers the screen.
class BGLayer : public Component {
public:
    Ref<Image> img;
    Ref<Camera> cam; // draws the layer, where it has one of its own
    std::vector<Ref<SceneObject>> lineEffects;
    std::vector<std::string> shouldShowLineEffectSprites; // names of the pictures that have them

    // None hides the layer. A picture covers it and keeps its proportions; one with line effects takes the
    // full width at the height that the layer's image has.
    void Set(Texture* sprite);
    COMPONENT

private:
    void fit(const Texture& sprite);
};

} // namespace game
