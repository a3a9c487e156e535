#pragma once

#include <algorithm>
#include <any>
#include <concepts>
#include <string_view>
#include <vector>

#include "core/log/Logger.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "engine/objects/Scenes.h"

// Components by the place of their objects in the tree. Inactive ones count too.
namespace game::ChildAccess {

// A child by its name. The engine's own way also follows a path.
inline SceneObject* Find(const SceneObject* tr, std::string_view name, bool includeInactive) {
    if (!tr || !includeInactive) return tr ? tr->child(name) : nullptr;
    const auto all = tr->children();
    const auto found = std::ranges::find(all, name, &SceneObject::name);
    return found == all.end() ? nullptr : *found;
}
template <class Action>
void ForEach(const SceneObject* tr, const Action& func) {
    if (!tr) return;
    for (SceneObject* const child : tr->children()) func(*child);
}
// Sends a message to the object, then to all below it.
inline void SendMessageToDownwards(SceneObject* obj, std::string_view msg, const std::any& param = {}) {
    if (obj) obj->sendDown(msg, param);
}

inline SceneObject* GetChild(const SceneObject* obj, std::string_view path) {
    return obj ? obj->child(path) : nullptr;
}
// The component T of the object at the end of a path, "canvas/Btn_Close"; none where a part of the way is
// missing.
template <class T>
T* GetChild(const SceneObject* obj, std::string_view path) {
    const SceneObject* const child = GetChild(obj, path);
    return child ? child->get<T>() : nullptr;
}
// The same for a part that has to be there: without it the log has a line.
template <class T>
void Get(const SceneObject* obj, std::string_view path, Ref<T>& rt) {
    rt = GetChild<T>(obj, path);
    if (!rt) Logger::Error(format("Can't find {0}", path));
}

// The first one at or below the object, or that of a child.
template <class T>
T* GetChildComponent(const SceneObject* obj) {
    return obj ? obj->getInTree<T>(true) : nullptr;
}
template <class T>
T* GetChildComponent(const SceneObject* obj, std::string_view name) {
    return GetChild<T>(obj, name);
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

inline bool IsNullOrEmpty(std::string_view str) {
    return str.empty();
}
template <class T>
void Shuffle(std::vector<T>& list) {
    for (std::size_t n = list.size(); n > 1; --n) {
        const int32_t k = MersenneTwister::instance.Next(static_cast<int32_t>(n));
        std::swap(list[static_cast<std::size_t>(k)], list[n - 1]);
    }
}

// Seconds for a number of frames, at 60 and at 30 a second.
constexpr float FrameToTime(float p) {
    return p * 0.016666668f;
}
constexpr float FrameToTime30(float p) {
    return p * 0.033333335f;
}

} // namespace game::ChildAccess
