#pragma once

#include <string_view>

#include "core/log/Logger.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"

namespace game {

// A piece of the interface from its template, shown. None, with a line in the log, when the file is damaged:
// what it would have said is lost, but not what goes on around it.
template <class T>
T* LoadUI(std::string_view path, SceneObject* parent = nullptr) {
    try {
        T* made = Templates::make<T>(path, parent);
        made->object()->setActive(true);
        return made;
    } catch (const std::exception& e) {
        Logger::Exception(e, path);
        return nullptr;
    }
}

} // namespace game
