#pragma once

#include "engine/objects/SceneObject.h"

// The presses that go on, of fingers and of the mouse. One that is let go may still move a list, but it is no
// click any more, and no hold.
namespace game::Presses {

// Whether the click of one of them would be the object's, or that of something below it.
bool isOn(const SceneObject& object);
void letGo(const SceneObject& object); // those: it shows something else now
void letGoAll();                       // the player looks at something else

} // namespace game::Presses
