#pragma once

#include <algorithm>
#include <concepts>
#include <string_view>
#include <vector>

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "engine/objects/Scenes.h"

// Components by the place of their objects in the tree. Inactive ones count too.
namespace game::ChildAccess {

// That of the object at the end of a path, "canvas/Btn_Close"; none where a part of the way is missing.
template <class T>
T* GetChild(const SceneObject* obj, std::string_view path) {
    const SceneObject* child = obj ? obj->child(path) : nullptr;
    return child ? child->get<T>() : nullptr;
}
// The same for a part that has to be there: without it the log has a line.
template <class T>
void Get(const SceneObject* obj, std::string_view path, Ref<T>& rt) {
    rt = GetChild<T>(obj, path);
    if (!rt) Logger::Error(format("Can't find {0}", path));
}

namespace internal {
template <class T>
std::vector<T*> byName(std::vector<T*> all) {
    const auto name = [](const T* each) -> const std::string& { return each->object()->name; };
    std::ranges::stable_sort(all, {}, name);
    return all;
}
} // namespace internal

// All below the object and its own, in the order of their objects' names.
template <std::derived_from<Component> T>
std::vector<T*> GetChildComponents(const SceneObject* obj) {
    return internal::byName(obj ? obj->allInTree<T>(true) : std::vector<T*>());
}
template <std::derived_from<Component> T>
std::vector<T*> GetObjectsInScene() {
    return internal::byName(Scenes::all<T>(true));
}

// Seconds for a number of frames, at 60 and at 30 a second.
constexpr float FrameToTime(float p) {
    return p * 0.016666668f;
}
constexpr float FrameToTime30(float p) {
    return p * 0.033333335f;
}

} // namespace game::ChildAccess
