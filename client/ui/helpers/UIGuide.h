#pragma once

#include "core/generic/Enum.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Shows where to touch or what to drag, on an element of the interface.
class UIGuide : public Component {
public:
    GAME_NESTED_ENUM(GuideType, Touch, Drag, Max)

    // Adds a guide in place of the one that the element has. An independent one stays where the element is
    // now, whatever becomes of that one's size and place; it goes with the element all the same.
    static UIGuide* Attach(SceneObject* target, bool independent, GuideType type);
    void Destroy();

    void onDestroy() override { Destroy(); }
    COMPONENT

private:
    void create(bool independent, GuideType type);

    Ref<SceneObject> effect_;
};

} // namespace game
