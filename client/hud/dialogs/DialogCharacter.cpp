/*
 * Shows, swaps or hides a portrait, and fades it in only when its path changes.
 */
#include "client/hud/dialogs/DialogCharacter.h"

#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/motion/AlphaTween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DialogCharacter, Component, img)

void DialogCharacter::changeImage(const TexturePath& path) {
    object()->setActive(!path.isEmpty());
    if (path == prepath_) return;
    // Kept even when empty, so the same portrait fades in again after being hidden.
    prepath_ = path;
    if (path.isEmpty()) return;
    if (auto* const fade = object()->get<AlphaTween>()) fade->Play();
    GUIHelper::setSprite(img, path);
    img->setNativeSize();
}

} // namespace game
