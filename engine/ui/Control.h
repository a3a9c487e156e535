#pragma once

#include "engine/look/Style.h"
#include "engine/ui/Pointer.h"

namespace game {

// What a player presses, moves or types into. The last one that was pressed is selected.
class Control : public Component, public ISelectable {
public:
    bool interactable = true;

    bool selectable() const override { return interactable; }
    void onDisable() override { Pointer::deselect(*object()); }
    COMPONENT

protected:
    // For a bare one: a box of that style and size. False when it looks like something already.
    bool makeField(const Style& style, Vector2 size);
    // A part of its own look, below it and spanning it.
    SceneObject& makePart(const char* name);
};

} // namespace game
