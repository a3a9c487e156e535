#include "engine/objects/Scenes.h"

#include <algorithm>

#include "engine/loop/FrameLoop.h"

namespace game {

Ref<SceneLoad> Scenes::begin(const std::string& name, bool replaces) {
    std::shared_ptr<SceneSource> made = source ? source(name) : nullptr;
    if (!made) return nullptr;
    static std::vector<std::unique_ptr<SceneLoad>> loads;
    std::erase_if(loads, [](const auto& each) { return each->done; });
    SceneLoad* load = loads.emplace_back(std::make_unique<SceneLoad>()).get();
    FrameLoop::post([load, made, replaces] {
        const auto old = roots_;
        for (SceneObject* root : old) {
            if (replaces && !root->kept()) root->destroyNow();
        }
        made->make();
        load->progress = 1;
        load->done = true;
    });
    return load;
}

SceneObject* Scenes::findPath(std::string_view path) {
    const std::vector<SceneObject*>* level = &roots_;
    SceneObject* found = nullptr;
    while (!path.empty()) {
        const std::string_view name = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(path.size(), name.size() + 1));
        const auto at = std::ranges::find_if(
            *level, [&](const SceneObject* each) { return each->active() && each->name == name; });
        if (at == level->end()) return nullptr;
        found = *at;
        level = &found->children();
    }
    return found;
}

} // namespace game
