/*
 * Keeps the list of scenes and carries their loads on from frame to frame. A load adds an entry
 * with its source and posts one step; that step asks the sources for progress and finishes scenes
 * strictly in list order, where a replacing scene first clears out those already done. The
 * searches walk copies of the roots that still live.
 */
#include "engine/objects/Scenes.h"

#include <algorithm>

#include "core/log/Logger.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Templates.h"

namespace game {

std::function<std::unique_ptr<SceneSource>(const std::string& name)> Scenes::source = Templates::scene;
constinit std::vector<SceneObject*> Scenes::roots_;

namespace {

using SceneList = std::vector<std::shared_ptr<Scene>>;

SceneList scenes;
Scene* activeScene = nullptr;
const Scene* making = nullptr; // whose objects are being created
bool advancing = false;        // the next frame goes on with the loads

} // namespace

// --- One scene ---

std::vector<SceneObject*> Scene::roots() const {
    std::vector<SceneObject*> own = Scenes::roots();
    std::erase_if(own, [this](const SceneObject* each) { return each->scene_ != this || each->kept(); });
    return own;
}

Wait Scene::operator co_await() const {
    return until([self = Ref(this)] { return !self || self->done; });
}

// --- Loading ---

Scene& Scenes::active() {
    if (!activeScene) {
        // Without a source and already done, it is passed over by advance and removed by the first
        // scene that replaces others.
        activeScene = scenes.emplace_back(new Scene("", nullptr, false)).get();
        activeScene->progress = 1;
        activeScene->done = true;
    }
    return *activeScene;
}

std::vector<Scene*> Scenes::list() {
    active();
    std::vector<Scene*> all;
    for (const auto& each : scenes) all.push_back(each.get());
    return all;
}

const Scene* Scenes::sceneOfNewRoots() {
    return making ? making : &active();
}

Ref<Scene> Scenes::begin(const std::string& name, bool replaces) {
    auto found = source ? source(name) : nullptr;
    if (!found) {
        Logger::Error("No scene: " + name);
        return nullptr;
    }
    active(); // comes first in the list
    Scene* scene = scenes.emplace_back(new Scene(name, std::move(found), replaces)).get();
    if (!std::exchange(advancing, true)) FrameLoop::post(advance);
    return scene;
}

void Scenes::advance() {
    advancing = false;
    bool inTurn = true; // all before it are done
    // A copy, because finishing a scene can change the list; it also holds each scene until the
    // loop ends.
    for (const auto& scene : SceneList(scenes)) {
        if (!scene->source_) continue; // it is done, or was cleared meanwhile
        float progress = 1;            // also of a source that fails: whoever waits for the scene goes on
        FrameLoop::guarded("a scene", [&] { progress = scene->source_->progress(); });
        scene->progress = std::min(progress, 1.0f);
        // With A at 0.5 and B after it at 1, B shows full progress but is not made; once both give
        // 1, one pass finishes them in order.
        inTurn = inTurn && progress >= 1;
        if (inTurn) finish(*scene);
    }
    const bool loading = std::ranges::any_of(scenes, [](const auto& each) { return !each->done; });
    // Objects made above may have begun loads and so posted the next step already; a second one
    // must not follow.
    if (loading && !std::exchange(advancing, true)) FrameLoop::post(advance);
}

void Scenes::finish(Scene& scene) {
    if (scene.replaces_) replaceOthers(scene);
    making = &scene;
    const auto source = std::move(scene.source_); // none when the old objects have cleared everything
    if (source) FrameLoop::guarded("a scene", [&] { source->make(); });
    making = nullptr;
    scene.done = true;
}

void Scenes::replaceOthers(Scene& scene) {
    activeScene = &scene; // also of what the old objects leave behind
    // Holds the replaced scenes until their objects are destroyed, as these point to them.
    SceneList old;
    std::erase_if(scenes, [&](auto& each) {
        // The new scene is not done yet, so it stays, as do other loads that still wait.
        if (!each->done) return false;
        old.push_back(std::move(each));
        return true;
    });
    std::vector<Ref<SceneObject>> gone;
    for (SceneObject* root : roots()) {
        if (root->kept()) {
            // Its scene may be freed when `old` goes.
            root->scene_ = nullptr;
        } else {
            root->saveKept();
            gone.push_back(root);
        }
    }
    SceneObject::destroyAll(gone);
}

void Scenes::clear() {
    // advance may be going through a copy that still holds these scenes; without a source it skips
    // them.
    for (const auto& each : scenes) each->source_ = nullptr;
    scenes.clear();
    activeScene = nullptr;
    making = nullptr;
    for (SceneObject* root : roots()) root->destroyNow();
}

// --- Searching ---

std::vector<SceneObject*> Scenes::roots() {
    std::vector<SceneObject*> living;
    living.reserve(roots_.size());
    std::ranges::copy_if(roots_, std::back_inserter(living), &SceneObject::alive);
    return living;
}

static SceneObject* findActive(const std::vector<SceneObject*>& objects, std::string_view name) {
    for (SceneObject* each : objects) {
        // An inactive object hides everything below it from the search, whatever its children are
        // set to.
        if (!each->active()) continue;
        if (each->name == name) return each;
        if (SceneObject* found = findActive(each->children(), name)) return found;
    }
    return nullptr;
}
SceneObject* Scenes::findObject(std::string_view name) {
    return findActive(roots(), name);
}

static SceneObject* findActivePath(const std::vector<SceneObject*>& objects, std::string_view path) {
    const std::string_view first = path.substr(0, path.find('/'));
    for (SceneObject* each : objects) {
        if (!each->active() || each->name != first) continue;
        // The last name has no slash, so `first` is the whole path. For "MainUI/canvas" the search
        // goes on below MainUI with "canvas".
        if (first.size() == path.size()) return each;
        // Siblings may share a name, so when the rest is not found here, the next one is tried.
        if (SceneObject* found = findActivePath(each->children(), path.substr(first.size() + 1)))
            return found;
    }
    return nullptr;
}
SceneObject* Scenes::findPath(std::string_view path) {
    return findActivePath(roots(), path);
}

} // namespace game
