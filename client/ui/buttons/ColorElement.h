#pragma once

#include "engine/ui/Graphic.h"

namespace game {

// The colours of one graphic of a control, in place of those that its handler would give it.
class ColorElement : public Component {
public:
    Color interactableColor{1, 1, 1, 1};
    Color btnPressedColor{1, 1, 1, 1};
    Color disabledColor{0.5f, 0.5f, 0.5f, 1};

    void SetColor(bool interactable, bool btnPressed);
    COMPONENT
};

} // namespace game
