#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/assets/Picture.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"
#include "engine/ui/layout/Layout.h"

namespace game {

class Dropdown;
class Slider;
enum class GradeType : int32_t;

// Short operations on scene objects and their components. Without the object they do nothing.
namespace EngineHelper {

// --- Shown and hidden ---

// True when it is there and now shown.
inline bool setActive(SceneObject* object, bool onoff) {
    if (object) object->setActive(onoff);
    return object && onoff;
}
inline bool setActive(Component* component, bool onoff) {
    return setActive(component ? component->object() : nullptr, onoff);
}
template <class Element>
bool setActiveSafe(const Element& element, bool onoff) {
    return setActive(element, onoff);
}
// All its pictures are white or grey, and rays hit it or not.
void SetEnable(SceneObject* object, bool val);
void InvalidateBtn(SceneObject* object, bool show, bool enable);

// --- The tree ---

// A new one at that place below the parent, or at the top. With a component it is also turned about the
// vertical axis, in degrees.
SceneObject* createChild(SceneObject* parent, std::string name, const Vector3& pos);
template <class T>
T* createChild(SceneObject* parent, std::string name, const Vector3& pos, float angle) {
    SceneObject* const made = createChild(parent, std::move(name), pos);
    made->setLocalRotation(Quaternion::Euler(0, angle, 0));
    return made->add<T>();
}
// Puts it at its parent's place, in its own size. The first one also gives it the parent's layer.
void addChild(SceneObject* parent, SceneObject* child);
void addChild(Layout* grid, SceneObject* child);
// A copy of the sample for each element: initFunc(SceneObject&, element).
template <class List, class Init>
void FillGridWithTemplate(Layout* grid, const List& datas, const SceneObject& sample, const Init& initFunc) {
    if (!grid) return;
    for (const auto& data : datas) {
        SceneObject* row = Templates::copy(sample, grid->object());
        row->setLocalScale(Vector3::one);
        initFunc(*row, data);
    }
}
// They are hidden at once and gone at the end of the frame.
void destroyAllChilds(SceneObject* parent);
void destroyAllChilds(Component* grid);
// As SceneObject::find, in any letter case.
SceneObject* findChild(SceneObject* object, std::string_view name);
inline SceneObject* findTransform(SceneObject* object, std::string_view name) { // in the same letter case
    return object ? object->find(name) : nullptr;
}
// The names from the top to it, with the token between them.
std::string getPath(const SceneObject* object, std::string_view token);
int32_t GetActiveChildCount(const SceneObject* object);
// With all below it.
void setLayer(int32_t newLayer, SceneObject* object);

// --- Components: those of an object come before those below it ---

template <class T>
T& GetOrAddComponent(SceneObject& object) {
    return object.need<T>();
}
template <class T>
std::vector<T*> findComponentsAll(const SceneObject* object) { // inactive ones too
    return object ? object->allInTree<T>(true) : std::vector<T*>();
}
template <class T>
std::vector<T*> GetComponentInChildrenToList(const SceneObject* object) {
    return object ? object->allInTree<T>() : std::vector<T*>();
}
template <class T, class Action>
void foreachComponentsAll(const SceneObject* object, const Action& action) {
    for (T* const each : findComponentsAll<T>(object)) action(*each);
}

// --- Layout ---

void rebuildLayoutSafe(Component* component);
// Side by side around the middle, with their widths.
void layoutAandB(Rect& a, Rect& b, float aw, float bw, float space);
// With the width that b has now; bw only counts for where they begin.
void layoutAandBleft(Rect& a, Rect& b, float aw, float bw, float space);

// --- Over time: routines for Component::start ---

Routine delayed(float delay, std::function<void()> call);
Routine HideAfter(Ref<SceneObject> object, float delay);
// Keeps the open list of a dropdown at that place among all canvases, for as long as the dropdown is shown.
void showDropdownOnLayer(Dropdown* dropdown, int32_t layer);

// --- Experience on a curve of LevelTable ---

void SetExpRate(Slider* slider, int64_t cur, std::string_view expType, GradeType grade);
// The bar runs from cur on, and the first label below it tells the gain. Every new level is told.
void AddExp(Slider* slider, int64_t cur, int64_t gain, std::string expType, GradeType grade,
            std::function<void(int32_t level)> onLevelUp, float duration);

// Stretched to that size.
Picture ScaleTexture(const Picture& source, int32_t targetWidth, int32_t targetHeight);

} // namespace EngineHelper
} // namespace game
