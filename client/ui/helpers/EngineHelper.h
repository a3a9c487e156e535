#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/assets/Picture.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Rect.h"

namespace game {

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
int32_t GetActiveChildCount(const SceneObject* object);
// With all below it.
void setLayer(int32_t newLayer, SceneObject* object);

// --- Layout ---

void rebuildLayoutSafe(Component* component);
// Side by side around the middle, with their widths.
void layoutAandB(Rect& a, Rect& b, float aw, float bw, float space);
// With the width that b has now; bw only counts for where they begin.
void layoutAandBleft(Rect& a, Rect& b, float aw, float bw, float space);

// --- Over time: routines for Component::start ---

Routine delayed(float delay, std::function<void()> call);
Routine HideAfter(Ref<SceneObject> object, float delay);

// --- Experience on a curve of LevelTable ---

void SetExpRate(Slider* slider, int64_t cur, std::string_view expType, GradeType grade);
// The bar runs from cur on, and the first label below it tells the gain. Every new level is told.
void AddExp(Slider* slider, int64_t cur, int64_t gain, std::string expType, GradeType grade,
            std::function<void(int32_t level)> onLevelUp, float duration);

// Stretched to that size.
Picture ScaleTexture(const Picture& source, int32_t targetWidth, int32_t targetHeight);

} // namespace EngineHelper
} // namespace game
