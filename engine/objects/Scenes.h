#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// What a scene is made from.
class SceneSource {
public:
    virtual ~SceneSource() = default;
    // Asked in each frame until it gives 1: everything has been read.
    virtual float progress() { return 1; }
    // Creates the scene's objects: those at its top have no parent. Called once.
    virtual void make() = 0;
};

// One of the scenes that are there or being loaded. It counts as none when another has replaced it.
class Scene : public Object {
public:
    const std::string name; // empty for the one in which the program starts
    float progress = 0;     // 0 to 1
    bool done = false;      // all its objects were created

    // At its top, in order, inactive ones too, without those that are kept across scenes.
    std::vector<SceneObject*> roots() const;
    // Waits until it is done or gone.
    Wait operator co_await() const;

private:
    friend class Scenes;
    Scene(std::string name, std::unique_ptr<SceneSource> source, bool replaces)
        : name(std::move(name)), source_(std::move(source)), replaces_(replaces) {}

    std::unique_ptr<SceneSource> source_;
    bool replaces_;
};

// All that is there. Scenes are made one after the other, in the order of the calls, at the earliest in the
// next frame.
class Scenes {
public:
    // Finds what the scene of that name is made from; none for an unknown name.
    static std::function<std::unique_ptr<SceneSource>(const std::string& name)> source;

    static bool has(const std::string& name) { return source && source(name); }
    // The new scene replaces all others and their objects, but for those that are kept. None, and a line in
    // the log, when there is no such scene.
    static Ref<Scene> load(const std::string& name) { return begin(name, true); }
    // It joins what is there.
    static Ref<Scene> add(const std::string& name) { return begin(name, false); }

    // The last one that replaced the others.
    static Scene& active();
    // In the order in which they were loaded, also those that still are.
    static std::vector<Scene*> list();
    // Destroys everything, kept objects too, and ends all loads: as at the start of the program.
    static void clear();

    // Whatever is at the top of any scene, in the order in which it came there.
    static std::vector<SceneObject*> roots();
    // The first one of that name in all scenes, depth first; active ones only.
    static SceneObject* findObject(std::string_view name);
    // Along the names from the top: "MainUI/canvas/Btn_Close"; active ones only.
    static SceneObject* findPath(std::string_view path);
    // The first component of a class, base class or interface; those of inactive objects on request.
    template <class T>
    static T* find(bool inactiveToo = false) {
        for (SceneObject* root : roots()) {
            if (!inactiveToo && !root->activeSelf()) continue;
            if (T* found = root->getInTree<T>(inactiveToo)) return found;
        }
        return nullptr;
    }
    template <class T>
    static std::vector<T*> all(bool inactiveToo = false) {
        std::vector<T*> all;
        for (SceneObject* root : roots()) {
            if (inactiveToo || root->activeSelf()) root->addAllInTree(all, inactiveToo);
        }
        return all;
    }

private:
    friend class SceneObject;
    static Ref<Scene> begin(const std::string& name, bool replaces);
    static void advance();
    static void finish(Scene& scene);
    static void replaceOthers(Scene& scene);
    static const Scene* sceneOfNewRoots();

    static std::vector<SceneObject*> roots_;
};

} // namespace game
