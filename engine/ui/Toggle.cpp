/*
 * Keeps a value that is on or off and shows it by switching a mark object. A click goes through
 * setLoudly, which stores the value by way of setQuietly and then raises the event; a value that
 * is already set ends there. For a new object, bare builds a row of a box and a caption.
 */
#include "engine/ui/Toggle.h"

#include "engine/look/PartName.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/LineGroup.h"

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
    // Comes last, so that listeners find the new value and the mark already in place.
    changed(on);
}

void Toggle::onPointerClick(PointerEvent&) {
    if (interactable) setLoudly(!isOn());
}

// A box beside its name.
void Toggle::bare() {
    if (!makeField("none", {32, 32})) return;
    auto* line = object()->add<HorizontalGroup>();
    line->spacing = 8;
    line->alignment = {0, 0.5f};
    line->fitWidth = line->fitHeight = true;
    SceneObject* box = SceneObject::create("box", object());
    Rect::of(*box).setSizeDelta({32, 32});
    box->add<Image>()->style = "field";
    SceneObject* inner = SceneObject::create("mark", box);
    Rect::of(*inner).place("left 6 right 6 top 6 bottom 6");
    inner->add<Image>()->style = "fill";
    SceneObject::create(object()->name, object())->need<Label>().setText(PartName::caption(object()->name));
}

} // namespace game
