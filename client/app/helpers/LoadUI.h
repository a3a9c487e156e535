#pragma once

#include <string>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"

namespace game {

// A piece of the interface from its template, shown. None, with a line in the log, when the file is damaged:
// what it would have said is lost, but not what goes on around it.
template <class T>
T* LoadUI(const std::string& path, SceneObject* parent = nullptr) {
    T* made = nullptr;
    FrameLoop::guarded(path.c_str(), [&] { made = Templates::make<T>(path, parent); });
    if (made) made->object()->setActive(true);
    return made;
}

} // namespace game
