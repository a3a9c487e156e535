#pragma once

#include "engine/objects/SceneObject.h"

// The presses that go on, of fingers and of the mouse. One that is let go may still move a list, but it is no
// click any more, and no hold.
namespace game::Presses {

bool isOn(
    const SceneObject& object); // whether its click would be the object's, or that of something below it
void letGo(const SceneObject& object); // of these: the object shows something else now
void letGoAll();                       // the player looks at something else

} // namespace game::Presses
