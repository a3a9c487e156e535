#pragma once

#include <string>

#include "engine/loop/FrameLoop.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"

namespace game {

// Makes a part of the interface from its template and shows it. When the file is damaged this is logged, and
// the result is none: the caller goes on without that part.
template <class T>
T* LoadUI(const std::string& path, SceneObject* parent = nullptr) {
    T* made = nullptr;
    FrameLoop::guarded(path.c_str(), [&] { made = Templates::make<T>(path, parent); });
    if (made) made->object()->setActive(true);
    return made;
}

} // namespace game
