#include "engine/ui/Toggle.h"

#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(Toggle, Control, optional(mark), kept_)
AUTHORED_RECORD(Toggle::Kept, on)

void Toggle::setQuietly(bool on) {
    kept_.on = on;
    if (mark) mark->setActive(on);
}

void Toggle::setLoudly(bool on) {
    if (on == isOn()) return;
    setQuietly(on);
    changed(on);
}

void Toggle::onPointerClick(PointerEvent&) {
    if (interactable) setLoudly(!isOn());
}

void Toggle::bare() {
    if (!makeField({0.08f, 0.10f, 0.14f, 1}, {32, 32})) return;
    SceneObject& part = makePart("mark");
    Rect::of(part).place("left 6 right 6 top 6 bottom 6");
    part.add<Image>()->color = {0.25f, 0.60f, 0.90f, 1};
}

} // namespace game
