#pragma once

#include "engine/ui/Rect.h"

namespace game {

// The copy of an icon under the finger. When that lifts, the slot that it entered last gets the icon's data.
class Dragging : public Component {
public:
    void Init(Rect* dragParent);
    // Moves the dragged object to the pointer.
    void setDraggingObjectPosition();

    void onFrame() override;
    COMPONENT

private:
    void drop();

    Ref<Rect> dragParent_;
};

} // namespace game
