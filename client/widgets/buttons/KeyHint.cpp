#include "client/widgets/buttons/KeyHint.h"

#include "engine/device/Input.h"
#include "engine/templates/Authored.h"
#include "engine/ui/TextInput.h"

namespace game {

AUTHORED(KeyHint, Component, key, face, tmp_key)

// What is typed into a field may come from the keys that a phone shows.
static bool isKeyHeld() {
    for (int key = 0; key <= static_cast<int>(Key::right) && !TextInput::focused(); ++key) {
        if (Input::isHeld(static_cast<Key>(key))) return true;
    }
    return false;
}

void KeyHint::onFrame() {
    if (!hasKeyboard_) hasKeyboard_ = isKeyHeld();
    face->object()->setActive(hasKeyboard_);
}

} // namespace game
