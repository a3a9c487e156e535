/*
 * Picks one of three authored colours for the graphic on its own object; refusal wins over the
 * pressed state, and without a graphic nothing happens.
 */
#include "client/ui/buttons/ColorElement.h"

#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ColorElement, Component, interactableColor, btnPressedColor, disabledColor)

void ColorElement::SetColor(bool interactable, bool btnPressed) {
    if (auto* graphic = object()->get<Graphic>())
        graphic->color = !interactable ? disabledColor : btnPressed ? btnPressedColor : interactableColor;
}

} // namespace game
