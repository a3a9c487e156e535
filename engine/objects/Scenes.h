#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// What a scene is made from, as soon as it has been read.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    // Asked in each frame, until it gives 1: everything is there.
    virtual float progress() { return 1; }
    // Creates the roots of the scene. Called once.
    virtual void make() = 0;
};

// A scene that is being loaded.
class SceneLoad : public Object {
public:
    float progress = 0; // 0 to 1
    bool done = false;
    Wait operator co_await() {
        return until([self = Ref(this)] { return !self || self->done; });
    }
};

// What is there. A scene is a template with any number of roots.
class Scenes {
public:
    // Finds what a scene is made from; none for an unknown name.
    inline static std::function<std::unique_ptr<SceneSource>(const std::string& name)> source;

    // The new scene replaces all objects but those that are kept. None when there is no such scene.
    static Ref<SceneLoad> load(const std::string& name) { return begin(name, true); }
    // It joins what is there.
    static Ref<SceneLoad> add(const std::string& name) { return begin(name, false); }

    static const std::vector<SceneObject*>& roots() { return roots_; }
    // Active ones only. A path leads from the top of the scene: "MainUI/canvas/Btn_Close".
    static SceneObject* findPath(std::string_view path);
    template <class T>
    static T* find() {
        for (SceneObject* root : roots_) {
            T* found = root->activeSelf() ? root->getInTree<T>() : nullptr;
            if (found) return found;
        }
        return nullptr;
    }

private:
    friend class SceneObject;
    static Ref<SceneLoad> begin(const std::string& name, bool replaces);
    inline static std::vector<SceneObject*> roots_;
};

} // namespace game
