#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

// A part of the interface that is made when it is first needed, which may be never.
template <class T>
class DelayedUILoader {
public:
    DelayedUILoader(std::function<SceneObject*()> getParent, std::string path, bool keepAcrossScenes = false)
        : path(std::move(path)), getParent(std::move(getParent)), keepAcrossScenes(keepAcrossScenes) {}

    bool IsLoaded() const { return inst; }
    // None where it is not there yet and createIfNotExist is false, or its template is damaged.
    T* Get(bool createIfNotExist) {
        if (inst || !createIfNotExist) return inst;
        FrameLoop::guarded(path.c_str(), [this] { inst = Templates::make<T>(path, getParent()); });
        if (inst && keepAcrossScenes) inst->object()->keepAcrossScenes();
        return inst;
    }
    void Release() {
        if (inst) inst->object()->destroy();
        inst = nullptr; // it is there until the end of the frame
    }

private:
    Ref<T> inst;
    std::string path;
    std::function<SceneObject*()> getParent;
    bool keepAcrossScenes;
};

} // namespace game
