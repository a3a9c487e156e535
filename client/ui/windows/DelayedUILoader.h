#pragma once

#include <functional>
#include <string>
#include <utility>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

// A part of the interface that is made when it is first needed, which may be never. Only who uses it needs to
// know its class.
template <class T>
class DelayedUILoader {
public:
    DelayedUILoader(std::function<SceneObject*()> getParent, std::string path, bool keepAcrossScenes = false)
        : getParent_(std::move(getParent)), path_(std::move(path)), keepAcrossScenes_(keepAcrossScenes) {}

    bool IsLoaded() const { return made_; }
    SceneObject* object() const { return made_; } // for those who do not know its class
    // None where it is not there yet and createIfNotExist is false, or its template is damaged.
    T* Get(bool createIfNotExist) {
        if (!made_ && createIfNotExist) make();
        return made_ ? made_->template get<T>() : nullptr;
    }
    Ref<T> operator->() { return Get(true); }
    void Release() {
        if (made_) made_->destroy();
        made_ = nullptr; // it is there until the end of the frame
    }

private:
    void make() {
        FrameLoop::guarded(path_.c_str(), [this] {
            T* const made = Templates::make<T>(path_, getParent_());
            made_ = made ? made->object() : nullptr;
        });
        if (made_ && keepAcrossScenes_) made_->keepAcrossScenes();
    }

    std::function<SceneObject*()> getParent_;
    std::string path_;
    bool keepAcrossScenes_;
    Ref<SceneObject> made_;
};

} // namespace game
